/*
 * Checks the training and resonance windows of the gates at two levels. The dialog tests write
 * levels and bonuses straight into the hero's info, reopen the window and read its texts. The
 * played test goes through the main window as a player would, meets each refusal in turn and ends
 * by comparing the client with the next entry. The table at the end gives the steps that lead to
 * the training command.
 */
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"

namespace {

constexpr const char *TRAINING = "qvxiushentangxiulianwin", *RESONANCE = "qvxiushentanggongminwin";

struct GatesTest : DialogFixture {
  GatesTest() : DialogFixture({TRAINING, RESONANCE}) {}
};

TEST_F(GatesTest, TheNextLevelShowsTheTotalAndNothingBeyondTheTop) {
  // An untrained gate shows the same whether its bonus is empty or "0,0": no attribute, an empty
  // amount, +18 to come and a price of 1. At 199 the price is 21, and at 200 nothing is left to
  // promise, so both next amount and price are question marks.
  const std::tuple<int, const char*, const char*> CASES[] = {
      {0, "", "无  +18 1 "},
      {0, "0,0", "无  +18 1 "},
      {199, "9,30", "攻击: +30 +48 21 "},
      {200, "9,48", "攻击: +48 +???? ???? "}};
  for (const auto& [level, bonus, shown] : CASES) {
    info.openlv = level;
    info.open_abt = bonus;
    core::openWindow(TRAINING, 1);
    EXPECT_EQ(texts({"attribute_now", "amount_now", "amount_next", "text_pills"}), shown);
  }
}

TEST_F(GatesTest, EachStageAddsTwoPercentUpToTheTwentieth) {
  core::openWindow(RESONANCE);
  EXPECT_EQ(texts({"stage_now", "first_now", "second_next", "condition_next"}),
            "淬体零阶 气血加成：0% 攻击加成：2% 激活条件：八门均达到10级 ");
  info.stagelv = 20;
  // The last number is the second bonus, shown as 38%. At stage 20 the next stage is question
  // marks and its condition is empty, hence the two spaces at the end.
  info.stage_abt = "24,40,26,38";
  core::openWindow(RESONANCE);
  EXPECT_EQ(texts({"second_now", "stage_next", "condition_next"}), "攻击加成：38% ????  ");
}

const Arrival WITH_PILLS{.orders = {R"(veteran {"packdata": "21138,12"})"}};

void toTheGates(Play& play) {
  play.tap("mainwin", "btn_5");
  play.tapText("qvzzmainwin", "修身堂");
}

using GatesPlayedTest = PlayedFixture;

TEST_F(GatesPlayedTest, TheVeteranReachesAStageAndMeetsEachCheck) {
  enter(WITH_PILLS);
  toTheGates(*this);
  const auto power = info().zhanli;
  tap("qvzzmainwin", "men_bt7");
  tap(TRAINING, "btn_train");
  EXPECT_EQ(text(TRAINING, "text_heading"), "惊门: 20级");
  EXPECT_GT(info().zhanli, power);
  close(TRAINING);
  EXPECT_EQ(text("qvzzmainwin", "cuiti_text"), "淬体二阶");
  EXPECT_EQ(text("qvzzmainwin", "men_text6"), "速度+40");
  tap("qvzzmainwin", "cuilian_btn");
  EXPECT_EQ(text(RESONANCE, "first_now"), "气血加成：4%");
  close(RESONANCE);

  const auto refusalAt = [this](const char* gate) {
    tap("qvzzmainwin", gate);
    // Reading the toasts also clears them, so that the text returned holds what the training
    // button caused and nothing older.
    toasts();
    tap(TRAINING, "btn_train");
    close(TRAINING);
    return toasts();
  };
  EXPECT_EQ(refusalAt("men_bt8"), "修炼等级不可超过主公等级：62|");
  // The silver is taken from the client's info alone and must be put back, or the later steps
  // would fail for want of silver and the last comparison would not agree.
  const auto silver = std::exchange(info().coin, 0);
  EXPECT_EQ(refusalAt("men_bt1"), "银币不足|");
  info().coin = silver;
  refusalAt("men_bt1");  // this one succeeds, and leaves too few pills for the highest gate
  // The same gate was refused for its level above. With too few pills it now names the missing
  // goods, so that check comes before the one on the level.
  EXPECT_EQ(refusalAt("men_bt8"), "所需财物不足|");
  expectToAgreeAlsoAtTheNextEntry();
}

const DeadEnd GATE_COMMANDS[] = {
    {.command = "z_sst_uplv",
     .window = TRAINING,
     .arrival = WITH_PILLS,
     .reach =
         [](Play& play) {
           toTheGates(play);
           play.tap("qvzzmainwin", "men_bt1");
         },
     .send = [](Play& play) { play.tap(TRAINING, "btn_train"); }},
};
NO_DEAD_END(gates, GATE_COMMANDS);

}  // namespace
