/*
 * Takes a whole client through login, play and return against a test server, and checks that
 * nothing of one session leaks into the next. A role enters in a fixed order: the login screen is
 * up, the keys are filled from the server's login, then initGameFrames runs. ask() sends a command
 * and waits for its reply, while server.tell makes replies fail or come late, or pushes a message.
 * Core events such as GAME_OTHER_START are sent at awkward moments to force the way back.
 */
#include <algorithm>

#include "core/entry_events.h"
#include "core/formatting.h"
#include "core/language.h"
#include "support/client_fixture.h"

namespace app {
namespace {

using namespace std::chrono_literals;

// Roles come in past the login server: this channel has no SDK, and logs nobody in.
class EntryTest : public testing::Test, protected WholeClient {
 protected:
  std::string reconnect;  // what the player was told last
  platform::Subscription told = core::ViewControl::getInstance().addEventListener(
      core::SHOW_RECONNECT, [this](const std::string& text) { reconnect = text; });

  EntryTest() : WholeClient([](core::Settings& settings) { settings.platform = "mi"; }) {}

  bool atTheLogin() const { return shows("start"); }
  bool inTheGame() const { return !view("start") && root.entered(); }
  bool tapAlert(const std::string& id) { return play({"tapid alert " + id}); }

  void enter(const std::string& player) {
    // A failed ASSERT leaves only this function; the calling test goes on.
    ASSERT_TRUE(until([&] { return atTheLogin(); }));
    // The keys must be those of the role before initGameFrames sends anything, since commands are
    // signed with them.
    keys.InitInfo(core::Fields(server.login(player)));
    game.initGameFrames();
    ASSERT_TRUE(until([&] { return inTheGame(); })) << reconnect;
    settle();
  }
  // Commands are answered in their order: all that was sent before this one is through.
  void settle() { EXPECT_EQ(ask("getuserinfo&otherid=0"), 1) << reconnect; }
  // What a command does to the session: 1 when it was answered, 0 when it went wrong.
  std::optional<int> ask(const std::string& command) {
    // Stays empty when no reply comes in time, and so equals neither 1 nor 0.
    std::optional<int> result;
    net::JConnector::getInstance().postRequest(
        "type=3000&ac=" + command, [&result](const net::Reply& reply) { result = reply.result; });
    until([&] { return result.has_value(); });
    return result;
  }
};

TEST_F(EntryTest, APlayerEntersLeavesTheGameForAMinuteAndReturns) {
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  std::string heard;
  // Listens before the entry, so that the greeting can't slip by.
  const auto listener = core::ViewControl::getInstance().addEventListener(
      core::OSTREL_MESSAGE, [&](const core::Fields& message) { heard = message.text("msg"); });
  enter("veteran");
  EXPECT_FALSE(resources::ResLib::getInstance().getTexture("cn_preloadui", "Alogin_bg1"))
      << "the login screen's art is released";
  const model::MyGameData& me = root.getMe();
  EXPECT_GT(me.info.level, 1);
  EXPECT_FALSE(me.packlib_new.list.empty());
  EXPECT_FALSE(me.QVWujiangLis.empty());
  EXPECT_EQ(resources::ResLib::getInstance().tacticIcon(2), "10" + me.info.headUrl + "2");

  EXPECT_TRUE(until([&] { return !heard.empty(); })) << "the message server greets";
  until([&, end = clock.now() + 3s] { return clock.now() > end; });  // the server clock ticks
  settle();  // a fight request still under way would time out when the clock jumps

  // Watched only once all is settled, so that events holds just what leaving causes.
  core::ViewControl::getInstance().watch = [&](std::string_view type) {
    events += std::string(type) + " ";
  };
  root.getMe().info.wakuangstar = 1;
  root.getMe().info.wakuangHas = root.getMe().info.wakuangCurHas = 100;
  client.setForeground(false);
  EXPECT_EQ(events, "StopWarProess ");
  clock.advance(60s);
  client.setForeground(true);
  // The 60 seconds take about 60 of the 100; between 38 and 40 may be left.
  EXPECT_NEAR(me.info.wakuangCurHas, 39, 1) << "the mine was worked on meanwhile";
  EXPECT_EQ(ask("s_gettaskmsg"), 1);

  client.setForeground(false);
  // The wall time goes back a day while the player is away. Time reckoned from it would be
  // negative and add to what is left.
  clock.setWall(clock.wall() - 24h);
  const double left = me.info.wakuangCurHas;
  client.setForeground(true);
  EXPECT_LE(me.info.wakuangCurHas, left) << "a calendar that was set back digs nothing in again";

  // Without this the first greeting would satisfy the wait.
  heard.clear();
  EXPECT_TRUE(until([&] { return !heard.empty(); })) << "it greets again";
  server.tell("push 5|回来了");
  EXPECT_TRUE(until([&] { return heard == "5|回来了"; })) << heard;
}

// Whatever goes wrong, the player is told, comes back to the login, and in again.
TEST_F(EntryTest, EveryTroubleLeadsBackIntoTheGame) {
  enter("veteran");
  const auto worn = [&] {  // the rest of his bag grows as he fights
    return std::ranges::count_if(root.getMe().packlib_new.list,
                                 [](const auto& row) { return row->status != 0; });
  };
  const auto belongings = worn();
  ASSERT_GT(belongings, 0);
  const struct {
    const char* order;
    std::string text;
  } TROUBLES[] = {
      {"error 7777", core::Language::getstr("text_relogin")},
      {"answer <html>502</html>", core::Language::getstr("text_neterror")},
      {"break 10", core::Language::getstr("text_neterror")},
      {"delay 20000", "网络连接超时，请检查网络重新登录"},
  };
  for (const auto& [order, text] : TROUBLES) {
    // Two troubles in a row give the same text, so the old one must not be left to pass for the
    // new.
    reconnect.clear();
    server.tell(order);
    EXPECT_EQ(ask("s_hd_info"), 0) << order;
    EXPECT_EQ(reconnect, text) << order;
    // The player closes the question without answering it. The session stays broken, so the next
    // command has to ask again. reconnect still holds the text then, and it is the tap on ok_btn
    // that proves the alert is back.
    EXPECT_TRUE(tapAlert("close_btn") && !view("alert")) << order;
    net::JConnector::getInstance().postRequest("type=3000&ac=s_gettaskmsg", {});
    EXPECT_EQ(reconnect, text) << order;
    EXPECT_TRUE(tapAlert("ok_btn")) << "the next command has brought the question back";
    enter("veteran");
    EXPECT_EQ(worn(), belongings) << order;
    EXPECT_EQ(ask("s_hd_info"), 1) << order;
  }
}

// A reply that is late finds nobody: neither the records of the next player nor his keys.
TEST_F(EntryTest, AReplyStaysInItsOwnSession) {
  enter("veteran");
  bool answered = false;
  server.tell("delay 300");
  net::JConnector::getInstance().postRequest("type=3000&ac=getGameData",
                                             [&](const net::Reply&) { answered = true; });
  // updatetime moves when a command goes out, and before is read as the lambda is made, after
  // postRequest has returned. The reset must not start earlier, or no reply would be under way.
  ASSERT_TRUE(until([&, before = keys.updatetime] { return keys.updatetime > before; })) << "sent";
  core::send(core::GAME_RESET_START, core::NextLogin::ByPlayer);
  core::send(core::GAME_OTHER_START);
  enter("newcomer");
  // Real time, 100ms beyond the server's delay, so that the late reply is due before ask() turns
  // the client again.
  std::this_thread::sleep_for(400ms);
  EXPECT_EQ(ask("s_hd_info"), 1) << "signed with the newcomer's own key";
  EXPECT_FALSE(answered);
  // The veteran is above level 1, so his late record would show here.
  EXPECT_EQ(root.getMe().info.level, 1);
}

TEST_F(EntryTest, ATapTooManyDoesNoHarm) {
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  keys.InitInfo(core::Fields(server.login("veteran")));
  server.tell("delay 200");
  game.initGameFrames();
  ASSERT_TRUE(until([&, before = keys.updatetime] { return keys.updatetime > before; })) << "sent";
  game.initGameFrames();
  ASSERT_TRUE(until([&] { return inTheGame(); })) << reconnect;
  settle();

  core::send(core::GAME_OTHER_START);
  core::send(core::GAME_OTHER_START);
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  EXPECT_FALSE(net::JConnector::getInstance().postRequest("type=3000&ac=s_hd_info", {}))
      << "nobody is there who could ask";
}

// The player has waited long enough for one role, and takes another.
TEST_F(EntryTest, WhoChoosesAnotherRoleGetsThatOne) {
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  keys.InitInfo(core::Fields(server.login("veteran")));
  server.tell("delay 200");
  game.initGameFrames();
  ASSERT_TRUE(until([&, before = keys.updatetime] { return keys.updatetime > before; })) << "sent";
  // The veteran's delayed reply is still due when the newcomer is chosen, and must not decide who
  // enters.
  enter("newcomer");
  EXPECT_EQ(root.getMe().info.level, 1);
  EXPECT_EQ(ask("s_hd_info"), 1) << reconnect;

  keys.InitInfo(core::Fields(server.login("veteran")));
  game.initGameFrames();
  // Checked without waiting: the newcomer's connection has to be gone as soon as the veteran's
  // entry begins.
  EXPECT_FALSE(root.socketdclient) << "the message server knows the role before";
}

// A channel that has changed the account may be quicker than the way back to the login screen.
TEST_F(EntryTest, ALoginThatComesDuringTheReturnIsKept) {
  enter("veteran");
  core::send(core::GAME_RESET_START, core::NextLogin::ByChannel);
  // Sent right after the reset, with no wait between, so the token arrives before the login screen
  // is back and must outlive the return.
  core::send(core::CHANNEL_LOGIN, "another");
  EXPECT_TRUE(until([&] { return shows("qvgonggaowin"); }));
  EXPECT_EQ(core::PublicData::getInstance().platform_token, "another");
}

// The channel ends the login while the start-up still loads, or while the player is away.
TEST_F(EntryTest, AReturnToTheLoginMayComeAtAnyMoment) {
  core::send(core::GAME_OTHER_START);
  ASSERT_TRUE(until([&] { return !game.views().empty(); }));
  core::send(core::GAME_OTHER_START);
  // Lets the condition be asked three times, too few for the start-up to finish.
  until([&, turns = 0]() mutable { return ++turns > 2; });
  EXPECT_FALSE(atTheLogin()) << "not everything has loaded";
  enter("veteran");
  EXPECT_TRUE(core::PublicData::getInstance().loading_complete);
  core::ClientData::getInstance().setObject(core::getToday(clock) + "localreslist",
                                            {{"list", "portrait,"}});

  core::send(core::GAME_OTHER_START);
  // The login screen has to come back while the client is still in the background.
  client.setForeground(false);
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  client.setForeground(true);
  // A mark left over from the first stay; entering again has to set it back to 0.
  core::PublicData::getInstance().NONGTIAN_POS_INDEX[5] = 1;
  enter("veteran");
  EXPECT_FALSE(core::PublicData::getInstance().stop_war);
  EXPECT_EQ(core::PublicData::getInstance().NONGTIAN_POS_INDEX[5], 0);
  EXPECT_TRUE(resources::ResListLoader::getInstance().getFile("portrait")) << "kept for this role";
}

TEST_F(EntryTest, TheBackKeyAsksWhereItIsSeen) {
  core::ViewControl::getInstance().watch = [&](std::string_view type) {
    events += std::string(type) + " ";
  };
  ASSERT_TRUE(until([&] { return atTheLogin(); }));
  // Start-up events are dropped, since the comparison below is exact.
  events.clear();
  EXPECT_TRUE(play({"key back", "until panel alert 1000", "tapid alert btn_quxiao"}));
  EXPECT_EQ(events, "EXIT_GAME ");

  enter("veteran");
  events.clear();
  EXPECT_TRUE(play({"key back", "until window alert 1000"}));
  // Searched for rather than compared, since other events may come along in the game.
  EXPECT_NE(events.find("openwindow INTER_GAME_EXIT_GAME "), events.npos);
  EXPECT_TRUE(tapAlert("ok_btn"));
  EXPECT_FALSE(client.running());
}

}  // namespace
}  // namespace app
