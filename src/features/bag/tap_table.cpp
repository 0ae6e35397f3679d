/*
 * Decides what a tap on a bag item leads to. Gear goes to its card, material is sorted by its kind
 * and sometimes by its id, and the rest is just described. An offer is put together from choices,
 * each a label with an action, and an action may open a second offer to confirm a sale. While an
 * offer is up, pack2_is_update is false, so the bag page holds its item rows; the end of the
 * dialog raises the flag and tells the page.
 */
#include "features/bag/tap_table.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/bag/commands.h"
#include "features/cultivation/commands.h"
#include "features/smithy/commands.h"
#include "frame/window_frame.h"
#include "ui/blocks/item_cell.h"

namespace bag {
namespace {

using core::Language;
using Row = model::PackItemLibQV::Row;

// The kinds of material, as the catalogue's `effect` numbers them.
enum Kind {
  GEM = 2,
  PILL = 3,
  TACTIC_BOOK = 4,
  CHARM = 6,
  TOKEN = 7,
  SOUL_STONE = 9,
  RECIPE = 10,
  FRAGMENT = 12,
  ORE = 13,
  CHEST = 16,
  GENERALS_SOUL = 21,
  FESTIVAL_ITEM = 23,
  GIFT_PACK = 24,
  VALUABLE = 26,
  KEEPSAKE = 32,
  SOUL_PACK = 33,
};

// A button of an offer. Without an action it only closes the dialog.
struct Choice {
  // A view that doesn't own its text, so give it a literal, as the choices below do. Left out, it
  // means that there is no such button.
  std::string_view labelKey{};
  std::function<void()> act = [] {};
};
const Choice OK{"qv_ac_138"}, CANCEL{"qv_ac_139"};

void thawItemTab() {
  if (!model::JData::exists()) return;
  // The flag must rise before the event goes out: the bag page reads it while handling the event,
  // and would otherwise put its list off again.
  actions::info().pack2_is_update = true;
  core::send(ITEM_OFFER_CLOSED);
}

// Shows the dialog, and keeps the item tab still until that is gone. It may go without an answer,
// when another alert takes its place, or when a reply has taken the last of the stack.
void offer(std::string_view titleKey, const Row& row, core::Wording text, const Choice& right,
           const Choice& left = {}) {
  const bool hasLeft = !left.labelKey.empty();
  // The text is a function, so the stack's count is read when the wording is asked for. The copies
  // it holds outlast this call.
  core::alertWindowTitle(
      Language::getstr(titleKey), [=] { return row->itemcount > 0 ? text() : ""; }, right.act,
      hasLeft, left.act, Language::getstr(right.labelKey),
      hasLeft ? Language::getstr(left.labelKey) : "");
  // The flag falls only if an alert window is really there, because it is that window's end that
  // raises it again.
  if (!frame::WindowFrame::exists()) return;
  for (const auto& [name, window] : frame::WindowFrame::getInstance().windows()) {
    if (name != "alert") continue;
    actions::info().pack2_is_update = false;
    window->ended.listen(thawItemTab);
  }
}

std::string saleText(double silver) {
  return Language::getstr("qv_ac_159", {{"num", core::toInteger(silver)}});
}

// "All" are those that he saw when he tapped them: what arrives while he is asked isn't meant.
std::function<std::int32_t()> allSeenOf(const Row& row) {
  // Having seen 5, he acts on 5 even if the stack has grown to 8, but on 3 if it has shrunk to 3.
  return [row, seen = row->itemcount] { return std::min(seen, row->itemcount); };
}

// The count is taken when the first dialog is put together, so both dialogs mean the same stack.
// At a price of 20 and 5 pieces seen, the confirmation names 100.
Choice sellAll(std::string_view labelKey, const Row& row) {
  const auto all = allSeenOf(row);
  const Choice sell{"qv_ac_156", [=] { sell_items(row->spdata->id, all()); }};
  const auto text = [=] { return saleText(row->spdata->price * all()); };
  return {labelKey, [=] { offer("qv_ac_138", row, text, sell, CANCEL); }};
}

// In this confirmation it is the left button that sells.
Choice sellOne(const Row& row) {
  const Choice sell{"qv_ac_138", [row] { sell_items(row->spdata->id, 1); }};
  return {"qv_ac_152",
          [row, sell] { offer("qv_ac_150", row, saleText(row->spdata->price), CANCEL, sell); }};
}

Choice takeApart(const Row& row) {
  const Choice agree{"qv_ac_157", [row] { item_fenjie(core::toText(row->spdata->id)); }};
  return {"qv_ac_157", [row, agree] {
            offer("qv_ac_138", row, Language::getstr("ui_fenjie_info"), agree, CANCEL);
          }};
}

Choice exchangeIn(const char* window, const Row& row) {
  return {"qv_ac_149", [=] { core::openWindow(window, ExchangeRequest{row->spdata}); }};
}

Choice forge(const Row& row) {
  using smithy::SmithyRequest;
  return {"qv_ac_151", [row] {
            core::openPage("qvronglianwin", SmithyRequest{row, SmithyRequest::FORGING});
          }};
}

void openSynthesis() {
  core::openPage("qvkuangwin", core::Fields(platform::Json{{"showtype", 1}}));
}

// The right button uses all that he saw, the left one a single piece.
void offerUse(std::string_view titleKey, const Row& row, void (*use)(double item, double count)) {
  const auto all = allSeenOf(row);
  offer(titleKey, row, row->spdata->fulltext, {"qv_ac_154", [=] { use(row->spdata->id, all()); }},
        {"qv_ac_155", [=] { use(row->spdata->id, 1); }});
}

void openTactic(const Row& book) {
  const auto& tactics = model::WarSkillLibQV::getInstance();
  auto tactic = tactics.getById(book->spdata->skillid);
  // A tactic with SeverId 0 only points to another one by its curId. The check below covers both
  // lookups, so nothing opens if either finds nothing.
  if (tactic && tactic->SeverId == 0 && tactic->curId != 0) tactic = tactics.getById(tactic->curId);
  if (tactic) core::openWindow("qvbingfaleanwin", cultivation::TacticBook{tactic, book});
}

void describe(const Row& row, std::string_view titleKey = "qv_ac_895") {
  core::alertWindowTitle(Language::getstr(titleKey), row->spdata->fulltext);
}

void actOnMaterial(const Row& row) {
  const std::int32_t id = core::toInteger(row->spdata->id);
  const std::string& text = row->spdata->fulltext;
  switch (core::toInteger(row->spdata->effect)) {
    case GEM:
      return ui::openItemCard(row);
    case PILL:
      return core::openWindow("danyaoAlert", row);
    case CHEST:
      // Other chests do nothing at a tap.
      if (id == 21122 || id == 21123) core::openWindow("baoxiangAlert", row);
      return;
    case TOKEN:
      // Grade 2 is tested first, so it decides whatever the id is. A token that passes neither
      // test does nothing.
      if (row->spdata->grade == 2)
        core::openWindow("zhbeilonghun", row);
      else if (id == 21104)
        core::openWindow("canzhangAlert", row);
      return;
    case TACTIC_BOOK:
      openTactic(row);
      return;
    case CHARM:
      // Both ends are included: 21100 to 21102 get the second button, while 21103 is only
      // described.
      if (id < 21100 || id > 21102) return describe(row, "qv_ac_138");
      return offer("qv_ac_138", row, text, OK,
                   {"qv_ac_148", [row] { core::openWindow("qvdianhuahecheng", row); }});
    case FRAGMENT:
      if (id == 21129) return describe(row);
      return offer("qv_ac_149", row, text, exchangeIn("wupinduihuanWin", row));
    case RECIPE:
      offer("qv_ac_150", row, text, forge(row), sellOne(row));
      return;
    case ORE:
      return offer("qv_ac_140", row, text, {"qv_ac_148", openSynthesis}, sellAll("qv_ac_153", row));
    case KEEPSAKE:
      return offer("qv_ac_140", row, text, CANCEL, sellAll("qv_ac_153", row));
    case GENERALS_SOUL:
      // Ids from 51001 to 51036, both included, can be exchanged. The others get their text and
      // one button.
      if (id < 51001 || id > 51036) return offer("qv_ac_895", row, text, OK);
      return offer("qv_ac_895", row, text, exchangeIn("wujiangwupinduihuanWin", row));
    case FESTIVAL_ITEM:
      return offerUse("qv_ac_895", row, use_items);
    case GIFT_PACK:
      return offerUse("qv_ac_158", row, use_thlbitem);
    case SOUL_PACK:
      return offerUse("qv_ac_895", row, use_wekt_items);
    case VALUABLE:
      return offer("qv_ac_895", row, text, OK, sellAll("qv_ac_156", row));
    case SOUL_STONE:  // the last digit is its grade: only those of grade A and S come apart
      // An id ending in 2, such as 1342, offers to take the stone apart; one ending in 1 offers to
      // sell the stack.
      if (id % 10 == 2 || id % 10 == 3) return offer("qv_ac_895", row, text, OK, takeApart(row));
      return offer("qv_ac_895", row, text, OK, sellAll("qv_ac_156", row));
    default:
      return describe(row);
  }
}

}  // namespace

void actOn(const model::PackItemLibQV::Row& row) {
  // The row and its definition must exist, which the bag's cell checks before it calls. Gear is
  // tested first, so it never reaches the table of materials.
  if (row->isHeroGear() || row->spdata->isGeneralsGear())
    ui::openItemCard(row);
  else if (row->spdata->itemtype == "material")
    actOnMaterial(row);
  else
    describe(row);
}

}  // namespace bag
