/*
 * Tests the training window and the one that sells its hours, first with written answers at a
 * fixed server time, then in play. The training window offers the modes, a mode opens the second
 * window, and OK there sends s_xl_set with the chosen hours as tt and the mode as t. A running
 * training blocks a new choice, so the played tests and the tables let four hours pass before they
 * buy.
 */
#include "features/training/commands.h"
#include "model/stages.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"
#include "support/slow_lines.h"

namespace {

using namespace std::chrono_literals;

struct TrainingTest : DialogFixture {
  TrainingTest() : DialogFixture({"xiulianserverwin", "xiuliansetwin"}) {}

  // The start is given as seconds before the fixed server time. A training lasts 7200 seconds
  // here, so 7198 leaves two and 8000 is long over. The server's level is 75.
  void openWith(int secondsAgo, int mode) {
    core::snsdata::getInstance().ServerTime = 100'000;
    pass(500ms);
    core::openWindow("xiulianserverwin");
    answer(R"({"ret":0,"tt":1,"curserlv":75,"xltime":)" + std::to_string(100'000 - secondsAgo) +
           R"(,"xlt":)" + std::to_string(mode) + "}");
  }
  bool enabled(std::string_view id) { return named<ui::BrelNewButton>(stage, id).enabledEx(); }
};

TEST_F(TrainingTest, ARunningTrainingLocksTheModesUntilASecondAfterItsEnd) {
  openWith(7198, training::DOUBLE_SILVER);
  EXPECT_EQ(texts({"text_mode", "text_time"}), "双倍银币 剩余时间：00:00:02 ");
  // The two seconds are over, but the mode is released a second later, so this tap is still
  // refused.
  pass(2500ms);
  tapOn("button_3ll");
  EXPECT_EQ(toasts(), "8 正在修炼，结束后方可另选|");
  pass(1s);
  EXPECT_EQ(texts({"text_mode", "text_time"}), "无 剩余时间：00:00:00 ");
  tapOn("button_3yl");
  EXPECT_EQ(texts({"price_1", "price_2", "price_3"}), "x200 x400 x800 ");
}

TEST_F(TrainingTest, ATrainingWhoseTimeIsOverCanBeChosenAgain) {
  openWith(8000, training::DOUBLE_SILVER);
  // The reply still names double silver; the elapsed time decides that no mode is running.
  EXPECT_EQ(texts({"text_mode"}), "无 ");
  tapOn("button_3yl");
  EXPECT_EQ(texts({"price_1"}), "x200 ");
}

TEST_F(TrainingTest, TheModesOfExperienceAreForThoseBehindTheServer) {
  // With the server at 75, triple needs a gap of at least 5 levels and fivefold one of 30, so each
  // limit is tried on both sides: 70 and 71, 45 and 46.
  for (const auto& [level, triple, fivefold] :
       {std::tuple(45, true, true), {46, true, false}, {70, true, false}, {71, false, false}}) {
    info.level = level;
    openWith(8000, training::NONE);
    EXPECT_EQ(enabled("button_3jy"), triple) << level;
    EXPECT_EQ(enabled("button_5jy"), fivefold) << level;
    tapOn("close_btn");
  }
}

TEST_F(TrainingTest, HoursAreSoldOnlyForEnoughGold) {
  core::openWindow("xiuliansetwin", 1);
  EXPECT_EQ(texts({"price_1", "price_2", "price_3"}), "x100 x200 x400 ");
  // If this tap sent anything, the comparison of commands at the end would show it.
  tapOn("btn_ok");  // nothing is chosen
  core::openWindow("xiuliansetwin", 4);
  // One gold below the third price of mode 4, which is 800.
  info.money = 799;
  tapOn("btn_3");
  tapOn("btn_ok");
  EXPECT_EQ(toasts(), "8 金币不足|");
  info.money = 800;
  tapOn("btn_ok");
  EXPECT_EQ(commands(), "s_xl_set&tt=3&t=4 ");
}

TEST_F(TrainingTest, ClaimedExperienceIsCreditedOrRefusedInWords) {
  training::xiulianserverLv();
  EXPECT_EQ(commands(), "s_xl_getexp&t=1 ");
  answer(R"({"ret":4})");
  EXPECT_EQ(toasts(), "8 暂时没有可领的修炼经验|");
  // Ret 4 meant that there was nothing to claim. This time the 30 points are added and the signal
  // tells of the new training time.
  training::xiulianserverLv();
  answer(R"({"ret":0,"exp":30,"xlc":1,"xltime":5})");
  EXPECT_EQ(info.exp, 30);
  EXPECT_EQ(sentOf({"xiulian_server_time_update"}), "xiulian_server_time_update ");
}

void toTheTraining(Play& play) {
  play.tap("mainwin", "btn_xiulian");
}

// The order matters: the mode opens the second window, and OK does nothing until hours are chosen
// there.
void buyTripleExperience(Play& play) {
  play.tap("xiulianserverwin", "button_3jy");
  play.tap("xiuliansetwin", "btn_1");
  play.tap("xiuliansetwin", "btn_ok");
}

using TrainingPlayedTest = PlayedFixture;

TEST_F(TrainingPlayedTest, TheVeteranTrainsAgainAndHisExperienceIsTripled) {
  enter();
  toTheTraining(*this);
  tap("xiulianserverwin", "button_3jy");
  EXPECT_FALSE(shows("xiuliansetwin")) << "his present training still runs";
  close("xiulianserverwin");

  // Four hours, enough for the present training to end; without them the mode button would be
  // refused again.
  order("later 14400");
  toTheTraining(*this);
  const double gold = info().money;
  buyTripleExperience(*this);
  EXPECT_EQ(info().money, gold - 100);
  EXPECT_EQ(text("xiulianserverwin", "text_mode"), "三倍经验");
  close("xiulianserverwin");
  pass(5s);
  // The first choice lasts two hours. The last digit is left out, because the exact second may
  // differ.
  EXPECT_EQ(text("mainwin", "xulian_time_text").substr(0, 7), "01:59:5");

  tap("bar", "btFight");
  until([&] { return commands().find("s_fuben_reward") != std::string::npos; });
  // The stage's own experience times three proves that the bought mode counts in a fight.
  EXPECT_EQ(lastReply("s_fuben_reward").integer("exp"),
            3 * model::FubenLib::getInstance().getStageById(info().curfbid)->winexp);
  expectToAgreeWithTheServer();
}

// Buying needs the four hours as well, or the veteran's present training would keep the command
// from being sent.
const DeadEnd TRAINING_COMMANDS[] = {
    {.command = "s_xl_open", .window = "xiulianserverwin", .send = toTheTraining},
    {.command = "s_xl_set",
     .window = "xiulianserverwin",
     .arrival = {.orders = {"later 14400"}},
     .reach = toTheTraining,
     .send = buyTripleExperience,
     .once = true},
};
NO_DEAD_END(training, TRAINING_COMMANDS);

// The second purchase is tried before the first is answered. Its tt=2 mustn't go out, or he would
// pay for another training on top of the one just bought.
const SlowLine TRAINING_AFTER_A_COMMAND[] = {
    {.name = "a training in place of the one that he has just bought",
     .arrival = {.orders = {"later 14400"}},
     .reach = toTheTraining,
     .first = buyTripleExperience,
     .then =
         [](Play& play) {
           play.tap("xiulianserverwin", "button_3ll");
           play.tap("xiuliansetwin", "btn_2");
           play.tap("xiuliansetwin", "btn_ok");
         },
     .mayNotSend = "s_xl_set&tt=2"},
};
NO_SURPRISE(training, TRAINING_AFTER_A_COMMAND);

}  // namespace
