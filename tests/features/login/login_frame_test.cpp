/*
 * Drives the frame around the login: alerts, the announcement, the back key, the loading bar and
 * the older start with its update window. Tests call the screen directly or send core events, then
 * feed replies with answered() and look at which windows are up. The shared notice decides whether
 * the announcement is shown at once or asked for first, so tests set or clear it before
 * showGonggao().
 */
#include "features/login/account_panel.h"
#include "features/login/older_start.h"
#include "support/login_fixture.h"

namespace login {
namespace {

using namespace std::chrono_literals;
using core::Language;

struct LoginFrameTest : LoginFixture {
  std::string opened;  // the address opened in the browser
  // Declared after opened, so it is destroyed before the string its listener appends to. A space
  // follows each link, which makes two openings of the same link countable.
  const platform::Subscription browser = bus.addEventListener(
      core::OPEN_IN_BROWSER, [this](const std::string& link) { opened += link + " "; });
};

TEST_F(LoginFrameTest, AnAlertClosesBeforeItActsAndTheCornerNeverSaysYes) {
  std::string acted;
  // Records its word together with the alert text at that moment. As the expected values are the
  // bare words, the alert must already be gone when its action runs.
  const auto act = [&](const char* word) { return [&, word] { acted += word + alertText(); }; };
  const struct {
    bool cancels;
    const char *button, *acts;
  } CASES[] = {{true, "btn_shiyong", "yes"},
               {true, "btn_quxiao", "no"},
               {true, "close_btn", "no"},
               {false, "close_btn", ""}};
  for (const auto& [cancels, button, acts] : CASES) {
    // Replaced by the next alert before it is answered, so its "never" must not turn up in acted.
    screen.alert({"replaced", act("never")});
    // The text looks like markup and must be shown as it is. Without a second action the alert has
    // no btn_quxiao, and its corner then does nothing, hence the empty string in the last case.
    screen.alert({"<b>1 & 2", act("yes"), cancels ? act("no") : std::function<void()>()});
    // Switching the window away must leave the alert standing.
    screen.showwin("none");
    EXPECT_EQ(alertText(), "<b>1 & 2");
    EXPECT_EQ(shownAs(screen, "btn_quxiao") != nullptr, cancels);
    tapOn("alert", button);
    EXPECT_EQ(std::exchange(acted, ""), acts);
    EXPECT_TRUE(shows("start")) << "something is left to tap";
  }
}

TEST_F(LoginFrameTest, WhatTheHiddenDialogLayerWouldSayIsSaidHere) {
  core::openWindow("alert", core::Alert{"少了图"});
  EXPECT_EQ(alertText(), "少了图");
  int starts = 0;
  screen.startButton()->triggered.listen([&] { ++starts; });
  core::send(core::SHOW_BUSY);
  core::send(core::SHOW_RECONNECT, "断了");
  EXPECT_TRUE(alertText() == "断了" && shows("start"));
  // Empties the record, so that the next reading holds only what the tap on the alert sends.
  sent();
  tapOn("alert", "btn_shiyong");
  EXPECT_EQ(sent(), "exit_application ");
  tap(*screen.startButton());
  EXPECT_EQ(starts, 1) << "no busy cover has stayed over it";

  // While the screen is off the stage, a lost connection is not its business: put back, it must
  // show no alert left over from that time.
  screen.removeFromParent();
  core::send(core::SHOW_RECONNECT, "在游戏里");
  stage.put(screen);
  EXPECT_FALSE(shows("alert") || shows("start"));
  screen.showwin("login");
  EXPECT_EQ(alertText(), "网络异常") << "this edition has no accounts of its own";
}

TEST_F(LoginFrameTest, TheAnnouncementHoldsOnlyAVersionThatMustAndCanBeReplaced) {
  // A link is opened only if the status is 2, the version differs from the running 1.0.1 and an
  // entry of gamels names this package. 0.9 is lower and still counts, so a difference is enough.
  // In the first row both a and c fit and the later one wins, while d has no package and is passed
  // over.
  const struct {
    const char *notice, *opens;
  } CASES[] = {
      {R"("status":2,"version":"0.9","gamels":["a|com.morvane.game","b|other","c|com.morvane.game","d"])",
       "c c "},
      {R"("status":2,"version":"0.9")", ""},  // each answer brings its own list, or none
      {R"("status":2,"version":"1.0.1","gamels":["a|com.morvane.game"])", ""},
      {R"("status":3,"version":"2","gamels":["a|com.morvane.game"])", ""},
      {R"("status":2,"version":"2","gamels":["b|other"])", ""},
  };
  for (const auto& [notice, opens] : CASES) {
    screen.showwin("none");
    shared.noticeinfo = opened = "";
    screen.showGonggao();
    EXPECT_EQ(answered(std::string(R"({"content":"<b>告</b>",)") + notice + "}"), "");
    EXPECT_EQ(text("qvgonggaowin", "text"), "告");
    tapOn("qvgonggaowin", "ok_btn");
    // Only a row that demands a replacement gets here, since the others have gone on to the server
    // list. The second confirmation opens the link again, which is why the first row expects "c c
    // " and not "c ".
    if (!shows("server")) {
      screen.showGonggao();
      tapOn("qvgonggaowin", "ok_btn");  // now the answer is known already
    }
    EXPECT_EQ(opened, opens);
    EXPECT_EQ(shows("server"), opened.empty());
    // With a link to follow, the announcement stays up after the tap, so the player cannot get
    // past it to the servers.
    EXPECT_EQ(shows("qvgonggaowin"), !opened.empty());
  }
}

TEST_F(LoginFrameTest, AnEmptyAnnouncementIsPassedOverAndAReviewSeesOneServer) {
  core::send(core::CHANNEL_LOGIN, "token");
  // Content that is present but empty skips the window. The answer further down has no content at
  // all, and there a standard greeting is shown instead.
  answered(R"({"content":""})");
  EXPECT_TRUE(shows("server") && !shows("qvgonggaowin"));
  answered(R"({"serverlist":[]})");

  screen.showGonggao();
  // Entries are package, version and server id. The second fits this package and 1.0.1, so server
  // 7 is the one to show; the comma at the end leaves an empty entry that must do no harm.
  answered(R"({"examine_zhiyu_new":"other|1.0.1|5,com.morvane.game|1.0.1|7,"})");
  EXPECT_EQ(text("qvgonggaowin", "text"), "祝各位游戏愉快！");
  tapOn("qvgonggaowin", "ok_btn");
  // Server 5 is recommended and still not chosen. Server 7 appears as S1 although its serverindex
  // is 9.
  answered(R"({"serverlist":[{"id":"5","recommend":"1"},{"id":"7","name":"审","serverindex":9}]})");
  EXPECT_EQ(text("server", "server_index_text") + text("server", "server_name_text"), "S1审");
}

TEST_F(LoginFrameTest, TheBackKeyPassesOverOnlyAnAnnouncementThatIsUp) {
  // With the notice already there, showGonggao() needs no answer.
  shared.noticeinfo = "告";
  screen.showGonggao();
  core::send(core::EXIT_GAME);
  EXPECT_EQ(alertText(), Language::getstr("title_tuichu"));
  // Declining to quit does not return to the announcement but goes on to the server list.
  tapOn("alert", "btn_quxiao");
  EXPECT_TRUE(shows("server") && !shows("qvgonggaowin") && !shows("start"));

  screen.showGonggao();
  tapOn("qvgonggaowin", "ok_btn");
  screen.showwin("none");
  // The same key once more, now with the announcement closed: this time it must not bring up the
  // server list.
  core::send(core::EXIT_GAME);
  EXPECT_FALSE(shows("server"));
}

TEST_F(LoginFrameTest, TheLoadingBarIsFullWhenTheLastItemStarts) {
  // Between the ends the length is 930 * (current + 1) / (total + 1): 1 of 40 gives 930 * 2 / 41,
  // about 45.4, and 1 of 3 gives 465. Item 0 of 40 is an exception with an empty bar, and so is 39
  // of 40, which is full instead of about 907. A count beyond the total stays at 930.
  const struct {
    bool again;
    std::size_t current, total;
    double length;
  } CASES[] = {{false, 0, 40, 0},    {false, 1, 40, 930 * 2 / 41.0},
               {false, 39, 40, 930}, {false, 50, 40, 930},
               {true, 1, 3, 465},    {true, 1, 1, 930}};
  screen.showProgress();
  for (const auto& [again, current, total, length] : CASES) {
    shared.game_is_reload = again;
    screen.progressValue(current, total);
    EXPECT_NEAR(named(screen, "progress").extent().width, length, 0.01) << current << "/" << total;
  }
  screen.add<OlderStart>().countDots();
  pass(1s);
  EXPECT_EQ(named<display::Text>(screen, "loading_text").text(), "资源加载中..........");
}

TEST_F(LoginFrameTest, TheTestModeLogsItsUserInUnsigned) {
  // With this value set, the login goes out with testUser as the userid and a plain 1 for both
  // time and sign.
  game.ceshi = "lijxtnbeb";
  OlderStart& older = screen.add<OlderStart>();
  older.testUser = "tester";
  older.logingame();
  EXPECT_EQ(answered("null"),
            "ac=user&md=login&sns=kemrios&ios=2&client=apk&userid=tester&serverid=1&time=1&sign=1");
  EXPECT_EQ(alertText(), "网络异常");
}

TEST_F(LoginFrameTest, TheOlderCheckLeadsToMaintenanceOrAnUpdate) {
  screen.add<OlderStart>().getData();
  const std::string maintenance = R"({"status":1,"start":0,"end":125,"content":"修"})";
  answered(maintenance);
  // Opening the update window asks again by itself, as showwin("update") does further down, so the
  // same reply is needed a second time.
  answered(maintenance);
  // The time left is end minus start, 125 seconds, or 2 minutes and 5 seconds; two seconds later
  // it has to read 3.
  EXPECT_EQ(text("update", "time_text"), "00:02:05");
  pass(2s);
  EXPECT_EQ(text("update", "time_text"), "00:02:03");

  screen.showwin("update");
  // Of the two addresses the android one must be opened. Status 3 leaves the update optional: the
  // skip button leads on to the servers.
  answered(R"({"status":3,"android_url":"store","ios_url":"other"})");
  tapOn("update", "jianyigengxin_btn");
  EXPECT_EQ(opened, "store ");
  tapOn("update", "tiaoguo_btn");
  EXPECT_TRUE(shows("server") && !shows("update"));
}

TEST_F(LoginFrameTest, TheOlderPromptAsksOnlyForAnotherVersion) {
  OlderStart& older = screen.add<OlderStart>();
  // 1.0.1 is the running version, so there is nothing to ask.
  EXPECT_FALSE(older.checkStatus("1.0.1", "12M"));
  Account{"liubei", "secret"}.remember(true);
  older.autoLogin();
  EXPECT_EQ(answered(R"({"ret":0,"version":"1.0.5","size":"12M","isupdate":1})"),
            "ac=user&md=checklogin&sns=zz&serverid=0&email=liubei&pwd=secret");
  EXPECT_NE(alertText().find("12M"), std::string::npos);
  // An alert without btn_quxiao has no second action, so with isupdate at 1 the player is offered
  // no refusal.
  EXPECT_FALSE(shownAs(screen, "btn_quxiao"));
  // The last part of "1.0.5" is kept as a number.
  EXPECT_EQ(keys.VERSIONNUMBER, 5);
}

}  // namespace
}  // namespace login
