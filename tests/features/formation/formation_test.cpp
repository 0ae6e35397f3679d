/*
 * Tests the formation window on two levels. `FormationTest` feeds it written replies and reads its
 * texts, toasts and commands, while `FormationPlayedTest` plays whole fights, resets and sweeps
 * and compares the player's goods before and after. The table at the end lists the commands of the
 * window for the shared dead-end checks. It uses the same helpers as the played tests, so a change
 * to the way into the window is made once.
 */
#include "core/public_data.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"

namespace {

// The window is opened here, so the first `answer` of a test is the one that fills it.
struct FormationTest : DialogFixture {
  FormationTest() : DialogFixture({"qvbaguazhenwin"}) { core::openWindow("qvbaguazhenwin"); }

  bool sweeps() { return named<ui::BrelNewButton>(stage, "btn_sweep").enabledEx(); }
};

TEST_F(FormationTest, ASweepChangesOnlyWhatItsReplyNames) {
  answer(R"({"ret":0,"id":11,"maxStage":11})");
  EXPECT_EQ(texts({"text_name", "text_level", "text_reward", "text_boss"}),
            "地载阵 第三重 淬体丹*3、陨铁*320 坤地阵主 ");
  EXPECT_TRUE(shownAs(stage, "star_3"));
  EXPECT_FALSE(shownAs(stage, "star_4"));

  tapOn("btn_sweep");
  EXPECT_EQ(commands(), "z_bgz_war&t=2 ");
  // This reply with t 1 must leave no trace. The single toast below comes from the reply with t 2,
  // and since that one names no id, the level stays at 第三重 instead of moving on to stage 12.
  answer(R"({"ret":0,"t":1,"id":12,"items":"21107,5"})");
  tapOn("btn_sweep");
  answer(R"({"ret":0,"t":2,"items":"21107,5"})");
  EXPECT_EQ(toasts(), "8 获得陨铁x5|");
  EXPECT_EQ(texts({"text_level"}), "第三重 ");
  EXPECT_TRUE(sweeps());

  tapOn("btn_sweep");
  // A stage that isn't in the tables empties all four texts. `texts` puts a space after each,
  // hence the four spaces.
  answer(R"({"ret":0,"t":2,"id":999})");
  EXPECT_EQ(texts({"text_name", "text_level", "text_reward", "text_boss"}), "    ");
  EXPECT_FALSE(sweeps());
}

TEST_F(FormationTest, AUsedResetAndAWonStageAreRefused) {
  answer(R"({"ret":0,"id":64,"maxStage":64,"lastwin":1,"renum":1})");
  tapOn("btn_reset");
  tapOn("btn_fight");
  EXPECT_EQ(toasts(), "8 今日已经重置过八阵图|8 此阵已破，重置后可再闯|");
  EXPECT_TRUE(shownAs(stage, "btn_fight"));
}

TEST_F(FormationTest, NoResetWithoutGoldAndNoFightDuringAnother) {
  answer(R"({"ret":0,"id":2,"maxStage":1})");
  // One short of the 1000 gold that a reset costs.
  info.money = 999;
  tapOn("btn_reset");
  core::PublicData::getInstance().isWar = true;
  tapOn("btn_fight");
  EXPECT_EQ(toasts(), "8 金币不足|8 战事正酣，请待此战结束|");
  // The toast alone wouldn't prove that the fight was held back, so the events are checked too.
  EXPECT_EQ(sentOf({"StarWarWithBaguazhen"}), "");
}

void toTheFormation(Play& play) {
  play.open("qvbaguazhenwin");
}

// Expects the formation window to be open. The first tap only brings up the question, and the
// second one, in the other dialog, confirms it.
void resetTheFormation(Play& play) {
  play.tap("qvbaguazhenwin", "btn_reset");
  play.tap("qvjiangshanruhuabuywin", "btn_queding");
}

using FormationPlayedTest = PlayedFixture;

TEST_F(FormationPlayedTest, TheVeteranFightsResetsAndSweeps) {
  enter();
  const auto pills = [] { return me().packlib_new.getCountByItemid(21138); };
  const int before = pills();
  toTheFormation(*this);
  tap("qvbaguazhenwin", "btn_fight");
  // The five pills show that the fight is won. The sweep further down adds two more, which makes
  // the seven that are checked at the end.
  until([&] { return pills() == before + 5; });

  toTheFormation(*this);
  EXPECT_EQ(text("qvbaguazhenwin", "text_level"), "第四重");
  const double gold = info().money;
  resetTheFormation(*this);
  EXPECT_EQ(info().money, gold - 1000);
  tap("qvbaguazhenwin", "btn_sweep");
  EXPECT_EQ(text("qvbaguazhenwin", "text_name") + text("qvbaguazhenwin", "text_level"),
            "天覆阵第二重");
  EXPECT_EQ(pills(), before + 7);
  expectToAgreeWithTheServer();
}

TEST_F(FormationPlayedTest, AFightThatIsRefusedOrFailsCanBeTriedAgain) {
  enter();
  const auto fight = [this] {
    toTheFormation(*this);
    tap("qvbaguazhenwin", "btn_fight");
    pass(std::chrono::seconds{10});
  };
  // One reply refuses and the other has no code at all. After either, a cover or a war flag left
  // behind would keep the player from trying again.
  for (const char* reply : {R"({"ret":1})", "{}"}) {
    answerNext("z_bgz_war", reply);
    fight();
    EXPECT_FALSE(covered() || core::PublicData::getInstance().isWar) << reply;
  }
  EXPECT_NE(logged().find("RET_ERROR"), std::string::npos) << "the refusal is reported";
  // No reply is planted this time, so the fight gets the server's own answer.
  fight();
  EXPECT_EQ(lastReply("z_bgz_war").ret(), 0);
}

// The first row has no `reach`, because opening the window is itself what sends `z_bgz_dakai`. The
// other two need the window open before their button can be tapped.
const DeadEnd FORMATION_COMMANDS[] = {
    {.command = "z_bgz_dakai", .window = "qvbaguazhenwin", .send = toTheFormation},
    {.command = "z_bgz_war",
     .window = "qvbaguazhenwin",
     .reach = toTheFormation,
     .send = [](Play& play) { play.tap("qvbaguazhenwin", "btn_sweep"); }},
    {.command = "z_bgz_restage",
     .window = "qvbaguazhenwin",
     .reach = toTheFormation,
     .send = resetTheFormation,
     .once = true},
};
NO_DEAD_END(formation, FORMATION_COMMANDS);

}  // namespace
