/*
 * Checks wearing, locking and selling equipment, and what a worn piece adds to the attributes. The
 * attributes are computed afresh from the player's state, so the effect of a command is the
 * difference between two calls. The sale test replaces the bag with two known pieces to make its
 * replies predictable.
 */
#include "command_fixture.h"

namespace practice {
namespace {

using EquipmentServerTest = CommandTest;

TEST_F(EquipmentServerTest, WhatCannotBeWornOrSoldIsRefused) {
  for (const char* command :
       {"s_zb_wear&id=310&index=1", "s_zb_wear&id=301&index=1", "s_zb_wear&id=9&index=1",
        "s_zb_wearoff&id=310&index=1", "s_zb_replace&oldid=310&newid=310&index=1",
        "s_zb_replace&oldid=310&newid=1001&index=1", "s_zb_replace2&oldid=301&newid=311&index=1",
        "s_zb_lock&id=9&status=1", "s_item_sell&itemid=353&count=1&t=2",
        "s_item_sell&itemid=1012&count=1&t=2"})
    EXPECT_EQ(send(command)["ret"], 1) << command;
}

TEST_F(EquipmentServerTest, APieceCountsWithItsGemsAndTheLastBonusOfItsSet) {
  send("s_token_wearoff&id=401");  // its stones would raise the gem's share by a percentage
  auto before = attributesOf(*player);
  send("s_zb_wearoff&id=309&index=9");  // 暴击+40, a gem of 统帅+39, and 4件：暴击+60
  auto after = attributesOf(*player);
  // The piece's own 40 goes, and so does the set's bonus of 60, since too few pieces of the set
  // remain.
  EXPECT_EQ(before[Attribute::Critical] - after[Attribute::Critical], 40 + 60);
  EXPECT_EQ(before[Attribute::Leadership] - after[Attribute::Leadership], 39);
  EXPECT_LT(after[Attribute::Power], before[Attribute::Power]);
}

TEST_F(EquipmentServerTest, ASaleLeavesAPieceWhoseGemsItCouldNotReport) {
  role("zb") = Json::array({needRow(role("zb"), 312), needRow(role("zb"), 1006)});
  role("gems") = "20067,3,900|20036,12,140";
  // Selling this piece gives back two gems of 20067, so the reply says 2 and not the 3 already
  // held. The other piece holds a different gem and waits for the second sale; the third finds
  // nothing to sell.
  needRow(role("zb"), 312)["bs"] = "20067,20067,0,0";
  const Json reply = send("s_zb_sell&t=3");
  EXPECT_EQ(reply["gems"], "20067,2,900");
  EXPECT_TRUE(findRow(role("zb"), 1006) && !findRow(role("zb"), 312));
  EXPECT_EQ(send("s_zb_sell&t=3")["gems"], "20036,1,140");
  EXPECT_FALSE(send("s_zb_sell&t=3").contains("ids"));
}

}  // namespace
}  // namespace practice
