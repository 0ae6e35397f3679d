/*
 * Checks the player's record on bag warnings, better gear and what charTimer does as seconds pass.
 * The fixture collects event names and the places of better gear in one string, requests to the
 * server in commands.asked and notice lines in a list. The order within these texts is therefore
 * part of what is checked. Time is driven by calling charTimer with a number of seconds.
 */
#include "model/my_game_data.h"

#include <gtest/gtest.h>

#include "core/events.h"
#include "support/documents.h"
#include "support/server_actions.h"
#include "support/session.h"

namespace model {
namespace {

struct MyGameDataTest : testing::Test, Session {
  Catalogue catalogue;
  AskedActions commands;
  std::string sent;
  std::vector<std::string> notices;
  platform::Subscription listening[2];

  MyGameDataTest() {
    root.initGameData();
    events.watch = [this](std::string_view type) { sent += std::string(type) + " "; };
    listening[0] = events.addEventListener(
        BETTER_GEAR_FOR, [this](std::int32_t place) { sent += std::to_string(place) + " "; });
    listening[1] = events.addEventListener(
        NOTICE_MESSAGE, [this](const std::string& line) { notices.push_back(line); });
  }
  MyGameData& me() { return root.getMe(); }
  // 12111 is worn at place 1 and counts 953, 12122 at place 2 and counts 40.
  void gear(std::int32_t item, std::int32_t status, std::int32_t sxv = 0) {
    const auto row = std::make_shared<PackItemDataQV>();
    row->setData(core::Fields(platform::Json{{"itemid", item}, {"status", status}, {"sxv", sxv}}));
    me().packlib_new.addItem(row);
  }
};

TEST_F(MyGameDataTest, ABagIsFullOfUnwornGear) {
  me().info.pack_max = 2;
  gear(12111, 1);
  gear(12111, 0);
  MyGameData().checkPackMax();
  // The bag holds two pieces for a limit of 2, but the worn one does not count, so the warning is
  // taken away.
  EXPECT_EQ(sent, "PackItemnumMax_remove ");
  sent.clear();
  gear(12111, 0);
  MyGameData::checkPackMax();
  EXPECT_EQ(sent, "PackItemnumMax Top_Tip_Alert ");
}

TEST_F(MyGameDataTest, BetterGearIsPointedOutWhereItBelongs) {
  MyGameData::checkNewWear();
  EXPECT_EQ(sent, "PackNewEquipMain_remove ");
  sent.clear();
  gear(12111, 1, 5);
  // An equal value of 5 is not better than the worn piece, so nothing is pointed out; the 6 added
  // later is.
  gear(12111, 0, 5);
  gear(90011, 0);
  MyGameData::checkNewWear();
  EXPECT_EQ(sent, "PackNewEquipMain_remove ");
  sent.clear();
  gear(12111, 0, 6);
  // Nothing is worn at place 2, so any piece that belongs there is an improvement.
  gear(12122, 0);
  MyGameData::checkNewWear();
  EXPECT_EQ(sent, "PackNewEquipMainPostion 2 PackNewEquipMainPostion 1 PackNewEquipMain ");
}

TEST_F(MyGameDataTest, ADigEndsAfterFourHoursOrWithItsTime) {
  UserInfo& info = me().info;
  info.wakuangstar = 7;
  info.wakuangHas = 20000;
  // The time used is wakuangHas less wakuangCurHas. The first tick brings it to 20000 - 5600 =
  // 14400 seconds, which is four hours, and the dig ends on the tick after that.
  info.wakuangCurHas = 5601;
  me().charTimer(1);
  EXPECT_EQ(info.wakuangCurHas, 5600);
  EXPECT_EQ(commands.asked, "");
  me().charTimer(1);
  EXPECT_EQ(info.wakuangstar, 0);
  EXPECT_TRUE(info.kuangCanWa);
  EXPECT_EQ(commands.asked, "mine ");
  info.wakuangstar = 7;
  // Here the remaining time runs out: 60 seconds left and a single step of 60.
  info.wakuangHas = info.wakuangCurHas = 60;
  me().charTimer(60);
  EXPECT_EQ(commands.asked, "mine mine ");
}

TEST_F(MyGameDataTest, TheServerHearsFromAPlayerEveryQuarterOfAnHour) {
  // The two heart1 requests are 900 seconds apart, while notices is asked once in the whole half
  // hour.
  for (int second = 0; second < 1800; ++second) me().charTimer(1);
  EXPECT_EQ(commands.asked, "notices heart1 heart1 ");
  me().info.level = 35;
  for (int second = 0; second < 10; ++second) me().charTimer(1);
  EXPECT_EQ(commands.asked, "notices heart1 heart1 mine ");
}

TEST_F(MyGameDataTest, TheNewDaysMiningTimeIsKnownWithinAnHour) {
  me().info.level = 35;
  me().info.kuangIsOpenNum = 40;
  for (int second = 0; second < 3600; ++second) me().charTimer(1);
  EXPECT_EQ(commands.asked, "notices heart1 heart1 heart1 heart1 mine ");
}

TEST_F(MyGameDataTest, AnHourAwayBringsOneQuestionForTheMineAtOnce) {
  keys.ServerTime = 1000;
  me().info.level = 35;
  me().info.kuangIsOpenNum = 40;
  me().charTimer(1);
  root.timeAdd = 3600;
  root.ServerTimeUpdate();
  // The update itself asks for the mine, ahead of the idle request; no further tick is needed.
  EXPECT_EQ(commands.asked, "mine idle ");
  for (const char* asked : {"mine idle ", "mine idle mine "}) {  // the second hour is news
    keys.ServerTime += 3600;
    root.replied();
    me().charTimer(1);
    EXPECT_EQ(commands.asked, asked);
  }
}

TEST_F(MyGameDataTest, NoticesComeAgainOnceAllHaveBeenShown) {
  keys.ServerTime = 100;
  const auto notice = [](const char* text, int minutes, int start) {
    return core::Fields(platform::Json{
        {"content", text}, {"intv", minutes}, {"starttime", start}, {"endtime", "200"}});
  };
  me().info.noticeqv_have = true;
  // After 60 seconds "a" is shown. It is due again at 120, but "b" has not had its turn and goes
  // first, and "a" returns at 180.
  me().info.noticeqv_msg = {notice("b", 2, 99), notice("a", 1, 99)};
  for (int second = 0; second < 180; ++second) me().charTimer(1);
  EXPECT_EQ(notices, (std::vector<std::string>{"6|a", "6|b", "6|a"}));

  notices.clear();
  // A notice whose start equals the present time of 100 has not begun. As it is never shown, the
  // round does not finish: "b" still comes, and then nothing for the rest of the 600 seconds.
  me().info.noticeqv_msg.push_back(notice("not yet", 1, 100));
  for (int second = 0; second < 600; ++second) me().charTimer(1);
  EXPECT_EQ(notices, (std::vector<std::string>{"6|b"}));
}

}  // namespace
}  // namespace model
