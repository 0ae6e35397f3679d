/*
 * Checks the home page: the places of its buttons, where they lead at which level, its marks, the
 * training countdown, the activity columns and the figure with its wings. Most tests set the
 * player's state, call comeHome and then change it through events, because the page reads a
 * changed value when an event tells it to. Loaded pictures appear after filesCome, and time moves
 * only through pass, in steps where the countdown or the motion matters.
 */
#include "features/home/general_slot.h"
#include "model/wings.h"
#include "support/home_fixture.h"
#include "ui/blocks/face_button.h"

namespace {

using namespace std::chrono_literals;

struct HomeTest : HomeFixture {
  display::Point middleOf(std::string_view name) {
    const display::Rect place = placeOf(named(stage, name));
    return {place.x + place.width / 2, place.y + place.height / 2};
  }
  // The tolerance lies just above 0.05, the most that rounding to one decimal can take away, so
  // expected places can be written with one decimal.
  testing::AssertionResult standsAt(std::string_view name, double x, double y) {
    const display::Point is = middleOf(name);
    if (std::abs(is.x - x) < 0.06 && std::abs(is.y - y) < 0.06) return testing::AssertionSuccess();
    return testing::AssertionFailure() << name << " stands at " << is.x << ", " << is.y;
  }
  // Runs the given steps while Task is the current page, then returns. An opening still under way
  // is finished first, or the home page might not be covered yet.
  void away(const std::function<void()>& meanwhile) {
    core::openPage("Task");
    if (pages().isOpenIng()) pages().page("Task")->show();
    meanwhile();
    core::openPage("mainwin");
  }
};

TEST_F(HomeTest, TheButtonsFollowThePictureAndKeepClearOfThoseAbove) {
  comeHome();
  EXPECT_TRUE(standsAt("btn_1", 70.2, 624.5));
  EXPECT_TRUE(standsAt("btn_11", 210.6, 1348.0));
  // The lower screen draws the columns together: the first stands at 52.8 and the second at three
  // times that, 158.4, just as 70.2 and 210.6 relate on the higher one.
  setScreen(1080, 1728);
  comeHome();
  EXPECT_TRUE(standsAt("btn_1", 52.8, 552.2));
  EXPECT_TRUE(standsAt("btn_6", 52.8, 1244.3));
  EXPECT_TRUE(standsAt("btn_7", 158.4, 621.2));
  EXPECT_LT(placeOf(named(stage, "hero")).bottom(), placeOf(named(stage, "btFriend")).y);

  setScreen(1080, 1482);
  comeHome();
  // Half a button's width at a scale of 0.8, which is 48.8. The first column's middle can't come
  // closer to the edge, and the second stands at 146.4.
  constexpr double HALF_MEDAL = 61 * 0.8;
  EXPECT_NEAR(middleOf("btn_1").x, HALF_MEDAL, 0.1) << "it touches the screen's edge";
  EXPECT_NEAR(middleOf("btn_7").x, 3 * HALF_MEDAL, 0.1);
}

TEST_F(HomeTest, EachButtonLeadsToItsFeatureOrSaysWhyNot) {
  comeHome();
  // A null member means that the answer is the same for both players. Level 9 without a guild
  // fails each condition in the table, level 11 with guild 4 meets them all.
  const struct {
    const char *button, *newcomer, *member;
  } CASES[] = {
      {"btn_1", "s_jysc_open ", nullptr},
      {"btn_2", "jingjiWin ", nullptr},
      {"btn_3", "8 十一级后可组队同行|", "zuduifubenwin "},
      {"btn_4", "qvtymainwin ", nullptr},
      {"btn_5", "qvzzmainwin ", nullptr},
      {"btn_6", "8 请先加入军团！|", "qvmingmenwin "},
      {"btn_7", "qvronglianwin ", nullptr},
      {"btn_8", "qvkuangwin ", nullptr},
      {"btn_9", "8 请先加入军团！|", "qvjuntuanwin "},
      {"btn_10", "qvjiangshanruhuawin ", nullptr},
      {"btn_11", "qvchibangwin ", nullptr},
      {"btn_xiulian", "8 10级开放|", "xiulianserverwin "},
      {"btn_chengzhang", "qvchengzhangwin ", nullptr},
      {"btn_qiandao", "qiandaowin ", nullptr},
      {"btn_huodong", "qvshouchongwin ", nullptr},
      {"status_bar", "gerenxinxi ", nullptr},
  };
  for (const auto& [button, newcomer, member] : CASES) {
    info.level = 9;
    info.clanid = 0;
    EXPECT_EQ(tapping(button), newcomer);
    info.level = 11;
    info.clanid = 4;
    EXPECT_EQ(tapping(button), member ? member : newcomer);
  }
}

// Both commands sent at the entry are refused. The one for s_war_guaji is repeated at once,
// s_hd_info only within the next ten seconds, and after a second refusal neither is sent again.
TEST_F(HomeTest, WhatIsRefusedAtTheEntryIsAskedForOnceMore) {
  comeHome();
  EXPECT_EQ(commands(), "s_hd_info s_war_guaji&t=1 ");
  answer(R"({"ret":1})");
  answer(R"({"ret":1})");
  EXPECT_EQ(commands(), "s_war_guaji&t=1 ") << "before a fight can end the absence";
  answer(R"({"ret":1})");
  pass(10s, 100ms);
  EXPECT_EQ(commands(), "s_hd_info ");
  answer(R"({"ret":1})");
  pass(10s, 100ms);
  EXPECT_EQ(commands(), "");
}

TEST_F(HomeTest, UnderAnotherPageItStandsStillButStaysCurrent) {
  comeHome();
  forgetCommands();
  EXPECT_TRUE(toolkit.motion.moving());
  away([&] {
    info.coin = 123456789012;
    info.daysign = 0;
    info.level = 45;
    shared.isgwarr = 1;
    for (const auto& event : {core::HEADCOUNT_CHANGED, core::CHANGE_ISGWARR, core::LEVEL_UP,
                              core::UPDATE_VIDEO_PLAY_TIP})
      core::send(event);
    // Takes the change noted so far, so that the check below sees only what happens under the
    // other page.
    stage.takeChange();
    pass(2s, 100ms);
    EXPECT_FALSE(toolkit.motion.moving() || stage.takeChange());
  });
  EXPECT_EQ(text("text_icon"), "123456789012");
  // Everything that was sent while the page was covered shows on return: daysign 0, isgwarr 1, a
  // level gift at 45 and the video tip.
  EXPECT_EQ(marksOn("btn_qiandao") + marksOn("btn_9") + marksOn("btn_chengzhang") +
                marksOn("btn_xiulian"),
            "..领.");
  EXPECT_EQ(commands(), "s_task_list ");
  EXPECT_EQ(sdk.trace.front().key, "levelup");

  // The first two marks go when their values change and an event follows; the other two go with a
  // tap.
  info.daysign = 1;
  shared.isgwarr = 0;
  core::send(core::HEADCOUNT_CHANGED);
  core::send(core::CHANGE_ISGWARR);
  tapping("btn_chengzhang");
  tapping("btn_xiulian");
  EXPECT_EQ(marksOn("btn_qiandao") + marksOn("btn_9") + marksOn("btn_chengzhang") +
                marksOn("btn_xiulian"),
            "");

  // With zhenying at 0 the event changes nothing, so the old sum stays although coin is now 1.
  info.zhenying = 0;
  info.coin = 1;
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_EQ(text("text_icon"), "123456789012");
}

// What counts is how many gifts were taken, not which numbers the list holds. Level 14 gives 14 /
// 5 = 2 gifts, both taken with "5,10"; level 15 gives a third. Level 75 would give 15, but the
// limit is 14, so fourteen entries leave nothing waiting.
TEST_F(HomeTest, ALevelGiftWaitsEveryFiveLevelsUpToTheFourteenth) {
  const std::string fourteen = "1,2,3,4,5,6,7,8,9,10,11,12,13,14";
  const std::tuple<int, std::string, bool> CASES[] = {{4, "", false},      {5, "", true},
                                                      {14, "5,10", false}, {15, "5,10", true},
                                                      {75, "5,10", true},  {75, fourteen, false}};
  for (const auto& [level, taken, waits] : CASES) {
    info.level = level;
    info.getgiftlevel = taken;
    comeHome();
    EXPECT_EQ(marksOn("btn_chengzhang"), waits ? "领" : "") << level << " " << taken;
  }
}

TEST_F(HomeTest, TheDailyGiftShowsWhileSomeAreLeft) {
  info.level = 11;
  info.vip = 3;
  info.daypaynum = 1;
  comeHome();
  // Neither this event without _hd_data nor the plain one with it brings the button out at level
  // 11.
  core::send(core::SHOW_DAY_GIFT_ICON_12_LEVEL);
  info._hd_data.emplace();
  core::send(core::SHOW_DAY_GIFT_ICON);
  EXPECT_FALSE(shownAs(stage, "btn_daygift"));
  core::send(core::SHOW_DAY_GIFT_ICON_12_LEVEL);
  // Hiding is ignored while gifts are left: with vip at 3, one used leaves 2. With three used the
  // same event hides the button and its text.
  core::send(core::HIDE_DAY_GIFT_ICON);
  EXPECT_EQ(text("dayfNum_text") + tapping("btn_daygift"), "剩余2次qvdaywin ");
  info.daypaynum = 3;
  core::send(core::HIDE_DAY_GIFT_ICON);
  EXPECT_FALSE(shownAs(stage, "btn_daygift") || shownAs(stage, "dayfNum_text"));
}

TEST_F(HomeTest, TheTrainingCountsDownFromTheLastReply) {
  // Type 1 lasts 7200 seconds and 7000 have passed, so 200 are left. Three more pass under the
  // other page, and the stop keeps the rest at 197, or 00:03:17.
  keys.ServerTime = 8000;
  info.xltime = 1000;
  info.xltimetype = 1;
  comeHome();
  away([&] { pass(3s, 100ms); });
  core::send(core::STOP_WAR_PROCESS);
  pass(3s, 100ms);
  EXPECT_EQ(text("xulian_time_text"), "00:03:17");
  // The absence of 195 seconds is taken off the 197, which leaves 2, and a second later 1. Zero is
  // still shown for a second before the text goes.
  session.timeAdd = 195;
  core::send(core::RESET_WAR_PROCESS);
  pass(1s, 100ms);
  EXPECT_EQ(text("xulian_time_text"), "00:00:01");
  pass(1s, 100ms);
  EXPECT_EQ(text("xulian_time_text"), "00:00:00");
  pass(1s, 100ms);
  EXPECT_FALSE(shownAs(stage, "xulian_time_text"));

  const auto begins = [](int start) {
    core::send(core::XIULAN_SET_END, core::Fields(platform::Json{{"xltime", start}, {"tt", 3}}));
  };
  // Type 3 lasts 28800 seconds, so this one has a single second left. The next begins right after
  // it, and the end of the first must not hide the new countdown.
  begins(8000 - 28800 + 1);
  pass(1s, 100ms);
  begins(8000);
  pass(2s, 100ms);
  EXPECT_EQ(text("xulian_time_text"), "07:59:58") << "the last one's end doesn't hide it";
  core::send(core::STOP_WAR_PROCESS);
  // The absence is longer than the 28798 seconds left, so the text is gone at once, without
  // another tick.
  session.timeAdd = 28800;
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_FALSE(shownAs(stage, "xulian_time_text")) << "it ended while he was away";
}

TEST_F(HomeTest, ATrainingEndsInTimeAlsoIfHeWasAwayDuringTheEntry) {
  keys.ServerTime = 8000;  // that of the game data, which waited while the phone slept
  info.xltime = 1000;
  info.xltimetype = 1;
  comeHome();
  keys.ServerTime = 8100;
  // A reply makes the page work out the rest again from the newer ServerTime, without any training
  // event.
  session.replied();
  EXPECT_EQ(text("xulian_time_text"), "00:01:41");
  // By now 8000 seconds have passed since the start, more than the 7200 that this type lasts.
  keys.ServerTime = 9000;
  session.replied();
  pass(2s, 100ms);
  EXPECT_FALSE(shownAs(stage, "xulian_time_text"));
}

TEST_F(HomeTest, AVipLevelWithoutABadgeOfItsOwnHasTheLastOne) {
  const auto badgeOf = [this](std::int32_t vip) {
    info.vip = vip;
    comeHome();
    return named<display::Image>(stage, "img_vip").texture();
  };
  const display::Texture last = badgeOf(20), beyond = badgeOf(25);
  EXPECT_TRUE(shownAs(stage, "img_vip"));
  EXPECT_EQ(beyond.sheet, last.sheet);

  // Starts from the badge of level 3, so that the check fails if showVipBadge leaves the picture
  // as it was.
  display::Image besideAFace(badgeOf(3));
  ui::showVipBadge(besideAFace, 25);
  EXPECT_TRUE(besideAFace.visible());
  EXPECT_EQ(besideAFace.texture().sheet, last.sheet);
}

TEST_F(HomeTest, TheFirstListOfActivitiesFillsTheColumns) {
  comeHome();
  const auto comes = [&](std::initializer_list<int> ids) {
    info.hd_info_list.clear();
    for (const int id : ids) info.hd_info_list.push_back(std::make_shared<model::QVHdlistData>(id));
    core::send(actions::UI_HD_INFO_MAIN, {});
  };
  // An empty list doesn't count as the first one; the columns are still filled by the next.
  comes({});
  comes({1001, 1002, 1004, 1005, 1008, 1009, 1010, 1011, 1013, 1016, 1017, 1018, 1019, 1020, 1021,
         1022, 1023});
  // The places are given as the corner plus 60, half the size of a button. Columns stand 140
  // apart, from 942 leftwards to 662.
  EXPECT_TRUE(standsAt("activity_1002", 942 + 60, 468 + 60));
  EXPECT_TRUE(standsAt("activity_1013", 802 + 60, 468 + 60));
  EXPECT_TRUE(standsAt("activity_1023", 662 + 60, 598 + 60));
  EXPECT_EQ(tapping("activity_1019") + tapping("activity_1017"),
            "rankingpaywin\"0\" qvhdzhekouwin4 ");

  info.bOsa = 1;
  setScreen(1080, 1620);
  comeHome();
  EXPECT_EQ(tapping("activity_1010") + tapping("activity_1011"), "qvhdzhekouwin1 qvhdzhekouwin2 ")
      << "not under the bar";

  // Empties the list before coming home, so that 1001 is the first to fill the new page. The later
  // list with 1002 then changes nothing.
  info.hd_info_list.clear();
  comeHome();
  comes({1001});
  comes({1002});
  EXPECT_FALSE(shownAs(stage, "activity_1002"));
}

TEST_F(HomeTest, OnlyTheNewestFigureAndTheWornWingsShow) {
  model::WingsLib::getInstance().getWData(2)->php_id = info.zbWings_cur_on = 501;
  comeHome();
  // The second face is chosen before any file has come, so the first one's picture must not win
  // when both arrive.
  for (const char* face : {"3", "6"}) {
    info.headUrl = face;
    core::send(core::HEADCOUNT_CHANGED);
  }
  filesCome();
  EXPECT_TRUE(standsAt("hero", 470, 1072.5));
  core::send(core::CHIBANG_OFF_UPDATE, 501);
  EXPECT_FALSE(shownAs(stage, "wings"));
  core::send(core::CHIBANG_WEAR_UPDATE, 501);
  filesCome();
  EXPECT_TRUE(standsAt("wings", 470, 842.5));

  // This is a path and not a plain face number, so neither figure nor face may appear, although it
  // would lead to another picture.
  info.headUrl = "1.png/../jiaose_2";
  core::send(core::HEADCOUNT_CHANGED);
  filesCome();
  EXPECT_FALSE(shownAs(stage, "hero") || shownAs(stage, "img_face"));
}

TEST_F(HomeTest, ASlotIsLockedOrShowsTheLastGeneralDeployed) {
  auto& slot = stage.add<home::QVMainwujiangSprit>();
  info.level = 19;
  slot.setData(1);
  tap(named(slot, "lock"));
  info.level = 20;
  // The slot is given its number again because it looks at the level in setData.
  slot.setData(1);
  tap(named(slot, "plate"));
  EXPECT_EQ(toasts(), "8 二十级后可任命副将|2 帐下尚无部将，先去招贤纳士吧|");

  // Three of the four carry status 1, but the slot has room for a single name. The third has no
  // status and so isn't deployed.
  me.setQVWujiangLis(
      core::Fields(platform::Json::parse(R"({"all":[{"id":1,"itemid":11011,"status":1},
      {"id":2,"itemid":11022,"status":1},{"id":3,"itemid":11031},{"id":4,"itemid":22011,"status":1}]})"))
          .list("all"));
  slot.setData(1);
  EXPECT_EQ(text("name"), "曹洪");
  sent();
  tap(named(slot, "portrait"));
  EXPECT_EQ(sent(), "open_mainwindow ");
  // Level 20 opens the first slot only; the second stays locked.
  slot.setData(2);
  EXPECT_TRUE(shownAs(slot, "lock"));
}

}  // namespace
