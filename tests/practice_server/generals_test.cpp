#include "command_fixture.h"
#include "practice_server/rules/worn_gear.h"

namespace practice {
namespace {

using GeneralsRulesTest = CommandTest;

TEST_F(GeneralsRulesTest, WhatTheRulesForbidIsRefusedWithItsCode) {
  const std::pair<const char*, int> cases[] = {
      {"get_wj&itemid=15011", 4},
      {"wj_lf&id=601", 3},
      {"wj_smriti&id=601&needid=602", 1},            // he is deployed
      {"wj_smriti&id=3002&needid=607", 1},           // the heir is at his cap
      {"wj_zb_wear&id=1012&place=1&wj_id=605", 1},   // an advisor's helmet opens with grade 2
      {"s_wj_mertok&wjid=3002&count=1&isuse=1", 1},  // the top office
      {"s_wjstu_uplv&wjid=3002&stuid=5", 1},         // the top level
      {"bgxl&t=2&itemid=20215", 1},                  // a tactic that he hasn't learnt
  };
  for (const auto& [command, ret] : cases) EXPECT_EQ(send(command)["ret"], ret) << command;
  EXPECT_TRUE(findRow(role("wujiang"), 607));

  send("wj_xz&id=602");
  send("wj_xz&id=603");
  send("wj_sz&id=607");
  needRow(role("wujiang"), 606)["itemid"] = 11012;
  EXPECT_EQ(send("wj_sz&id=606")["ret"], 4029);
  role("wjopos")[0] = 2;
  EXPECT_EQ(send("wj_sz&id=602")["ret"], 4028);
}

TEST_F(GeneralsRulesTest, AGemThatCraftingSetsCountsUntilItsPieceComesOff) {
  send("wj_xz&id=605");
  const int force = needRow(role("wujiang"), 602)["wuLi"];
  needRow(role("wjzb"), 353)["bs"] = "20019,0,0,0";
  EXPECT_GT(newsOfWearer(*player, 602)["wjwuLi"], force);
  EXPECT_EQ(send("wj_zb_off&wj_id=602&zbid=353&place=2")["wjwuLi"], force - 70);
}

}  // namespace
}  // namespace practice
