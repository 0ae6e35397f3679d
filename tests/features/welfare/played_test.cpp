/*
 * Plays the sign-ins, the free spin and draw, the level gifts and the offline report against the
 * server, with the order "later 86400" moving time on by a day. One round of daily things is
 * shared by the first day and the next, and most stories end by comparing the client with the
 * server.
 */
#include "core/entry_events.h"
#include "features/welfare/commands.h"
#include "support/dead_ends.h"
#include "ui/window.h"

namespace {

using namespace std::chrono_literals;

struct WelfarePlayedTest : PlayedFixture {
  // Needs the calendar to be open. Children of the panel that are not windows, such as its
  // picture, fail the cast and are passed over; each visible stamp adds one.
  int stampedDays() const {
    int stamped = 0;
    for (auto* child : part<display::Container>("qiandaowin", "rootWin").children())
      if (auto* tile = dynamic_cast<ui::Window*>(child)) stamped += tile->ui("stamp")->visible();
    return stamped;
  }

  // Both sign-ins, the free spin and the free draw. None of them costs gold.
  void takeTheDailyThings(int day) {
    // Taken before the round, so that the gain can be checked at its end.
    const double gold = info().money;
    tap("mainwin", "btn_qiandao");
    tap("qiandaowin", "qiandao_btn");
    // The alert comes only on a day that asks for a higher VIP level than the player has; going on
    // signs him in all the same.
    if (shows("alert")) tapText("alert", "继续签到");
    EXPECT_EQ(stampedDays(), day);
    goHome();

    tap("bar", "btzhaocaimao");
    tap("qvhuodongkaifuwin", "chakan_btn");
    // The buttons count from 0 and the days from 1, so day 1 taps button 0.
    tap("qvhdqiandaowin", "qiandao_btn", day - 1);
    EXPECT_EQ(text("qvhdqiandaowin", "qiandao_btn", day - 1), "已签到");
    goHome();

    tap("mainwin", "activity_1005");
    EXPECT_EQ(text("qvzhuanpanwin", "text_btn1"), "免费转一次");
    tap("qvzhuanpanwin", "btn_starone");
    pass(3s);
    goHome();

    tap("mainwin", "activity_1002");
    EXPECT_EQ(text("qvnanhuawin", "danchou_static_text"), "免费抽一次");
    tap("qvnanhuawin", "chou_btn1");
    goHome();

    // A lower bound is enough: the round costs no gold and brings at least 200.
    EXPECT_GE(info().money, gold + 200);
    // The two sign-in flags turn to 1 when used, while those of the spin and the draw fall to 0.
    EXPECT_EQ(std::tuple(info().daysign, info().osaSign, info().ishyzp, info().isslc),
              std::tuple(1, 1, 0, 0));
    expectToAgreeWithTheServer();
  }
};

TEST_F(WelfarePlayedTest, ANewRoleTakesAllThatIsFreeAndHasItAgainTheNextDay) {
  enter({.player = "newcomer"});
  takeTheDailyThings(1);
  tap("mainwin", "btn_qiandao");
  EXPECT_FALSE(part<ui::BrelNewButton>("qiandaowin", "qiandao_btn").enabledEx());
  goHome();

  tap("bar", "btFight");
  // The first level gift is claimed at level 5, so the new role has to fight his way there first.
  until([] { return info().level >= 5; }, 30min);
  goHome();
  tap("mainwin", "btn_chengzhang");
  tap("qvchengzhangwin", "lingqu_btn");
  EXPECT_EQ(text("qvchengzhangwin", "lingqu_text"), "已领取");
  EXPECT_EQ(info().getgiftlevel, "5");

  core::send(core::GAME_OTHER_START);  // back to the login
  pass(1s);
  // The day passes as part of the arrival, so the role logs in on the new day.
  enter({.player = "newcomer", .orders = {"later 86400"}});
  takeTheDailyThings(2);
}

TEST_F(WelfarePlayedTest, WhoPlaysThroughTheNightSignsInAfterHisFirstFight) {
  enter({.orders = {R"(veteran {"daysign": 1})"}});
  order("later 86400");
  // The day has changed while he was playing, without a new login. The fight is what brings the
  // client a daysign of 0 again.
  tap("bar", "btFight");
  until([] { return info().daysign == 0; });
  goHome();
  tap("mainwin", "btn_qiandao");
  EXPECT_TRUE(part<ui::BrelNewButton>("qiandaowin", "qiandao_btn").enabledEx());
}

TEST_F(WelfarePlayedTest, TheCalendarThatWasLeftOpenOvernightFollowsTheNewDay) {
  // The idle fight goes on behind the open calendar, so the new day can arrive without a tap.
  enter({.orders = {R"(veteran {"daysign": 1})"}, .idleFight = true});
  tap("mainwin", "btn_qiandao");
  const auto& button = part<ui::BrelNewButton>("qiandaowin", "qiandao_btn");
  EXPECT_FALSE(button.enabledEx());
  order("later 86400");
  until([] { return info().daysign == 0; }, 10min);
  // The window has not been opened again: this tap works only if the calendar took the new day by
  // itself.
  tap("qiandaowin", "qiandao_btn");
  if (shows("alert")) tapText("alert", "继续签到");
  EXPECT_EQ(info().daysign, 1);
}

TEST_F(WelfarePlayedTest, EveryLevelGiftArrivesOnceAlsoThoseWithGearAndADragonSoul) {
  enter({.orders = {R"(veteran {"level": 100, "getgiftlevel": ""})"}});
  tap("mainwin", "btn_chengzhang");
  for (int gift = 0; gift < 20; ++gift) {
    // Scrolls on only when no claim button is in view.
    if (!shows("qvchengzhangwin", "lingqu_btn")) scroll("qvchengzhangwin", 400);
    tap("qvchengzhangwin", "lingqu_btn");
  }
  EXPECT_EQ(core::split(info().getgiftlevel, ',').size(), 20u);
  // Compares the whole text, so the order of the claimed levels has to match as well as their
  // number.
  EXPECT_EQ(info().getgiftlevel, serverRecord().text("getgiftlevel"));
  expectToAgreeWithTheServer();
}

TEST_F(WelfarePlayedTest, AfterTheThirtiethDayTheCalendarBeginsAnewWithoutAWarning) {
  enter({.orders = {R"(veteran {"signcount": 30})"}});
  // Asks for the data directly; the calendar opens with the reply, which settle() waits for.
  welfare::getQiandaoData();
  settle();
  EXPECT_EQ(stampedDays(), 30);
  // Tiles count from 0. The first day's tile opens no info window, the fifth day's does.
  tap("qiandaowin", "day", 0);
  EXPECT_FALSE(shows("qvwujiangskillinfowin"));
  tap("qiandaowin", "day", 4);
  EXPECT_NE(text("qvwujiangskillinfowin").find("初阶点化符*10"), std::string::npos);
  close("qvwujiangskillinfowin");

  tap("qiandaowin", "qiandao_btn");
  // No alert is answered here. If one appeared, the sign-in would wait and the count would stay at
  // 30 and not restart at 1.
  EXPECT_EQ(stampedDays(), 1);
  expectToAgreeWithTheServer();
}

TEST_F(WelfarePlayedTest, TheOfflineReportBringsTheButtonOfTheDailyGift) {
  enter({.idleFight = true});
  tap("mainwin", "btn_daygift");
  EXPECT_EQ(text("qvdaywin", "name_text", 1) + text("qvdaywin", "num_text", 1), "银币100000");
}

TEST_F(WelfarePlayedTest, ALargePictureIsGivenBackWhenItsWindowCloses) {
  enter();
  // Naming std::pair once gives the list its element type, and the second pair of braces converts
  // to it.
  for (const auto& [window, panel] :
       {std::pair("qiandaowin", "rootWin"), {"qvdaywin", "item_list_bg"}}) {
    open(window);
    const auto* picture = part<display::Container>(window, panel).children()[1];
    // A weak pointer watches the sheet without keeping it alive; a shared one would make the last
    // check fail.
    const std::weak_ptr sheet = dynamic_cast<const display::Image&>(*picture).texture().sheet;
    // Makes sure that the child at index 1 is the large picture, before its release is taken as
    // proof.
    ASSERT_GT(picture->height(), 1400);
    close(window);
    pass(1s);
    EXPECT_TRUE(sheet.expired()) << window;
  }
}

// Commands sent by merely opening a window have no reach; the others open it there, so that send
// is the tap alone. The level gift empties getgiftlevel on arrival so that there is one left to
// claim.
const DeadEnd WELFARE_COMMANDS[] = {
    {.command = "s_sign",
     .window = "qiandaowin",
     .reach = [](Play& play) { play.open("qiandaowin"); },
     .send = [](Play& play) { play.tap("qiandaowin", "qiandao_btn"); },
     .once = true},
    {.command = "wekt_osa_osing",
     .window = "qvhdqiandaowin",
     .send = [](Play& play) { play.open("qvhdqiandaowin"); }},
    {.command = "wekt_osa_sign",
     .window = "qvhdqiandaowin",
     .reach = [](Play& play) { play.open("qvhdqiandaowin"); },
     .send = [](Play& play) { play.tap("qvhdqiandaowin", "qiandao_btn", 2); },
     .once = true},
    {.command = "getlevelgiftlist",
     .window = "qvchengzhangwin",
     .send = [](Play& play) { play.tap("mainwin", "btn_chengzhang"); }},
    {.command = "getlevelgift",
     .window = "qvchengzhangwin",
     .arrival = {.orders = {R"(veteran {"getgiftlevel": ""})"}},
     .reach = [](Play& play) { play.open("qvchengzhangwin"); },
     .send = [](Play& play) { play.tap("qvchengzhangwin", "lingqu_btn"); }},
    {.command = "s_hd_daypay",
     .window = "qvdaywin",
     .send = [](Play& play) { play.open("qvdaywin"); }},
};
NO_DEAD_END(welfare, WELFARE_COMMANDS);

}  // namespace
