/*
 * Checks the bar at the bottom of the screen: where its buttons stand and lead, which marks they
 * carry, and how the frame, the guide and the level-up windows behave. Tests set the player's
 * state, come home and then tap or send events; the results are read as text from the logs of
 * events, commands and toasts. State that is read on coming home must be set before comeHome.
 */
#include "model/guide_flags.h"
#include "model/tasks.h"
#include "support/home_fixture.h"

namespace {

using namespace std::chrono_literals;

struct BarTest : HomeFixture {
  // The frame reaches 2 pixels beyond the button on the left and at the top. With btMain at 10,
  // 1769 it stands at 8, 1767 and measures 142 by 142.
  bool framed(std::string_view button) {
    const display::Rect place = placeOf(named(stage, button));
    return shownAs(stage, "btn_bg") &&
           near(placeOf(named(stage, "btn_bg")), {place.x - 2, place.y - 2, 142, 142});
  }
  // A line is a number, a bar and the text; the number decides whether btMaseg gets a mark.
  void push(const std::string& line) {
    core::send(core::OSTREL_MESSAGE, core::Fields(platform::Json{{"msg", line}}));
  }
};

TEST_F(BarTest, EachButtonAsksForItsOwn) {
  info.bOsa = 1;
  comeHome();
  const std::tuple<const char*, double, double, const char*> CASES[] = {
      {"btMain", 10, 1769, "mainwin "},
      {"btFight", 194, 1769, "qvwarwindow{\"infotypa\":1} "},
      {"btWujiang", 378, 1769, "qvzhuangbeiwin "},
      {"btPackn", 562, 1769, "pack "},
      {"btBingfa", 746, 1769, "qvbingfawin "},
      {"btTask", 930, 1769, "Task "},
      {"btMaseg", 10, 1617, "qvwarwindow{\"infotypa\":2} "},
      {"btFriend", 195, 1617, "friendQV "},
      {"btZudui", 380, 1617, "zd_login "},
      {"btClan", 565, 1617, "Groupno "},
      {"btPaihang", 750, 1617, "paihangwin\"0\" "},
      {"btYoujia", 935, 1617, "getGiftList "},
      {"btzhaocaimao", 935, 1477, "qvhuodongkaifuwin "},
  };
  for (const auto& [button, x, y, asked] : CASES) {
    const display::Rect place = placeOf(named(stage, button));
    EXPECT_EQ(std::pair(place.x, place.y), std::pair(x, y)) << button;
    EXPECT_EQ(tapping(button), asked);
    // Each tap of the table but btMaseg's sends this event. The comparison goes through
    // std::string, as two char pointers would compare addresses.
    EXPECT_EQ(sent().find("Hide_FriendFrame_Speed") == std::string::npos,
              button == std::string("btMaseg"));
  }
  // Membership turns Groupno into Group, while level 10 is still one short for btZudui.
  info.clanid = 3;
  info.level = 10;
  core::send(core::ZUDUI_NEW_TIP);
  EXPECT_EQ(tapping("btClan") + tapping("btZudui"), "Group 8 十一级后可组队同行|");
  // The refused tap leaves the mark in place.
  EXPECT_EQ(marksOn("btZudui"), "新");
}

TEST_F(BarTest, RepliesOpenWhatWasAskedFor) {
  comeHome();
  // Drops what coming home has sent, so that the answers belong to the taps below.
  forgetCommands();
  tap(named(stage, "btYoujia"));
  answer(R"({"gifts":[]})");
  EXPECT_TRUE(dialog("youxiang"));
  dialogs().closeWhere([](const auto&) { return true; });
  core::send(core::HIDE_BUSY);
  tap(named(stage, "btZudui"));
  answer(R"({"ret":0,"list":[{},{}]})");
  // The two empty objects in the list are counted, even without any fields.
  EXPECT_EQ(std::pair(info.zuduicount, pages().winLis().back()),
            std::pair(2, std::string("qvzudui")));
}

// The command goes out after ok_btn at both levels, but the ranking opens from level 30 on, and
// does so before the reply. The flag order_zdl turns 1 with the reply; the loop sets it back to 0
// so that the question comes again.
TEST_F(BarTest, OneChannelAsksBeforeThePowerIsPublished) {
  shared.Loginplatform = "anysdk";
  comeHome();
  forgetCommands();
  for (const int level : {29, 30}) {
    info.level = level;
    info.order_zdl = 0;
    tap(named(stage, "btPaihang"));
    tap(named(stage, "ok_btn"));
    EXPECT_EQ(commands(), "setshowrank&index=3 ");
    EXPECT_EQ(dialog("paihangwin") != nullptr, level == 30);
    answer(R"({"ret":0,"index":3})");
    EXPECT_EQ(info.order_zdl, 1);
  }
}

TEST_F(BarTest, TheFrameFollowsThePageAndTheSmallRowStaysAtHome) {
  comeHome();
  EXPECT_TRUE(framed("btMain") && !shownAs(stage, "btzhaocaimao"));
  core::openPage("qvronglianwin");
  // Finishes an opening that is still under way, so that the checks see the new page.
  if (pages().isOpenIng()) pages().page("qvronglianwin")->show();
  EXPECT_FALSE(shownAs(stage, "btn_bg") || shownAs(stage, "btFriend"));
  tap(named(stage, "btMain"));
  tap(named(stage, "btMaseg"));
  // btMaseg opens the same page as btFight, which is why the frame goes there. It belongs to the
  // small row, so the way leads over btMain first.
  EXPECT_TRUE(framed("btFight"));
}

// The steps build on each other, since an event's effect depends on the mark already there.
// LILIAN_MAN_TIP can't replace 升, yet shows 满 once that is removed; 新 then replaces 满, and 升
// replaces 新.
TEST_F(BarTest, MarksComeAndGoByTheirEvents) {
  info.isjinengup = info.is_new_email = true;
  comeHome();
  EXPECT_EQ(marksOn("btBingfa") + marksOn("btYoujia"), "升新");
  const struct {
    core::ViewEvent<> event;
    const char *button, *marks;
  } STEPS[] = {
      {core::LILIAN_MAN_TIP, "btBingfa", "升"},   {core::JINENG_TIP_REMOVE, "btBingfa", ""},
      {core::LILIAN_MAN_TIP, "btBingfa", "满"},   {core::XIUXING_NEW_TIP, "btBingfa", "新"},
      {core::JINENG_UP_TIP, "btBingfa", "升"},    {core::JINENG_TIP_REMOVE, "btBingfa", ""},
      {core::LILIAN_MAN_TIP, "btBingfa", "满"},   {core::LILIAN_MAN_REMOVE_TIP, "btBingfa", ""},
      {core::SERVER_NEW_EMAIL, "btYoujia", "新"}, {model::TASK_COMPLETE, "btTask", "新"},
      {model::TASK_REWARDS_TAKEN, "btTask", ""},  {model::PACK_FULL, "btPackn", "满"},
      {model::PACK_HAS_ROOM, "btPackn", ""},      {model::BETTER_GEAR, "btWujiang", "新"},
      {model::NO_BETTER_GEAR, "btWujiang", ""},   {core::JINENG_NEW_TIP, "btBingfa", "新"},
  };
  for (const auto& [event, button, marks] : STEPS) {
    core::send(event);
    EXPECT_EQ(marksOn(button), marks) << event.type;
  }
  push("5|跑马灯");
  EXPECT_EQ(marksOn("btMaseg"), "");
  push("2|你好");
  EXPECT_EQ(marksOn("btMaseg"), ".");
  // A tap on the button is enough to take its mark away.
  tapping("btMaseg");
  tapping("btYoujia");
  tapping("btBingfa");
  EXPECT_EQ(marksOn("btMaseg") + marksOn("btYoujia") + marksOn("btBingfa"), "");
}

TEST_F(BarTest, AGuideLeavesOneButtonToTapAndNoneInterruptsAFight) {
  comeHome();
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  // While the guide is up, taps on other buttons lead nowhere.
  EXPECT_EQ(tapping("btTask") + tapping("btn_7"), "");
  EXPECT_EQ(tapping("btFight"), "qvwarwindow{\"infotypa\":1} ");
  // The fight's page is open now, so neither hint may bring up a guide.
  core::send(core::SHOW_HINT_BINGFA_BTN);
  core::send(core::SHOW_HINT_ZHANDOU_BTN_LV6);
  EXPECT_FALSE(shownAs(stage, "guide"));

  tapping("btMain");
  // The hint that was dropped during the fight still works at home, because it wasn't noted as
  // seen.
  core::send(core::SHOW_HINT_BINGFA_BTN);
  EXPECT_EQ(tapping("btFight"), "");
  EXPECT_EQ(tapping("btBingfa"), "qvbingfawin ");
  // The first hint was sent twice but is listed once, and the one dropped for good is absent.
  EXPECT_EQ(kept.getObject("localjuqingdata")["list"], ",hint_qv_zhandou_1,hint_qv_bingfa_1");
  EXPECT_TRUE(model::JuqingLib::canJuqing("ronglian_1") &&
              !model::JuqingLib::canJuqing("hint_qv_bingfa_1"));
}

// Opening the window a second time at the same level repeats neither the tips nor leve_up. Level 5
// follows 20 in the table and still gives its own tips, so the level alone decides, not whether it
// has risen.
TEST_F(BarTest, ALevelUpTellsOnceWhatExactlyThisLevelOpensAndGoesByItself) {
  comeHome();
  const std::pair<int, std::string> CASES[] = {{6, ""},
                                               {7, "XiuxingNewTip "},
                                               {11, "UpdateVideoPlayTip ZuduiNewTip "},
                                               {12, "ShowDayGiftIcon12level "},
                                               {20, "JinengNewTip UpdateVideoPlayTip "},
                                               {5, "JinengNewTip show_hint_bingfa_btn "}};
  for (const auto& [level, tips] : CASES) {
    info.level = level;
    // Empties the log, so that the comparison covers the two openings alone.
    sent();
    core::openWindow("qvleveupwin");
    pass(2s);
    core::openWindow("qvleveupwin");
    EXPECT_EQ(sent(), "openwindow " + tips + "leve_up decoration_off openwindow decoration_off ");
    // A touch at this point goes past the window to what lies beneath.
    EXPECT_FALSE(stage.hit({540, 400})->isInside(*dialog("qvleveupwin")));
    pass(500ms);
    EXPECT_FALSE(dialog("qvleveupwin"));
  }
  EXPECT_EQ(info.is7Hint + info.isvideoHint, 2);
}

TEST_F(BarTest, TheOlderLevelUpLocksNothingWithOrWithoutItsPicture) {
  comeHome();
  core::openWindow("levelupwin");
  filesCome();
  tap(named(stage, "ok_btn"));
  EXPECT_FALSE(dialog("levelupwin"));
  // With no picture to load the window must go by itself, as nobody could tap its button.
  keys.RES_PATH = "./nowhere/";
  core::openWindow("levelupwin");
  filesCome();
  EXPECT_FALSE(dialog("levelupwin"));
}

}  // namespace
