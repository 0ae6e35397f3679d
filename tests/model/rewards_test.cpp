/*
 * Checks the readers that turn reward texts into lists of kind, id and count. Damaged entries are
 * left out without an error.
 */
#include "model/rewards.h"

#include <gtest/gtest.h>

namespace model {
namespace {

using Rewards = std::vector<Reward>;
const Reward COINS{"coin", 0, 500}, SCROLLS{"pack", 21104, 5};

TEST(RewardsTest, WhatCannotBeReadIsLeftOutAndTheRestStays) {
  // Commas alone also separate entries, three parts at a time. An entry needs a kind, an id and a
  // positive count, and a count too large becomes 2147483647.
  const std::pair<const char*, Rewards> cases[] = {
      {"coin,0,500|pack,21104,5", {COINS, SCROLLS}},
      {"coin,0,500,pack,21104,5", {COINS, SCROLLS}},
      {"coin,,500,", {COINS}},
      {"coin,500||pack,21104,5|", {SCROLLS}},
      {"coin,0,-5|money,0,many|,0,5|pack,21104,5,gem", {SCROLLS}},
      {"coin,0,99999999999999999999", {{"coin", 0, 2147483647}}},
      {"", {}},
  };
  for (const auto& [text, wanted] : cases) EXPECT_EQ(readRewards(text), wanted) << text;
}

TEST(RewardsTest, ADamagedTierDoesNotShiftTheOthers) {
  // Underscores divide the tiers. The unreadable middle one stays as an empty list, so the third
  // keeps its index.
  EXPECT_EQ(readRewardTiers("coin,0,500_oops_pack,21104,5|coin,0,500"),
            (std::vector<Rewards>{{COINS}, {}, {SCROLLS, COINS}}));
  EXPECT_TRUE(readRewardTiers("").empty());
}

TEST(RewardsTest, PairsCountOnlyWhenNoneIsBroken) {
  // Pairs hold id and count, and each becomes a "pack" reward.
  EXPECT_EQ(readItemPairs("21104,5,7,1"), (Rewards{SCROLLS, {"pack", 7, 1}}));
  for (const char* text : {"", "21104", "21104,5,7", ","})
    EXPECT_EQ(readItemPairs(text), Rewards{}) << text;
}

}  // namespace
}  // namespace model
