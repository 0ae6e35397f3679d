/*
 * Plays the arena commands against a copied practice world: challenges for rank, the team's weekly
 * points and the exchange of goods. What one command changes is read back through another, or
 * through the player's own record, and the clock is set by hand where a deadline matters.
 */
#include "command_fixture.h"

namespace practice {
namespace {

using ArenaServerTest = CommandTest;

TEST_F(ArenaServerTest, AWinSwapsThePlacesAndTheHolderReadsOfIt) {
  send("s_rodeo_open&t=1");
  Json record;
  // A challenge can be lost, and only a won one carries "addsw", so it gets five tries. The list
  // is fetched anew each time, and the opponent's id is the second field of its last entry.
  for (int tries = 0; tries < 5 && !record.contains("addsw"); ++tries) {
    const std::string list = send("s_rodeo_open&t=1")["list"];
    const std::string next(core::split(core::split(list, '|').back(), ',')[1]);
    record = send("s_rodeo_individual&btzsid=" + next);
  }
  ASSERT_TRUE(record.contains("addsw"));
  EXPECT_EQ(send("s_rodeo_open&t=1")["myrank"], record["nowrank"]);
  EXPECT_EQ(record["nowrank"], 36);

  beNew();
  role("username") = "新丁";
  send("s_rodeo_individual&btzsid=10002");
  player = &world.player("veteran");
  const Json newest = send("s_rodeo_log&t=1")["log"][0];
  EXPECT_EQ(newest["tzname"], "新丁");
  EXPECT_EQ(newest["jieguo"], 1);
}

TEST_F(ArenaServerTest, TheTeamsPointsBecomeLastWeeksOnSundayAtNine) {
  // The fixture's day starts at eight in the morning, so 13 hours on is 21:00.
  const std::int64_t sunday = 20'002 * DAY + 13 * HOUR;
  now = sunday - 1;
  EXPECT_EQ(send("s_rodeo_zudui_open")["currscore"], 420);
  const std::string mailbox = player->kept["mail"].dump();
  now = sunday;
  const Json week = send("s_rodeo_zudui_open");
  EXPECT_EQ(week["currscore"], 0);
  EXPECT_EQ(week["befscore"], 420);
  EXPECT_NE(player->kept["mail"].dump(), mailbox);
}

TEST_F(ArenaServerTest, AGoodIsSoldOnceAndItsNumberNeverReturns) {
  send("s_rodeo_reexc&t=2");
  EXPECT_EQ(send("s_rodeo_exc&id=1")["ret"], 0);
  EXPECT_NE(send("s_rodeo_exc&id=1")["ret"], 0);
  // Between the purchases the goods are renewed, so number 2 is refused although nobody bought it.
  EXPECT_EQ(send("s_rodeo_reexc&t=1")["needmoney"], 200);
  EXPECT_NE(send("s_rodeo_exc&id=2")["ret"], 0);
}

}  // namespace
}  // namespace practice
