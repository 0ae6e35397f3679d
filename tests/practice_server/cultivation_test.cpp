/*
 * Checks the commands that strengthen a character: tactics, meridians, insight points and
 * consumable items. Commands that break a rule must be refused without touching the tactics, while
 * valid ones must raise the computed power. A copy of the state or a figure taken beforehand
 * serves as the measure.
 */
#include "command_fixture.h"
#include "practice_server/rules/attributes.h"
#include "practice_server/rules/growth.h"

namespace practice {
namespace {

using CultivationServerTest = CommandTest;

TEST_F(CultivationServerTest, ItRefusesWhatTheWindowsWouldHaveRefused) {
  role("level") = 30;  // the last slots are locked, and he has eaten more fruit than he may
  const Json before = player->role["jn"];
  // The xf_add lists pair a kind with its points: 1,5,2,-4 comes to a single point in all, so a
  // negative entry must be refused for itself and not vanish in the sum.
  for (const char* command : {"s_jn_add&p=4&id=205",
                              "s_jn_add&p=5&id=205",
                              "s_jn_add2&p=5&id=205",
                              "s_jn_add&p=2&id=201",
                              "s_jn_off&id=205",
                              "s_jn_up&id=201",
                              "s_jn_up&id=204",
                              "s_jn_xx&jid=110100",
                              "s_jn_xx&jid=110300",
                              "s_jn_xx&jid=102100",
                              "xf_add&ids=1,19,2,0,3,0,4,0",
                              "xf_add&ids=1,5,2,-4",
                              "use_item&itemid=21105&num=1",
                              "use_item&itemid=20001&ids=1,2",
                              "use_item&itemid=20002&ids=1,1",
                              "use_item&itemid=20003&ids=1,3",
                              "use_item&itemid=20004&ids=1,2,2,1",
                              "s_meridian_uplv&t=1&xhzq=1",
                              "s_meridian_uplv&t=3&xhzq=1001",
                              "s_meridian_advanced&t=1&isuse=1",
                              "s_fenjie&itemid=20211"})
    EXPECT_EQ(send(command)["ret"], 1) << command;
  EXPECT_EQ(role("jn"), before);

  // With no coins the refusal is 2 and not 1, so the client can tell poverty from a broken rule.
  role("coin") = 0;
  EXPECT_EQ(send("s_jn_up&id=202")["ret"], 2);
}

TEST_F(CultivationServerTest, AGrantedTacticIsToldOnceWithTheNextRewards) {
  beNew();
  role("headurl") = "3";
  while (role("level") < 10) gainExperience(*player, 20);
  // Reaching the tenth level grants tactics outside any command, so the next reward is what
  // carries them to the client. The second request must not bring them again.
  const Json told = send("s_fuben_reward")["jn"];
  ASSERT_EQ(told.size(), 2);
  EXPECT_EQ(told[1]["jid"], 103201);
  EXPECT_EQ(told[1]["place"], 0);
  EXPECT_FALSE(send("s_fuben_reward").contains("jn"));
}

TEST_F(CultivationServerTest, MeridiansInsightAndPillsEachRaisePower) {
  for (const char* command :
       {"s_meridian_uplv&t=3&xhzq=1000", "xf_add&ids=1,1,2,0,3,0,4,0", "use_item&itemid=20011"}) {
    // Power is measured anew before each command, as the gains add up and each must contribute by
    // itself.
    const int before = power(*player);
    EXPECT_EQ(send(command)["ret"], 0) << command;
    EXPECT_GT(power(*player), before) << command;
  }
}

}  // namespace
}  // namespace practice
