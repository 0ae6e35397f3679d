/*
 * Runs a city's gathering from the choice of a general to the collecting of the yield, and draws
 * it as idle, running or finished. Taps send commands, the listeners set up in bind() put the
 * replies into state_, and refresh() redraws the panel from it. Replies for a city other than the
 * one last given to enter() are dropped, so a late one can't overwrite the present city. The phase
 * becomes finished either through a reply or when the countdown left_ ends.
 */
#include "features/nation/city/window/gathering_panel.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "display/scroller.h"
#include "features/generals/shared/looks.h"
#include "features/nation/city/rules.h"

namespace nation {
namespace {

// A time type counts steps of this length: types 1, 2 and 3 stand for 4, 8 and 12 hours in the
// wait, the label and the yield.
constexpr std::int32_t HOURS_A_STEP = 4;

// Both ends grow with the steps and the general's factor. Village silver for type 2 and a factor
// of 1.5 gives 30000 * 2 * 1.5 = 90000 and 34000 * 2 * 1.5 = 102000, written "90000~102000".
struct YieldRange {
  double low, high;  // the yield for each step of time

  std::string text(std::int32_t steps, double factor) const {
    return std::to_string(core::toInteger(low * steps * factor)) + "~" +
           std::to_string(core::toInteger(high * steps * factor));
  }
};
struct CityYield {
  YieldRange grain, silver, goods;
};
// Amounts for one step, in the order grain, silver, goods. The yield that a reply brings is read
// as silver, grain, goods, so the two orders must not be mixed up.
constexpr CityYield VILLAGE_YIELD{{8000, 10000}, {30000, 34000}, {0, 1}};
constexpr CityYield CAPITAL_YIELD{{19200, 24000}, {48000, 54000}, {20, 40}};

// What a general's farming and commerce add.
struct StuntBonus {
  // Factors, not additions: 1 leaves the yield as it is.
  double grain = 1, silver = 1;
  std::string words;
};

// Reads slots of the form "id,level" parted by bars. "1,3|2,6" gives a grain factor of 1.2 and a
// silver factor of 1.5; slots with other ids are passed over.
StuntBonus stuntBonusOf(const generals::General& general) {
  constexpr double BY_LEVEL[] = {0, 0.05, 0.1, 0.2, 0.3, 0.4, 0.5, 0.65, 0.8, 1};
  constexpr std::int32_t FARMING = 1, COMMERCE = 2;
  StuntBonus bonus;
  std::vector<std::string_view> slots;
  if (general) slots = core::split(general->stunt, '|');
  // Six slots are read whatever the text holds: absent ones become empty and further ones are
  // dropped.
  slots.resize(6);
  for (const std::string_view slot : slots) {
    std::vector<std::string_view> parts = core::split(slot, ',');
    // An empty or short slot still needs a parts[0] and a parts[1] to read.
    parts.resize(2);
    const std::int32_t id = core::toInteger(parts[0]), level = core::toInteger(parts[1]);
    if (id != FARMING && id != COMMERCE) continue;
    double& factor = id == FARMING ? bonus.grain : bonus.silver;
    // The factor is set and not added up, so the later of two slots with the same id decides. The
    // clamp keeps the index inside the table: level 12 counts as 9 and doubles the yield.
    factor = 1 + BY_LEVEL[std::clamp(level, 0, 9)];
    bonus.words += "【" + core::Language::getstr(id == FARMING ? "qv_ac_520" : "qv_ac_521") + "】" +
                   core::Language::getstr("qv_ac_522", {{"num", level}});
  }
  if (bonus.words.empty()) bonus.words = core::Language::getstr("qv_ac_523");
  return bonus;
}

// Cost, wait and yield are all multiplied by the type, so one out of range is pulled to the
// nearest known: 0 becomes 1, and 7 becomes 3.
std::int32_t knownTimeType(std::int32_t type) {
  return std::clamp(type, 1, 3);
}

}  // namespace

GatheringPanel::GatheringPanel(ui::Window& owner) : Block(owner) {
  // bind() looks widgets up by id, so it has to wait until the window is built.
  owner.whenBuilt([this] { bind(); });
}

void GatheringPanel::bind() {
  owner_.setTexts({{"text_static_xiaohao", "qv_ty_xh"},
                   {"qv_ty_mjjl", "qv_ty_mjjl"},
                   {"btn_biangeng", "qv_ty_bgsz"},
                   {"btn_muji", "qv_ty_btksmj"},
                   {"btn_mujilingqu", "qv_ty_btlq"},
                   {"text_jiachen_stic", "qv_ty_jcmh"},
                   {"text_jiachen", "qv_ty_dgw"}});
  for (const char* id : {"text_time", "text_mj_name", "text_mj_status", "text_zhiwei"})
    owner_.ui<display::Text>(id)->setBold(true);

  ui::BrelPanel& host = *owner_.ui<ui::BrelPanel>("panel_wjbg");
  auto& strip = host.add<display::Scroller>(host.area().width - 36, host.area().height,
                                            display::Scroller::Way::Horizontal);
  // Half of the 36 taken off the width, which leaves the same margin on both sides.
  strip.setX(18);
  // The tiles are made once and stay; showStrip() only fills them anew.
  for (std::size_t index = 0; index < tiles_.size(); ++index) {
    tiles_[index] = &strip.content().add<generals::QVWJHeadItemWin>();
    tiles_[index]->moveTo(175 * static_cast<double>(index), 4);
  }

  owner_.onTap("btn_wjadd", [this] { toggleStrip(); });
  owner_.onTap("btn_muji", [this] { start(); });
  owner_.onTap("btn_biangeng", [this] { changeTime(); });
  owner_.onTap("btn_mujilingqu", [this] { ui_s_ty_mj_reward_net(state_.city); });

  owner_.addListener(generals::CHANG_SELCET_CJ_WJ,
                     [this](const generals::General& general) { dispatch(general); });
  owner_.addListener(SET_TY_TIME_TYPA_END, [this](const GatheringTime& time) {
    // A new time is for an idle gathering alone. Once one runs, its type comes from the server and
    // must keep matching the countdown.
    if (time.cityid != state_.city || state_.phase != Phase::Idle) return;
    state_.timeType = knownTimeType(time.timetypa);
    refresh();
  });
  // Wraps a handler so that it hears only replies for the city on show.
  const auto onReply = [this](const CityReply& event, auto apply) {
    owner_.addListener(event, [this, apply](const net::Reply& reply, std::int32_t city) {
      if (city == state_.city) apply(reply);
    });
  };
  onReply(UI_S_TY_MJ_OPEN, [this](const net::Reply& reply) { take(reply); });
  onReply(UI_S_TY_MJ_START, [this](const net::Reply& reply) {
    takeGathering(reply.integer("type"), reply.real("starttime"), false, reply.text("gift"));
    refresh();
  });
  onReply(UI_S_TY_MJ_REWARD, [this](const net::Reply&) {
    state_.phase = Phase::Idle;
    refresh();
  });
  owner_.addListener(UI_S_TY_MJ_DISPATCH,
                     [this](const net::Reply& reply, std::int32_t city, std::int32_t general) {
                       if (city == state_.city) dispatched(reply, general);
                     });
  // The end of the countdown finishes the gathering without another request. The amounts then
  // shown are those takeGathering() stored at its start.
  owner_.addListener(left_.ended, [this] {
    state_.phase = Phase::Finished;
    refresh();
  });
}

// A fresh State drops the general, the phase and any dispatch under way at once. As the phase is
// then Idle, refresh() also stops the earlier city's countdown.
void GatheringPanel::enter(std::int32_t city) {
  state_ = {.city = city};
  const bool village = city == TAOYUAN_CITY;
  owner_.ui("text_mj_name")->setX(village ? 182 : 102);
  owner_.ui("text_mj_status")->setX(village ? 394 : 304);
  owner_.ui<display::Image>("image_other")
      ->setTexture(ui::picture("item", village ? "12124" : "10109"));
  owner_.ui("image_other")->resize(98, 98);
  showStrip(false);
  refresh();
}

std::string GatheringPanel::generalName() const {
  const generals::General general = generals::generalOf(state_.onDuty);
  return general ? generals::nameOf(*general) : "";
}

display::Texture GatheringPanel::generalHead() const {
  const generals::General general = generals::generalOf(state_.onDuty);
  return general ? generals::headOf(*general) : ui::picture("wujiangkong");
}

// A reply without "dis" changes nothing in the state. With it, an "mji" of five or more entries
// describes a gathering: [1] is the time type, [2] the start, [3] is 0 when it is finished, and
// [4] is the yield. Anything shorter means an idle city, whose time type stands in "type".
void GatheringPanel::take(const net::Reply& reply) {
  if (reply.ret() != 0) return;
  if (reply.has("dis")) {
    state_.onDuty = reply.integer("dis");
    if (reply.has("disi")) state_.employed = core::splitToKeep(reply.text("disi"), ',');
    if (const platform::Json& mji = reply.json("mji"); mji.is_array() && mji.size() >= 5) {
      takeGathering(core::toInteger(mji[1]), core::toReal(mji[2]), core::toInteger(mji[3]) == 0,
                    core::toText(mji[4]));
    } else {
      state_.phase = Phase::Idle;
      state_.timeType = knownTimeType(reply.integer("type"));
    }
  }
  showStrip(false);
  refresh();
}

// Type 2 waits 2 * 4 * 3600 = 28800 seconds, so one begun 10000 seconds ago has 18800 left and is
// running. With nothing left it counts as finished, even if the reply did not say so.
void GatheringPanel::takeGathering(std::int32_t timeType, double began, bool finished,
                                   const std::string& yield) {
  state_.timeType = knownTimeType(timeType);
  state_.yield = core::splitToKeep(yield, ',');
  // showYield() reads three entries by index, so a short list is filled up with "0".
  state_.yield.resize(3, "0");
  const double rest = finished ? 0 : restOfWait(state_.timeType * HOURS_A_STEP * 3600, began);
  state_.phase = rest > 0 ? Phase::Running : Phase::Finished;
  left_.start(rest);
}

void GatheringPanel::refresh() {
  const bool idle = state_.phase == Phase::Idle, finished = state_.phase == Phase::Finished;
  for (const char* id :
       {"btn_muji", "btn_biangeng", "text_static_xiaohao", "image_coin", "text_needcoin"})
    owner_.ui(id)->setVisible(idle);
  for (const char* id : {"btn_mujilingqu", "text_mj_name", "text_mj_status"})
    owner_.ui(id)->setVisible(!idle);
  for (const char* id : {"text_jiachen_stic", "text_jiachen"}) owner_.ui(id)->setVisible(!finished);
  // The button is visible while the gathering runs, but works only once it is finished.
  owner_.ui<ui::BrelNewButton>("btn_mujilingqu")->enabledEx(finished);

  owner_.ui<display::Image>("image_head")->setTexture(generalHead());
  owner_.ui("image_head")->resize(179, 179);
  owner_.write("text_mj_name", generalName());
  owner_.write("text_mj_status", core::Language::getstr(finished ? "qv_ty_mjwc" : "qv_ty_zzmuji"));
  owner_.write("text_needcoin", core::toText(cost()));
  showYield();

  owner_.ui<ui::BrelNewText>("text_time")->fSize(finished ? 40 : 68);
  // While the gathering runs, text_time belongs to the countdown. In the other phases the
  // countdown is stopped before the text is written, or it could write over it.
  if (state_.phase == Phase::Running) return;
  left_.stop();
  owner_.write("text_time", finished ? core::Language::getstr("qv_ty_djxflq")
                                     : "<" + std::to_string(HOURS_A_STEP * state_.timeType) +
                                           core::Language::getstr("qv_ty_xshhd"));
}

// A finished gathering shows the exact amounts from the server. Before that there is only a range,
// reckoned from the city, the time type and the general's bonus.
void GatheringPanel::showYield() {
  if (state_.phase == Phase::Finished) {
    owner_.write("text_getcoin", "x" + state_.yield[0]);
    owner_.write("text_getliangcao", "x" + state_.yield[1]);
    owner_.write("text_getother", "x" + state_.yield[2]);
    return;
  }
  const StuntBonus bonus = stuntBonusOf(generals::generalOf(state_.onDuty));
  const CityYield& yield = state_.city == TAOYUAN_CITY ? VILLAGE_YIELD : CAPITAL_YIELD;
  owner_.write("text_jiachen", bonus.words);
  owner_.write("text_getcoin", yield.silver.text(state_.timeType, bonus.silver));
  owner_.write("text_getliangcao", yield.grain.text(state_.timeType, bonus.grain));
  // Goods take no bonus from the general: a capital with type 3 shows "60~120".
  owner_.write("text_getother", yield.goods.text(state_.timeType, 1));
}

void GatheringPanel::showStrip(bool open) {
  owner_.ui("panel_wjbg")->setVisible(open);
  const char* closedLabel = manned() ? "qv_ty_ghwj" : "qv_ty_bttjwj";
  owner_.write("btn_wjadd", core::Language::getstr(open ? "qv_ty_qx" : closedLabel));
  if (!open) return;
  const auto& roster = actions::getMe().QVWujiangLis;
  for (std::size_t index = 0; index < tiles_.size(); ++index) {
    // Tiles beyond the end of the roster get a null general, and generals beyond the last tile are
    // not shown.
    const generals::General general = index < roster.size() ? roster[index] : nullptr;
    tiles_[index]->setData(static_cast<std::int32_t>(index) + 1, general, generals::TileMode::cjwj);
    // Marked after setData(), since filling a tile takes its mark off.
    if (general && std::ranges::count(state_.employed, std::to_string(general->severid)) > 0)
      tiles_[index]->setChoise(true);
  }
}

void GatheringPanel::toggleStrip() {
  if (ui::met({ui::need(state_.phase == Phase::Idle, "qv_ty_mjwfgh")}))
    showStrip(!owner_.ui("panel_wjbg")->visible());
}

void GatheringPanel::dispatch(const generals::General& general) {
  // Sends 1 for the first general and 2 for a change. With nobody on duty, the first tap sets
  // dispatching and sends 1; a second tap before the reply finds it set and sends 2.
  const bool relieves = manned() || std::exchange(state_.dispatching, true);
  ui_s_ty_mj_dispatch_net(state_.city, general->severid, relieves ? 2 : 1);
}

// After a refusal the strip is filled anew, which takes the mark off the tapped tile.
void GatheringPanel::dispatched(const net::Reply& reply, std::int32_t general) {
  // Cleared after a refusal too, or the next tap would send a change for a city that has no
  // general.
  state_.dispatching = false;
  if (reply.ret() == 0) {
    state_.onDuty = general;
    state_.employed = core::splitToKeep(reply.text("disi"), ',');
    refresh();
  }
  showStrip(reply.ret() != 0);
}

// Grows with the time type: type 3 costs 30000 in the village and 60000 in a capital.
double GatheringPanel::cost() const {
  return (state_.city == TAOYUAN_CITY ? 10000 : 20000) * state_.timeType;
}

// Needs a closed strip, a general on duty and enough silver. The refusal for silver has the amount
// put after it.
void GatheringPanel::start() {
  ui::Need silver = ui::silver(cost(), "qv_ty_ylbz");
  silver.refusal += core::toText(cost());
  if (ui::met({ui::need(!owner_.ui("panel_wjbg")->visible(), "qv_ac_519"),
               ui::need(manned(), "qv_ty_hmpqwf"), silver}))
    ui_s_ty_mj_start_net(state_.city);
}

// The dialog gets the present type and city; a new time comes back through the GatheringTime
// listener in bind(), which checks both city and phase again.
void GatheringPanel::changeTime() {
  if (ui::met({ui::need(state_.phase == Phase::Idle, "qv_ty_mjzbgh")}))
    core::openWindow("qvtysetingwin", GatheringTime{state_.timeType, state_.city});
}

}  // namespace nation
