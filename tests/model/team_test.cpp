/*
 * Checks the team table: loading replaces the rows, lookups go by player id, and the array comes
 * out in the order of friends.
 */
#include "model/team.h"

#include <gtest/gtest.h>

namespace model {
namespace {

TEST(TeamTest, TheTableCountsWhomItAddsAndOrdersThemAsFriends) {
  TeamLibQV team;
  // This row must vanish with the load.
  team.list1.emplace_back();
  const auto rows = core::Fields(platform::Json::parse(R"({"list":[
      {"sid":1,"level":80,"username":"甲"}, {"sid":2,"level":10,"vip":1,"username":"乙"},
      {"sid":3,"level":81,"username":"丙"}, {"sid":3,"level":79,"username":"丁","zdl":9.8}]})"))
                        .list("list");
  team.loadFromObject(rows);
  EXPECT_TRUE(team.list1.empty());
  std::string order;
  for (const TeamData& member : team.getItemArray()) order += member.username;
  // The vip comes first in spite of level 10, then the higher level. The second row of player 3
  // has replaced the first, so 79 stands behind 80.
  EXPECT_EQ(order, "乙甲丁");
  EXPECT_EQ(team.getItem("3")->zhanli, 9);

  EXPECT_EQ(team.getTotal(), 4) << "a second row of the same player counts";
  team.setItem("4", {});
  team.removeItem("1");
  team.removeItem("1");
  EXPECT_EQ(team.getTotal(), 3);
  EXPECT_EQ(team.id2name(2), "乙");
  EXPECT_EQ(team.id2name(1), std::nullopt);
}

}  // namespace
}  // namespace model
