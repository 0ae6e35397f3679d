/*
 * Checks the tactics a player can own, learn and combine, using the skill table and player that
 * the fixture provides. Owned tactics, friends' tactics and the table itself are separate copies,
 * so a change to one must not show in another. The remaining tests cover texts built for display
 * and what can be read off the digits of an id.
 */
#include "support/player_fixture.h"

namespace model {
namespace {

struct WarSkillsTest : PlayerFixture {};

TEST_F(WarSkillsTest, WhatThePlayerHasStandsApartFromTheTable) {
  const auto skill = skills.getById(101101);
  EXPECT_EQ(skill->consume_prop, 21100);
  EXPECT_EQ(skill->name, "火攻LV.1");
  // Changes the player's tactic; the table and fresh clones must still show 0.
  skill->SeverId = 7;
  EXPECT_EQ(skills.getXMLData(101101)->SeverId, 0);
  EXPECT_EQ(skills.cloneById(101101)->SeverId, 0);
  EXPECT_EQ(skills.cloneById(101101)->next_skill, 101102);
  EXPECT_EQ(skills.cloneById(5), nullptr);

  const auto friends = skills.getFriendById(101101);
  friends->SeverId = 8;
  // The same object comes back until initFriendList() drops it, after which the id gets a fresh
  // one.
  EXPECT_EQ(skills.getFriendById(101101), friends);
  skills.initFriendList();
  EXPECT_EQ(skills.getFriendById(101101)->SeverId, 0);
  EXPECT_THROW(skills.getFriendById(5), std::runtime_error);
  // Asked twice, so that a failed first call can't leave an entry behind for the second to find.
  EXPECT_THROW(skills.getFriendById(5), std::runtime_error);

  skills.freedata();
  EXPECT_EQ(skills.getById(101101), nullptr);
  // The shared pointer keeps the tactic alive after the library has let go of it.
  EXPECT_EQ(skill->SeverId, 7);
}

TEST_F(WarSkillsTest, WhatATacticTakesIsToldLineByLine) {
  info.wuxing = 2;
  info.hengxin = 4;
  EXPECT_EQ(skills.canLearnSkill(101100), "&&&&1");
  // Two marks separate conditions, shortfall and verdict. The player has 2 of 5, shown in red with
  // 3 still to get, and 4 of 3, shown in green; one unmet condition makes the verdict 0.
  EXPECT_EQ(skills.canLearnSkill(101101),
            "[font color='#ff0000'  size='35' font]悟性: 2/5[/font]&#xA;"
            "[font color='#29af36'  size='35' font]意志: 4/3[/font]&#xA;&&3点悟性,&&0");
  EXPECT_EQ(skills.canLearnSkill(5), "&&&&0");
}

TEST_F(WarSkillsTest, CombinationsShowWhetherTheOtherTacticIsOwned) {
  skills.getById(101100)->curId = 101101;
  EXPECT_EQ(skills.getHaveSkill(101100),
            "[font color='#757473'  size='35' font]+攻击提高[/font]&#xA;"
            "[font color='#d63c3a'  size='35' font]+防御提高[/font]&#xA;");
  EXPECT_EQ(skills.getHaveSkill(101101), "");
  EXPECT_EQ(skills.getHaveSkill(110100), "");  // names a combination that isn't there
}

TEST_F(WarSkillsTest, IdsTellKindAndLevel) {
  info.headUrl = "3";
  EXPECT_EQ(skills.getPlayerSkillList1(),
            (std::vector<std::string>{"103100", "103200", "103300", "103400", "103500", "103600"}));
  EXPECT_EQ(skills.getPlayerSkillList2().back(), "111400");
  EXPECT_EQ(skills.getPlayerSkillList3().front(), "120100");
  EXPECT_EQ(skills.getPlayerSkillList4().back(), "130800");
  EXPECT_TRUE(skills.checkSkillType("101100", 1));
  EXPECT_FALSE(skills.checkSkillType("101100", 2));
  EXPECT_TRUE(skills.checkSkillType("130100", 2));
  EXPECT_TRUE(skills.checkSkillType("", 1));
  // The level is the last digit, so 101110 gives 0 and not 10.
  EXPECT_EQ(skills.getCurSkillLv(101105), 5);
  EXPECT_EQ(skills.getCurSkillLv(101110), 0);

  info.jilve_value = "110100,7,110209,7";
  // 110209 and 110200 differ in the last digit alone and count as the same tactic, while 110210
  // doesn't. The 7s are the second halves of pairs, not ids.
  EXPECT_TRUE(skills.zhanfacheck("jilve", 110200));
  EXPECT_FALSE(skills.zhanfacheck("jilve", 110210));
  EXPECT_FALSE(skills.zhanfacheck("jilve", 7));
  EXPECT_FALSE(skills.zhanfacheck("zhanfa", 110200));
}

}  // namespace
}  // namespace model
