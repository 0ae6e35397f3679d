/*
 * Plays the game's fights through the real client, which talks to a practice server in the same
 * process while a fake clock hurries. Each test enters by taps, lets time pass with `lives`, and
 * compares the client's numbers with those the server sends for `getGameData`. The fixture adds
 * two checks to each test: a reconnect order fails it at once, and so do complaints left on the
 * server at its end. The last test watches no records but counts drawn frames and living display
 * objects.
 */
#include "actions/steps.h"
#include "core/war_events.h"
#include "frame/top_alert_frame.h"
#include "frame/window_frame.h"
#include "support/client_fixture.h"
#include "support/hurry.h"
#include "support/places.h"
#include "support/play/agreement.h"

namespace {

using namespace std::chrono_literals;
using actions::info;

// The whole client against the practice server.
struct FightTest : testing::Test, WholeClient {
  struct Blank final : ui::GameNewWindow {};

  FightTest()
      : WholeClient([](core::Settings& settings) {
          settings.channel_user = {"local", "morvane", "guest", "token"};
        }) {
    using namespace frame::steps;
    // An empty page that can be opened under the name "still", so that a test can leave the pages
    // of the game while fights go on.
    game.windows.page<Blank>("still").then(add, name, show, hideBar);
    core::ViewControl::getInstance().watch = [this](std::string_view type) {
      if (type == core::SHOW_RECONNECT.type) ADD_FAILURE() << "the server has thrown him out";
    };
  }
  // Runs after each test, so a request the server objected to fails the test even if its own
  // checks passed.
  ~FightTest() override { EXPECT_EQ(server.complaints(), std::vector<std::string>{}); }

  // Without a name he is a new role, who must pass the page `qvfirstname` before the home page.
  // With one, such as "server_21", he picks that server from the list and has a role there
  // already. The results of the middle steps are dropped, because a step that went wrong shows in
  // the last wait for `mainwin`.
  testing::AssertionResult enters(const std::string& on = "") {
    if (auto way =
            play({"until panel qvgonggaowin 9000", "tapid qvgonggaowin ok_btn", "wait 1000"});
        !way)
      return way;
    if (!on.empty()) play({"tapid server server_bg", "tapid server " + on});
    play({"tapid server start_btn"});
    if (on.empty())
      play({"until page qvfirstname 9000", "wait 2000", "tapid qvfirstname btn_EnterGame"});
    return play({"until page mainwin 9000", "wait 1000"});
  }
  void lives(
      platform::Duration time, const std::function<void()>& look = [] {}) {
    hurry(client, clock, time, 500ms, look);
  }
  static void closesDialogs() {
    for (int round = 0; round < 3; ++round)  // one may open the next
      frame::WindowFrame::getInstance().closeWhere([](const auto&) { return true; });
  }

  // Compares at a moment when no fight's loot is on its way.
  void expectToAgreeWithTheServer() {
    // Stays in place if no reply comes, so silence fails the comparison instead of passing as
    // agreement.
    std::string differences = "the game data didn't come";
    actions::Command("getGameData")
        .done([&](const net::Reply& reply) { differences = differencesFrom(reply); })
        .send();
    // The reply arrives only while time passes, and it writes into the local variable above.
    lives(3s);
    EXPECT_EQ(differences, "");
  }
};

TEST_F(FightTest, ANewRoleGrowsByHimselfAndTheGuideLeadsHimPastHisFirstBoss) {
  ASSERT_TRUE(enters());
  lives(10min);
  EXPECT_GE(info().level, 4);
  expectToAgreeWithTheServer();

  closesDialogs();
  if (info().level >= 5)
    play({"tapid bar btBingfa", "page mainwin"});  // that guide comes first now
  ASSERT_TRUE(play({"tapid bar btFight", "until page qvwarwindow 2000"}));
  EXPECT_TRUE(shownAs(*view("qvwarwindow"), "guide"));
  ASSERT_TRUE(play({"tapid qvwarwindow btn_tiaozhan"}));
  lives(35s);
  closesDialogs();
  ASSERT_TRUE(play({"tapid qvwarwindow btn_nextfb"}));
  lives(40s);
  EXPECT_EQ(std::tuple(info().curfbid, info().fubenid, info().winc), std::tuple(2, 2, 1));
  expectToAgreeWithTheServer();
}

TEST_F(FightTest, WhateverTheVeteranDoesHisRecordsStayThoseOfTheServer) {
  ASSERT_TRUE(enters("server_21"));
  ASSERT_TRUE(play({"until window qvbaogaowin 5000"}));
  closesDialogs();
  const auto taps = [&](std::initializer_list<std::string> buttons) {
    // Dialogs are closed after the whole list and not after each tap, since a later button may
    // stand in the window that an earlier one opened.
    for (const std::string& each : buttons) {
      EXPECT_TRUE(play({"tapid " + each}));
      lives(4s);
    }
    closesDialogs();
  };
  taps({"bar btFight", "qvwarwindow btn_kssj", "qvkuaisuwar btn_queren"});
  taps({"qvwarwindow btn_buy", "qvkuaisuwar btn_queren"});
  taps({"qvwarwindow btn_zaodang"});
  ASSERT_TRUE(play({"tapid qvwarwindow btn_baoxiang", "until window qvzhuanpanwarwin 5000"}));
  const std::int32_t merit = info().zpnum;
  taps({"qvzhuanpanwarwin btn_starone", "qvzhuanpanwarwin btn_starten"});
  // One draw and then ten make 11 at 720 each, 7920 in all.
  EXPECT_NEAR(merit - info().zpnum, 11 * 720, 100) << "a fight may have ended meanwhile";
  taps({"qvwarwindow btn_tiaozhan"});
  lives(90s);
  EXPECT_EQ(std::tuple(info().kswarc, info().buyc, info().winc), std::tuple(2, 1, 3));
  for (const core::WarStart& start :
       {core::STAR_ZUDUI_FB_WAR, core::STAR_JUNTUAN_WAR, core::STAR_WAR_WITH_KUANG_BOSS,
        core::STAR_WAR_WITH_JIANGSHAN, core::STAR_WAR_WITH_BAGUAZHEN, core::STAR_WAR_WITH_USER}) {
    core::openPage("still");
    core::send(start, core::Fields(platform::Json{{"fbid", 1},
                                                  {"nandu", 1},
                                                  {"k_index", 65},
                                                  {"k_num", 1},
                                                  {"bossid", 5036},
                                                  {"sid", 10003}}));
    int seconds = 0;
    // The first three seconds let the fight begin; without them `isWar` could still be false and
    // the loop would end at once. The cap of 600 keeps an endless fight from hanging the test.
    for (lives(3s); core::PublicData::getInstance().isWar && seconds < 600; ++seconds) lives(1s);
    EXPECT_TRUE(seconds > 8 && seconds < 600) << start.type << " took " << seconds;
  }
  expectToAgreeWithTheServer();
}

TEST_F(FightTest, AnHourUnderAStillPageDrawsOnlyItsToastsAndKeepsNothing) {
  game.windows.toolBar = nullptr;  // its badges never stand still
  ASSERT_TRUE(enters("server_21"));
  core::openPage("still");
  lives(1min, closesDialogs);
  const double coins = info().coin;
  std::size_t frames = client.frames(), needless = 0;
  std::vector<std::size_t> objects;  // the fewest of each ten minutes, which is between two fights
  int quiet = 0;
  for (int part = 0; part < 6; ++part) {
    // Starts at the greatest value so that the first look replaces it.
    objects.push_back(SIZE_MAX);
    lives(10min, [&] {
      const bool told = !frame::TopAlertFrame::getInstance().children().empty() ||
                        !frame::WindowFrame::getInstance().windows().empty();
      closesDialogs();
      // Counts the looks in a row without a toast or window. After a toast the count is 0, then 1,
      // 2 and 3, and from 3 on a drawn frame is needless. A frame still owed sets it back only
      // while it is at most 2; later an owed frame is no excuse.
      quiet = told || (quiet <= 2 && client.owesFrame()) ? 0 : quiet + 1;
      // The exchange stands left of `&&` so that the frame count is renewed at each look, also at
      // those that don't count.
      needless += std::exchange(frames, client.frames()) != client.frames() && quiet > 2;
      objects.back() = std::min(objects.back(), display::DisplayObject::alive());
    });
  }
  EXPECT_GT(info().coin, coins);
  EXPECT_EQ(needless, 0u);
  EXPECT_LE(objects.back(), objects.front() + 8) << "a few badges may have come";
}

}  // namespace
