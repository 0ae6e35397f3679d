/*
 * Sets up a player with fixed values, opens the real battle page for him and lets a test lead a
 * fight by hand. The page's commands wait in `CommandFixture` until the test answers them, usually
 * with a `record`, and `ticks` then lets the fight run. `begin` joins these steps up to the first
 * action. The other helpers read the cards, the log and the visible parts back as plain values to
 * compare.
 */
#pragma once

#include "core/war_events.h"
#include "features/battle/war_window.h"
#include "support/command_fixture.h"
#include "support/window_names.h"

// The battle page of a player at the first stage, just made and opened. Other windows are
// stand-ins.
struct BattleFixture : CommandFixture {
  using Json = platform::Json;
  using Card = battle::QVWarCharItemWinOld;
  // Written as `commands()` gives it: without the usual beginning and with the blank at the end.
  static constexpr const char* IDLE = "s_war_fuben&t=1&isnew=1&warres=1 ";
  static constexpr const char* PLAYER = "0,阿云,1,1,self,200,100,200,100";
  static constexpr const char* SOLDIER = "1g1,黄巾兵,charhead_10001,1,monster,60,0,60,0";
  // The numbers follow from those of the soldier: he starts with 60, this blow takes 24 and leaves
  // 36, and `KILL` takes these 36 and leaves 0.
  static constexpr const char* WOUND = "0,200,100,0,24,0,1g1,36,0,1,,,1,0,0,5,0,0,0,0,0";
  static constexpr const char* KILL = "0,200,100,0,36,0,1g1,0,0,1,,,1,0,0,0,0,0,0,0,0";

  model::UserInfo& info = me.info;
  std::optional<Json> handed;  // the data of the dialog that was opened last
  // Declared after `handed`, so that it stops listening before `handed` is destroyed.
  const platform::Subscription opening = bus.addEventListener(
      core::OPEN_WINDOW,
      [this](const core::WindowRequest& request) { handed = frame::looseData(request.data); });

  explicit BattleFixture(bool opened = true) {
    // The table and the player's values have to be complete before `enter` and `open`, which build
    // on them.
    StandIn::fillAllBut(table, {"qvwarwindow"}, StandIn::Opening::AtOnce);
    table.toolBar = nullptr;
    info.sid = "77";
    info.myName = "阿云";
    info.headUrl = "1";
    info.level = 1;
    info.qixue_attr = 200;
    info.fali_attr = 100;
    info.zhanli = 330;
    info.zhenqi_max = 100;
    info.curfbid = info.fubenid = 1;
    info.sxfb = 82;
    info.exp = info.coin = info.ty_gredit = info.ty_grain = 0;
    info.money = 50;
    keys.ServerTime = 1700000000;
    enter();
    if (opened)
      open();
    else
      core::openPage("mainwin");
  }

  static void open(int channel = 1) {
    core::openPage("qvwarwindow", core::Fields(Json{{"infotypa", channel}}));
  }
  // The page must be there already. If it is of another type, the cast throws `std::bad_cast`.
  static battle::QVWarWindowOld& page() {
    return dynamic_cast<battle::QVWarWindowOld&>(*pages().page("qvwarwindow"));
  }
  void ticks(int count) { pass(std::chrono::seconds{count}, std::chrono::milliseconds{50}); }
  // How many ticks it took; -1 if a minute didn't do.
  int ticksUntil(const std::function<bool()>& happened) {
    // It asks before the first tick, so 0 means that it had already happened. The last question
    // comes after 60 ticks.
    for (int count = 0; count <= 60; ++count, ticks(1))
      if (happened()) return count;
    return -1;
  }
  int untilAsked() {
    return ticksUntil([this] { return !commands().empty(); });
  }
  int until(battle::Phase phase) {
    return ticksUntil([=] { return page().state().phase == phase; });
  }

  // A fight that the player wins with his second blow, but for what `changes` says.
  static Json record(const Json& changes = Json::object()) {
    Json whole{{"ret", 0},
               {"warresult", "win"},
               {"warchar", {PLAYER, SOLDIER}},
               {"warLog", std::string(WOUND) + "|" + KILL}};
    // A merge patch replaces a list as a whole and removes a member that is null. So
    // `{"warresult": "lose"}` changes the result alone, but a new `warchar` has to name all
    // fighters.
    whole.merge_patch(changes);
    return whole;
  }
  using CommandFixture::answer;
  void answerWith(const Json& reply) { answer(platform::writeJson(reply)); }
  static void start(const core::WarStart& event, const Json& data = Json::object()) {
    core::send(event, core::Fields(data));
  }
  // Leads a fight from the request for its record to the moment before its first action.
  void begin(const Json& reply) {
    // `answerWith` goes to the oldest command, so nothing else may be waiting before the request
    // for the record.
    ASSERT_GE(untilAsked(), 0);
    answerWith(reply);
    ASSERT_GE(until(battle::Phase::isWar), 0);
  }

  static Card* card(const std::string& id) {
    return dynamic_cast<Card*>(page().ui<display::Container>("panel_warbg")->find("card_" + id));
  }
  // "77@0,0x1 1g1@630,0x0.9 ", in the order of their ids.
  static std::string cards() {
    // The map sorts the ids as text, so `1g1` comes before `77`.
    std::map<std::string, std::string> places;
    for (auto* child : page().ui<display::Container>("panel_warbg")->children())
      if (const auto* each = dynamic_cast<Card*>(child))
        places[each->manData.id] = core::toText(each->x()) + "," + core::toText(each->y()) + "x" +
                                   core::toText(each->scaleX());
    std::string all;
    for (const auto& [id, place] : places) all += id + "@" + place + " ";
    return all;
  }
  static bool shows(std::string_view name) {
    const display::DisplayObject* part = shownAs(page(), name);
    return part && part->alpha() > 0;
  }
  static std::string text(std::string_view id) { return named<display::Text>(page(), id).text(); }
  static std::string log(battle::Channel channel = battle::Channel::Battle) {
    display::Text plain(0, 0);
    plain.setMarkup(page().log().text(channel));
    return plain.text();
  }
  static int timesIn(const std::string& all, std::string_view part) {
    int count = 0;
    // Going on by one character counts overlapping finds too: `aa` is twice in `aaa`.
    for (auto at = all.find(part); at != std::string::npos; at = all.find(part, at + 1)) ++count;
    return count;
  }
  void tapOn(std::string_view id) { tap(named(stage, id)); }
};
