/*
 * Draws spoils straight from the rules for one kind of foe at a time, and sends smithy commands to
 * watch a price climb with use and fall back with the day. Both tests work on the fixture's
 * player, world and clock, so the commands build on one another and their order counts.
 */
#include <set>

#include "command_fixture.h"
#include "practice_server/fight/spoils.h"
#include "practice_server/rules/items.h"

namespace practice {
namespace {

struct SmithyServerTest : CommandTest {
  // The kinds of what sixty victories bring, of those that only the smithy and its crafts use.
  std::set<int> dropsOf(Foe foe) {
    const Values values = readForm("ac=s_war_getreward");
    Call call{world, *player, values, now};
    Spoils spoils;
    for (int fight = 0; fight < 60; ++fight) spoils.gather(call, 12, foe, true);
    std::set<int> kinds;
    for (const Good& good : spoils.found) {
      constexpr int CHARM = 6, RECIPE = 10;
      // Only a good without a currency is looked up, and at() throws for an id that ITEMS lacks.
      // Charms are kept by id, while all recipes fold into the one entry 10.
      const int kind = good.currency.empty() ? ITEMS.at(good.id).effect : 0;
      if (kind == CHARM || kind == RECIPE) kinds.insert(kind == CHARM ? good.id : kind);
    }
    return kinds;
  }
};

TEST_F(SmithyServerTest, BossesAloneDropCharmsAndForgingRecipes) {
  EXPECT_EQ(dropsOf(Foe::Troops), std::set<int>());
  EXPECT_EQ(dropsOf(Foe::Boss), (std::set{10, 21100}));
  EXPECT_EQ(dropsOf(Foe::Elite), (std::set{10, 21101}));
}

TEST_F(SmithyServerTest, ANewDayBringsBackTheFirstPriceOfIronAndTheFreeRefreshes) {
  for (const char* command : {"z_smelExc_mexc", "z_smelExc_mexc", "s_zb_make&ref=1"}) send(command);
  EXPECT_EQ(send("z_smelExc_mopen")["needSmel"], 1000);
  // The two exchanges have brought the price to 1000; moving the clock alone is enough for the
  // next command to answer 500.
  now += DAY;
  EXPECT_EQ(send("z_smelExc_mopen")["needSmel"], 500);
  EXPECT_EQ(send("s_zb_make&ref=0")["refnum"], 0);
}

}  // namespace
}  // namespace practice
