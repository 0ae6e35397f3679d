/*
 * Covers the guild campaign and its replays, the formation of 64 layers and digging in the mine.
 * The tests send commands in the order a player would, and move the clock or write the kept state
 * directly where playing up to that point would take too long.
 */
#include "command_fixture.h"

namespace practice {
namespace {

using CampaignServerTest = CommandTest;

TEST_F(CampaignServerTest, EveryReplayEndsAsItsRowSays) {
  const Json log = send("s_sjtz_jqzk")["log"];
  ASSERT_EQ(log.size(), 6u);
  for (const Json& row : log) {
    const std::string replay = "s_sjtz_cklx&vtime=" + row["tztime"].get<std::string>() + "&stage=";
    // A replay comes stage by stage until "islast" is set, and only its last record is held
    // against the row. at() throws if the field is absent, so a refused command ends the test
    // instead of looping for ever.
    Json record = send(replay + "1");
    for (int stage = 2; record.at("islast") == 0; ++stage)
      record = send(replay + std::to_string(stage));
    EXPECT_EQ(record["warresult"] == "win", row["jieguo"] == 1);
    EXPECT_EQ(record["fbname"], row["fbname"]);
  }
}

TEST_F(CampaignServerTest, AGuildDeclaresOnceADay) {
  EXPECT_EQ(send("s_sjtz_bm")["ret"], 2);
  EXPECT_EQ(send("s_fuben_reward")["issjtzr"], 1);
  EXPECT_EQ(send("s_sjtz_xz&fbid=5&stageid=5")["ret"], 0);
  EXPECT_EQ(role("flagc"), 300);
  EXPECT_EQ(send("s_sjtz_bm")["ret"], 3);
  // From eight in the morning this is 21:00 of the same day, so the second declaration is refused;
  // eight hours later it is 05:00 of the next day and allowed.
  now += 13 * HOUR;
  EXPECT_EQ(send("s_sjtz_xz&fbid=1&stageid=1")["ret"], 7);
  now += 8 * HOUR;
  EXPECT_EQ(send("s_sjtz_xz&fbid=1&stageid=1")["ret"], 0);
}

TEST_F(CampaignServerTest, EveryLayerOfTheFormationCanBeFoughtAndTheLastEndsIt) {
  for (int id = 1; id <= 64; ++id) {
    // The layer is set by hand, so each fight takes place whether or not the one before was won.
    player->kept["formation"]["id"] = id;
    EXPECT_TRUE(send("z_bgz_war&t=1").contains("warresult")) << id;
  }
  player->kept["formation"].update({{"id", 64}, {"maxStage", 64}, {"lastwin", 0}});
  EXPECT_EQ(send("z_bgz_war&t=2")["lastwin"], 1);
  EXPECT_NE(send("z_bgz_war&t=1")["ret"], 0);
  EXPECT_EQ(send("z_bgz_restage")["id"], 1);
}

TEST_F(CampaignServerTest, ADigEndsAfterFourHoursAndOthersSeeItMeanwhile) {
  ASSERT_EQ(send("kuang_wa&k_index=50&k_place=2")["info"], "no");
  Player* const digger = std::exchange(player, &world.player("neighbour"));
  EXPECT_EQ(send("kuang_login&k_index=50")["info"]["2"]["uname"], "关山月");
  // An hour past the four of a dig: the place is free, and curr_time below is that one hour.
  now += 5 * HOUR;
  EXPECT_TRUE(send("kuang_login&k_index=50")["info"].empty());
  player = digger;
  EXPECT_EQ(send("kuang_chk_end")["curr_time"], HOUR);
  EXPECT_EQ(player->kept["mail"]["box"].back()["itemInfo"], "pack,26055,16");
}

}  // namespace
}  // namespace practice
