/*
 * Plays team stages and idle fights with companions, checking who may be deployed, what they bring
 * and what a run costs. Fights are rolled by chance, so the tests loop until they have the outcome
 * they need, or reset the chance to compare two rewards. The fixture's player starts with
 * companions already deployed, and each test changes that team step by step.
 */
#include "command_fixture.h"

namespace practice {
namespace {

struct TeamServerTest : CommandTest {
  // Plays a run from stage 1 until a reply no longer says islast 0, and returns that reply. A
  // refusal without the field ends the loop too, since reading it gives null, which doesn't equal
  // 0.
  Json lastStageOf(const std::string& run) {
    Json record;
    int stage = 0;
    do record = send("s_fuben_team&" + run + "&stage=" + std::to_string(++stage));
    while (record["islast"] == 0);
    // The last stage sent again must be refused with 2, except where an accepted run ended at
    // stage 1: there the repeat must not get 2.
    EXPECT_EQ(send("s_fuben_team&" + run + "&stage=" + std::to_string(stage))["ret"] == 2,
              stage > 1 || record["ret"] == 2)
        << "the last stage is paid once";
    return record;
  }
};

TEST_F(TeamServerTest, OnlyMatesAndHiresAreDeployedAndTwoOfThemJoinTheIdleFight) {
  const auto ownCards = [this] {
    const Json record = send("s_war_fuben&t=1");
    int count = 0;
    for (const Json& card : record.at("warchar"))
      if (card.get<std::string>().find(",self,") != std::string::npos) ++count;
    return count;
  };
  EXPECT_EQ(ownCards(), 3);
  // Of five ids only 30023 is taken, and once; the reply still has four places, filled up with 0.
  // One companion fewer lowers the count of cards from 3 to 2, and is too few for a team stage.
  EXPECT_EQ(send("zd_sz&ids=30023,30023,30028,30001,30029")["ids"], "30023,0,0,0");
  EXPECT_EQ(ownCards(), 2);
  EXPECT_EQ(send("s_fuben_team&fbid=1&nandu=1&stage=1")["ret"], 2);
}

TEST_F(TeamServerTest, TwoCompanionsBringATenthMoreSilverFromAnIdleVictory) {
  const auto silverOfAVictory = [this] {
    while (send("s_war_fuben&t=1")["warresult"] != "win") send("s_fuben_reward");
    world.chance = Chance();  // both victories are rolled alike
    return send("s_fuben_reward").at("coin").get<int>();
  };
  const int together = silverOfAVictory();
  send("zd_sz&ids=0,0,0,0");
  // Multiplying before dividing keeps the tenth in whole numbers: 50 becomes 5500 / 100 = 55,
  // where 110 / 100 first would give 1.
  EXPECT_EQ(together, silverOfAVictory() * 110 / 100);
}

TEST_F(TeamServerTest, AnInvitationIsRefusedWithItsReason) {
  EXPECT_EQ(send("zd_add&otherid=30025")["ret"], 2);
  // Room has to be made first: 30025 is turned away with 2 before this and accepted afterwards.
  send("zd_kick&otherid=30028");
  role("level") = 65;
  for (const auto& [sid, ret] : {std::pair("1", 1), {"30023", 3}, {"30010", 4}, {"30029", 9}})
    EXPECT_EQ(send(std::string("zd_add&otherid=") + sid)["ret"], ret) << sid;
  EXPECT_EQ(send("zd_add&otherid=30025")["list"].size(), 3u);
  EXPECT_EQ(role("zdcount"), 3);
}

TEST_F(TeamServerTest, OnlyAClearCostsATryAndTheNewDayBringsThemBack) {
  EXPECT_EQ(lastStageOf("fbid=5&nandu=1")["ret"], 2) << "locked at level 62";
  int wins = 0;
  // The first four runs take the harder setting to bring in defeats, the rest the easier one to
  // reach four wins; 40 bounds the loop if luck is bad. The counter is compared after every run,
  // so a defeat that cost a try would show at once.
  for (int run = 0; run < 40 && wins < 4; ++run) {
    const Json last = lastStageOf(run < 4 ? "fbid=4&nandu=5" : "fbid=4&nandu=1");
    if (last.at("warresult") == "win") ++wins;
    EXPECT_EQ(last.contains("items"), last.at("warresult") == "win");
    EXPECT_EQ(role("fbteamwinc"), wins);
  }
  EXPECT_EQ(lastStageOf("fbid=1&nandu=1")["ret"], 2);
  // Each further try costs 40 more, and the fourth purchase of a day is refused.
  for (const int price : {40, 80, 120}) EXPECT_EQ(send("s_fuben_zdtzbuy")["needmoney"], price);
  EXPECT_EQ(send("s_fuben_zdtzbuy")["ret"], 1);
  now += DAY;
  EXPECT_EQ(send("s_fuben_zdtzbuy")["fbteambuyc"], 1);
  EXPECT_EQ(role("fbteamwinc"), 0);
}

}  // namespace
}  // namespace practice
