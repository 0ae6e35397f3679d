/*
 * Builds two windows about one stronghold, one comparing how far the contesting nations have come,
 * the other handing out rewards while it is held. Both constructors fill in the fixed parts and
 * then listen for replies, ignoring those about another city. In the reward window a status reply
 * sets which buttons are open, a tap goes through claim to the request, and the answer ends in
 * onClaimed, which greys the button again. Which bag button applies depends on whether the
 * player's nation is the winner, and offer and onClaimed must decide this alike.
 */
#include "features/nation/stronghold/panels.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/language.h"
#include "features/nation/stronghold/rules.h"
#include "ui/blocks/confirm.h"
#include "ui/blocks/item_cell.h"

namespace nation::stronghold {
namespace {

using actions::info;
using core::Language;

// Checked against the player's ty_gredit before a bag is requested; exactly 100 is enough.
constexpr double MERIT_FOR_A_BAG = 100;
constexpr double GOLD_CHEST = 21122, GOLD_KEY = 21124;

// Puts that nation's emblem into the first image, and its rival's into the second.
void showEmblems(ui::Window& panel, std::int32_t city, std::int32_t nation) {
  // Both emblems come from the stronghold's own pair, so an outsider sees the contestants too: in
  // city 1, nation 3 gets 2 first and 1 second.
  const Stronghold& place = strongholdOf(city);
  panel.ui<display::Image>("emblem_1")->setTexture(ui::picture(emblemName(place.sideOf(nation))));
  panel.ui<display::Image>("emblem_2")->setTexture(ui::picture(emblemName(place.rivalOf(nation))));
}

display::Texture barOf(std::int32_t nation) {
  if (nation == 1) return ui::picture("bar_fill_blue");
  return ui::picture(nation == 2 ? "bar_fill_jade" : "bar_fill_red");
}

std::string periodText(double seconds) {
  return core::timeStr(seconds) + Language::getstr("qv_jeshuzlstu");
}

// The same code can need another text for another gift, as 3 and 4 do. Code 0 falls to the
// default, so a success raises no alert either.
const char* refusalOf(int ret, Gift gift) {  // null for a refusal that stays silent
  switch (ret) {
    case 2:
      return "qv_ljtsbs2";
    case 3:
      return gift == Gift::MeritRank ? "qv_ljtsbs3" : "qv_zgbz";
    case 4:
      if (gift == Gift::MeritRank) return nullptr;
      return gift == Gift::GuildRank ? "qv_ljtsbs1" : "qv_meiyoucg";
    case 5:
      return "qv_ljtsbs4";
    case 6:
      return "qv_ljtsbs5";
    default:
      return nullptr;
  }
}

}  // namespace

QVTyZhlingduWin::QVTyZhlingduWin(std::int32_t city) {
  loadUIXml();
  setTexts({{"text_static", "qv_staticTSS"}, {"text_staiclow", "qv_staticTSSL"}});
  for (const char* frame : {"dragon_1", "dragon_2"})
    ui<ui::BrelPanel>(frame)
        ->add<display::Image>(ui::picture("bigset", "Qvqinglongbg"))
        .resize(434, 286);
  showEmblems(*this, city, info().zhenying);
  const Stronghold& place = strongholdOf(city);
  ui<display::Image>("bar_1")->setTexture(barOf(place.sideOf(info().zhenying)));
  ui<display::Image>("bar_2")->setTexture(barOf(place.rivalOf(info().zhenying)));
  own_.showComplete();
  other_.showComplete();
  // The bars stay hidden until refresh has real degrees to show.
  ui("bar_1")->setVisible(false);
  ui("bar_2")->setVisible(false);
  addListener(UI_TY_ZK1, [this, city](const net::Reply& reply, std::int32_t answered) {
    if (answered == city) refresh(reply);
  });
}

// A failed or empty reply changes nothing: the bars stay hidden if it is the first, and keep their
// last values if it is a later one.
void QVTyZhlingduWin::refresh(const net::Reply& reply) {
  const auto list = reply.list("list");
  if (reply.ret() != 0 || list.empty()) return;
  const Degrees degrees(list.front().text("gjinfo"));
  // A degree above the maximum fills the bar and no more: 650 is shown as 600 of 600.
  own_.show(std::min(degrees.own, maxZLD), maxZLD);
  other_.show(std::min(degrees.other, maxZLD), maxZLD);
  ui("bar_1")->setVisible(true);
  ui("bar_2")->setVisible(true);
}

QVTyLingjiangWin::QVTyLingjiangWin(const StatusRequest& held)
    : held_(held), period_(*this, "textarea_7", periodText) {
  loadUIXml();
  setTexts({{"text_static_1", "qv_bgzgphgr"},
            {"text_static_2", "qv_bgjtphgr"},
            {"text_static_3", "qv_bgphgr"},
            {"texet_ry", "info_rongyu"},
            {"text_sw", "info_sw"},
            {"btn_zllingjiang", "qv_lingqu"},
            {"btn_sblingjiang", "qv_lingqu"},
            {"btn_zgphlj", "qv_lingqu"},
            {"btn_jtzlj", "qv_lingqu"}});
  write("text_sllb", "<" + Language::getstr("qv_ty_sllb") + ">");
  write("text_sblb", "<" + Language::getstr("qv_ty_sblb") + ">");
  ui<ui::BrelPanel>("bag_item")->add<ui::ItemCell>(110).show(GOLD_CHEST);
  ui<ui::BrelPanel>("rank_item")->add<ui::ItemCell>(110).show(GOLD_KEY);
  // The holder's emblem comes first here, whichever nation the player belongs to.
  showEmblems(*this, held.cityid, held.win);
  // A button stays grey if the server doesn't say that its reward is open.
  for (const char* button : {"btn_zllingjiang", "btn_sblingjiang", "btn_zgphlj", "btn_jtzlj"})
    ui<ui::BrelNewButton>(button)->enabledEx(false);
  ui("rootWin")->setVisible(false);

  addListener(UI_TY_WINGIFT4, [this](const net::Reply& status, std::int32_t city) {
    if (city != held_.cityid) return;
    if (status.ret() == 0) offer(status);
    // This runs after a failed status as well; the window then appears with its buttons still
    // grey.
    ui("rootWin")->setVisible(true);
  });
  addListener(UI_TY_WINGIFT1_3, [this](const net::Reply& reply, std::int32_t city, Gift gift) {
    if (city == held_.cityid) onClaimed(reply, gift);
  });
  // The last second is shown before the window closes.
  addListener(period_.ended,
              [this] { after(std::chrono::seconds(1), [] { core::send(ZHANLINGJUDEND); }); });
  // A period that is already over starts no countdown. If it began 100000 seconds ago, 72800 are
  // left.
  if (const double left = secondsLeft(PERIOD, held.zltime); left > 0) period_.start(left);
}

// The text "is" holds a flag each for bag, merit rank and guild rank, and "0" opens the reward.
// For "0,1,0" a winner can tap btn_zllingjiang and btn_jtzlj.
void QVTyLingjiangWin::offer(const net::Reply& status) {
  const std::string is = status.text("is");
  auto claimed = core::split(is, ',');
  // Missing flags become empty texts, which aren't "0", so their buttons stay grey.
  claimed.resize(3);
  const bool won = info().zhenying == held_.win;
  // Both bag buttons share the first flag, and the winner test lets at most one of them open.
  offer("btn_zllingjiang", claimed[0] == "0" && won, Gift::Bag);
  offer("btn_sblingjiang", claimed[0] == "0" && !won, Gift::Bag);
  offer("btn_zgphlj", claimed[1] == "0", Gift::MeritRank);
  offer("btn_jtzlj", claimed[2] == "0", Gift::GuildRank);
}

void QVTyLingjiangWin::offer(const char* button, bool open, Gift gift) {
  ui<ui::BrelNewButton>(button)->enabledEx(open);
  onTap(button, [this, gift] { claim(gift); });
}

void QVTyLingjiangWin::claim(Gift gift) {
  if (gift != Gift::Bag) return ui_ty_wingift_net(held_.cityid, gift);
  ui::confirm(*this, {.titleKey = "", .text = Language::getstr("qv_querenxhlj"), .send = [this] {
                        // The merit is read when the player confirms, so a change while the dialog
                        // is open counts. With 99 he gets the alert, with 100 the request goes
                        // out.
                        if (info().ty_gredit >= MERIT_FOR_A_BAG)
                          ui_ty_wingift_net(held_.cityid, Gift::Bag);
                        else
                          actions::alertWindow(Language::getstr("qv_zgbz"));
                      }});
}

// A refusal greys the button too; the next opening asks the server anew.
void QVTyLingjiangWin::onClaimed(const net::Reply& reply, Gift gift) {
  if (const char* refusal = refusalOf(reply.ret(), gift))
    core::alertWindowQV(Language::getstr(refusal));
  const char* button = info().zhenying == held_.win ? "btn_zllingjiang" : "btn_sblingjiang";
  if (gift == Gift::MeritRank) button = "btn_zgphlj";
  if (gift == Gift::GuildRank) button = "btn_jtzlj";
  ui<ui::BrelNewButton>(button)->enabledEx(false);
}

}  // namespace nation::stronghold
