/*
 * Drives the reward wheel from opening to prize: the window asks for the merit, a spin sends
 * zp_cj, and the reply turns the pointer before the prize is told. The tests follow the merit,
 * which pays 720 for a spin, and make sure that prizes are credited exactly once even if the
 * window closes early. They share open(), which answers the first query, and win(), which answers
 * a spin, so a spin has to be tapped before win() is called.
 */
#include <numbers>

#include "core/war_events.h"
#include "support/dialog_fixture.h"
#include "ui/blocks/wheel.h"

namespace {

using namespace std::chrono_literals;

struct RewardWheelTest : DialogFixture {
  static constexpr const char* NAME = "qvzhuanpanwarwin";

  RewardWheelTest() : DialogFixture({NAME, "qvnanhuagetwin"}) {}

  void open(int merit) {
    info.hasZPNum = 1;
    core::openWindow(NAME);
    // The window stays hidden until the merit has come.
    EXPECT_FALSE(dialog(NAME)->visible());
    answer(R"({"ret":0,"num":)" + std::to_string(merit) + "}");
  }
  // Gives both the commands and the toasts, so an empty string means that the tap had no effect at
  // all.
  std::string tapping(std::string_view button) {
    tapOn(button);
    return commands() + toasts();
  }
  void win(const std::string& prize) { answer(R"({"ret":0,"items":[")" + prize + "\"]}"); }
  std::string counter() { return texts({"textarea_14"}); }
  int sector() {
    const auto& wheel =
        dynamic_cast<ui::Wheel&>(*named<display::Container>(stage, "panel_2").children().back());
    // Turns the angle into one of nine sectors. Adding 9 before the remainder keeps a negative
    // angle in range: -40 degrees rounds to -1 and becomes 8.
    return (std::lround(wheel.pointer().rotation() / (2 * std::numbers::pi) * 9) + 9) % 9;
  }
};

TEST_F(RewardWheelTest, TheCounterTellsWhatMayBeSpun) {
  open(719);
  EXPECT_EQ(counter(), "再积攒1点福运可多转一次\n剩余次数：0/20 ");
  EXPECT_EQ(tapping("btn_starone"), "8 " + core::Language::getstr("qv_ac_707") + "|");
  // Changing zpnum alone isn't enough for the counter; the event makes it read the value again.
  info.zpnum = 9 * 720;
  core::send(core::UPDATE_FB_ZHUANPAN_NUM);
  EXPECT_EQ(counter(), "再积攒720点福运可多转一次\n剩余次数：9/20 ");
  EXPECT_EQ(tapping("btn_starten"), "8 次数不足十次|");
  EXPECT_EQ(tapping("btn_starone"), "zp_cj&t=1 ");
}

TEST_F(RewardWheelTest, ThePointerStopsAtThePrizeAndOnlyThenIsItTold) {
  const struct {
    std::string prize;
    int sector;
    std::string told;
  } CASES[] = {{"money,0,200", 8, "8 获得200金币|2 金币\t+200|"},
               {"coin,0,20000", 0, "8 获得20000银币|2 银币\t+20000|"},
               {"money,0,400", 1, "8 获得400金币|2 金币\t+400|"},
               {"gem,20016,2", 2, "8 获得1级赤玉x2|"},
               {"pack,21107,30", 3, "8 获得陨铁x30|"},
               {"pack,21104,1", 4, "8 获得兵法残卷x1|"},
               {"coin,0,50000", 5, "8 获得50000银币|2 银币\t+50000|"},
               {"pack,21105,1", 6, "8 获得领悟果x1|"},
               {"pack,20100,1", 7, "8 获得首领挑战卷x1|"},
               {"money,0,7", 7, "8 获得7金币|2 金币\t+7|"},
               {"pack1,20001,2", 4, "8 获得易筋丹|"},
               {"other", 4, ""},
               {"pack,7,1", 0, ""}};
  // 22 spins for 13 cases, which leaves the 9 that the counter shows at the end.
  open(22 * 720);
  for (const auto& [prize, where, told] : CASES) {
    tapOn("btn_starone");
    win(prize);
    // At 1.9 seconds the pointer still turns: both buttons are dead and no prize is told. By 2.1
    // seconds it has stopped.
    pass(1900ms);
    EXPECT_EQ(tapping("btn_starone") + tapping("btn_starten"), "") << prize;
    pass(200ms);
    EXPECT_EQ(sector(), where) << prize;
    EXPECT_EQ(toasts(), told);
  }
  EXPECT_EQ(std::tuple(info.money, info.coin, me.getPackCount(21107), me.getPackCount(20001)),
            std::tuple(607, 70000, 30, 2));
  EXPECT_TRUE(counter().ends_with("：9/20 "));
}

TEST_F(RewardWheelTest, ClosingLosesNoPrizeAndDoublesNone) {
  open(2 * 720);
  tapOn("btn_starone");
  win("money,0,400");
  // Closed while the pointer turns; the 400 must be there at once. One spin is left, so hasZPNum
  // stays 1.
  tapOn("image_15");
  EXPECT_EQ(std::tuple(info.money, info.hasZPNum), std::tuple(400, 1));

  open(720);
  tapOn("btn_starone");
  // This time it closes before the reply. Waiting 3 seconds, longer than a turn, would bring out a
  // second credit. Money is 400 less the 10 of needmoney, and the unknown id 7 in items2 is passed
  // over.
  tapOn("image_15");
  answer(R"({"ret":0,"needmoney":10,"items":["coin,0,20000"],"items2":"7,1,21107,5"})");
  pass(3s);
  EXPECT_EQ(std::tuple(info.money, info.coin, me.getPackCount(21107), info.hasZPNum),
            std::tuple(390, 20000, 5, 0));
  EXPECT_TRUE(toasts().ends_with("8 获得陨铁x5|"));
  EXPECT_EQ(sentOf({"ZPHASNO"}), "ZPHASNO ");
}

TEST_F(RewardWheelTest, TenSpinsGoToTheDrawResult) {
  // Ten spins cost 7200 of the 7300, so 100 remain and 620 are missing to the next.
  open(10 * 720 + 100);
  EXPECT_EQ(tapping("btn_starten"), "zp_cj&t=10 ");
  answer(R"({"ret":0,"items":["coin,0,20000"]})");
  ASSERT_EQ(opened.back().windowName, "qvnanhuagetwin");
  const auto data = std::any_cast<core::Fields>(opened.back().data);
  EXPECT_EQ(data.integer("typa"), 3);
  EXPECT_EQ(data.object("getdata").json("items").size(), 1u);
  EXPECT_EQ(counter(), "再积攒620点福运可多转一次\n剩余次数：0/20 ");
  EXPECT_EQ(info.hasZPNum, 0);
}

TEST_F(RewardWheelTest, NoFailureLeavesItDead) {
  for (const char* failure : {R"({"ret":1})", R"({"errorNum":5})"}) {
    core::openWindow(NAME);
    answer(failure);
    EXPECT_FALSE(dialog(NAME));
  }
  dropsCommands = true;
  core::openWindow(NAME);
  pass(std::chrono::milliseconds{20});
  EXPECT_FALSE(dialog(NAME));
  dropsCommands = false;
  open(20 * 720);
  dropsCommands = true;
  tapOn("btn_starone");
  dropsCommands = false;
  // None of these failures costs a spin or locks the buttons. Only the later reply with ret 0 is
  // charged, even without items, which takes the counter from 20 to 19.
  for (const char* button : {"btn_starone", "btn_starten"})
    for (const char* failure : {R"({"ret":1})", R"({"errorNum":5})"}) {
      EXPECT_TRUE(tapping(button).starts_with("zp_cj"));
      answer(failure);
    }
  tapOn("btn_starone");
  answer(R"({"ret":0})");
  EXPECT_EQ(tapping("btn_starone"), "zp_cj&t=1 ");
  EXPECT_TRUE(counter().ends_with("：19/20 "));
}

}  // namespace
