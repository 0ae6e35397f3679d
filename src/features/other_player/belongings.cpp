/*
 * Fills a page with a player's worn gear, tactics and attributes. The three parts don't depend on
 * each other; each takes its data from its arguments or the tactic table and writes into widgets
 * that the page must already have under fixed ids. Gear is first sorted into slots and then drawn,
 * so that one piece at most is drawn in each slot.
 */
#include "features/other_player/belongings.h"

#include <algorithm>
#include <array>

#include "core/events.h"
#include "core/language.h"
#include "features/token/commands.h"
#include "platform/utf8.h"
#include "ui/blocks/item_cell.h"
#include "ui/blocks/pack_icon.h"
#include "ui/blocks/skill_tile.h"

namespace other_player {
namespace {

using Piece = model::PackItemLibQV::Row;

// Indexed by a piece's status less one: status 3 goes to slot 8. Each slot from 1 to 10 occurs
// once, so showGear also uses the list to visit them all.
constexpr std::array<int, 10> SLOT_OF_POSITION{1, 2, 8, 4, 6, 5, 10, 3, 9, 7};
constexpr int TOKEN_SLOT = 7, TACTIC_PLACES = 8;

bool isToken(const Piece& item) {
  return item->itemid == 21103 || item->itemid == 21106;
}

void fillSlot(ui::Window& page, int slot, const Piece& item) {
  using Icon = ui::IconQVpackitem;
  const std::string id = "icon_" + std::to_string(slot);
  ui::BrelNewButton& button = *page.ui<ui::BrelNewButton>(id);
  // A token is drawn at 130 whatever the button's size, and the move below centres it: on a button
  // 100 wide it starts at -15.
  const double size = isToken(item) ? 130 : button.width();
  auto& icon = button.add<Icon>(Icon::GEAR, size, size, Icon::NO_LOCK);
  icon.setName("worn");
  icon.setData(item, !isToken(item));
  icon.moveTo((button.width() - size) / 2, (button.height() - size) / 2);
  icon.setTouchable(false);
  page.onTap(id, [slot, item] {
    if (slot == TOKEN_SLOT)
      core::openWindow("zhbeilonghun", token::TokenView{item, token::TokenView::OF_ANOTHER});
    else
      ui::openItemCard(item);
  });
}

// The base ids of all tactics that a role with this face can have.
std::vector<std::int32_t> getPlayerSkillList1(std::int32_t face) {
  // Ids go up in hundreds within a family. Face 3 gives 103100 to 103600, then the three families
  // that all faces share, 36 ids in all.
  const struct {
    std::int32_t family, count;
  } families[] = {{100'000 + 1000 * face, 6}, {110'000, 14}, {120'000, 8}, {130'000, 8}};
  std::vector<std::int32_t> ids;
  for (const auto& [family, count] : families)
    for (std::int32_t n = 1; n <= count; ++n) ids.push_back(family + 100 * n);
  return ids;
}

// The table's name ends in the level, which is written anew.
std::string nameWithLevel(const model::WarSkillDataQV& tactic) {
  // Cutting is done on whole characters, since cutting UTF-8 bytes could split one. Level 10 takes
  // 5 characters off the end and level 20 takes 6; a name shorter than that becomes empty and
  // doesn't wrap the size below zero.
  std::u32string name = platform::fromUtf8(tactic.name);
  name.resize(name.size() -
              std::min<std::size_t>(name.size(), core::toInteger(4 + tactic.level / 10)));
  return platform::toUtf8(name) + "LV." + core::toText(tactic.level);
}

}  // namespace

void showGear(ui::Window& page, const model::PackItemLibQV& bag) {
  // The extra element leaves index 0 unused, so slot numbers serve as indexes directly.
  std::array<Piece, SLOT_OF_POSITION.size() + 1> inSlot;  // a later piece replaces an earlier one
  for (const Piece& item : bag.list) {
    if (!item->spdata || item->spdata->isGeneralsGear()) continue;
    // A status outside 1 to 10 has no position here, and the test keeps the lookup within the
    // list.
    if (item->status >= 1 && item->status <= std::ssize(SLOT_OF_POSITION))
      inSlot[SLOT_OF_POSITION[item->status - 1]] = item;
    // A token goes to its slot whatever its status is.
    if (isToken(item)) inSlot[TOKEN_SLOT] = item;
  }
  for (const int slot : SLOT_OF_POSITION)
    if (inSlot[slot]) fillSlot(page, slot, inSlot[slot]);
}

void showTactics(ui::Window& page, std::int32_t face) {
  model::WarSkillLibQV& table = model::WarSkillLibQV::getInstance();
  for (const std::int32_t id : getPlayerSkillList1(face)) {
    if (!table.getXMLData(id)) continue;
    auto tactic = table.getFriendById(id);
    // An entry with no SeverId that names another by curId gives way to that one, whose place and
    // level are then shown.
    if (tactic->SeverId == 0 && tactic->curId != 0) tactic = table.getFriendById(tactic->curId);
    // Only places 1 to 8 are drawn, and tactics with any other place are passed over.
    if (tactic->place < 1 || tactic->place > TACTIC_PLACES) continue;
    const std::string place = std::to_string(tactic->place);
    page.ui<ui::BrelPanel>("skill_" + place)
        ->add<ui::IconSkillQV>()
        .setData(tactic, 150, 150, {.showName = false});
    page.write("skill_name_" + place, nameWithLevel(*tactic));
  }
}

void showAttributes(ui::Window& page, const model::UserInfo& player) {
  // Puts the translated label before the number. The first two values below are written without
  // one.
  const auto line = [&page](std::string_view id, std::string_view key, double value) {
    page.write(id, core::Language::getstr(key) + core::toText(value));
  };
  page.write("xueliang_text", core::toText(player.qixue_attr));
  page.write("fali_text", core::toText(player.fali_attr));
  line("liliang_text", "text_zd_1", player.tongshuai_attr);
  line("gongji_text", "text_zd_9", player.gongji_attr);
  line("fangyu_text", "text_zd_10", player.fangyu_attr);
  line("wuli_text", "text_zd_2", player.wuli_attr);
  line("bingfa_text", "qv_ac_903", player.gongji_moulve_attr);
  line("bingfang_text", "qv_ac_904", player.fangyu_moulve_attr);
  line("zhili_text", "text_zd_3", player.zhili_attr);
  line("mingzhong_text", "text_zd_13", player.mingzhong_attr);
  line("shanbi_text", "text_zd_14", player.shanbi_attr);
  line("zhengzhi_text", "text_zd_4", player.zhengzhi_attr);
  line("baoji_text", "text_zd_15", player.baoji_attr);
  line("renxing_text", "text_zd_16", player.renxing_attr);
  line("zhandouli_text", "text_zd_70", player.zhanli);
}

}  // namespace other_player
