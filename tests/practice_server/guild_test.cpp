/*
 * Plays through guild membership, daily duties and the guild war by sending commands and comparing
 * their codes. The steps of a test build on one another, since membership, sign-ins and war
 * entries stay in the world between commands. Time passes only when a test moves now.
 */
#include <algorithm>

#include "command_fixture.h"

namespace practice {
namespace {

struct GuildTest : CommandTest {
  int ret(const std::string& command) { return send(command)["ret"]; }
  void found() {
    ASSERT_EQ(ret("s_gang_exit"), 0);
    ASSERT_EQ(ret("s_gang_create&name=Oath"), 0);
  }
};

TEST_F(GuildTest, JoiningIsRefusedForEachOfItsReasons) {
  beNew();
  role("zheny") = 2;
  EXPECT_EQ(ret("s_gang_sign"), 10);
  for (const auto& [name, code] :
       {std::pair{"陷阵营", 1}, {"白毦卫", 2}, {"无当飞军", 3}, {"无此军", 4}, {"桃园", 0}})
    EXPECT_EQ(ret(std::string("s_gang_jiaru&gname=") + name), code) << name;
  const Json counted = send("s_gang_memberl&t=1")["gangi"]["memberc"];
  EXPECT_EQ(send("s_gang_memberl&t=2")["list"].size(), counted);
  EXPECT_EQ(ret("s_gang_warbm"), 1);
  EXPECT_EQ(ret("s_gang_bjgg&notice=x"), 1);
}

TEST_F(GuildTest, AGuildIsDissolvedOnlyWhenEmptyAndAtPeace) {
  found();
  EXPECT_EQ(ret("wekt_gang_diss"), 2027);
  const Json members = send("s_gang_memberl&t=2")["list"];
  for (const Json& member : members) send("s_gang_kick&btsid=" + member["sid"].get<std::string>());
  EXPECT_EQ(ret("s_gang_warbm"), 0);
  // Entering the war blocks the dissolution even with the members gone. A day later it succeeds,
  // and the name then gets 4, like a guild that never existed.
  EXPECT_EQ(ret("wekt_gang_diss"), 2028);
  now += DAY;
  EXPECT_EQ(ret("wekt_gang_diss"), 0);
  EXPECT_EQ(ret("s_gang_jiaru&gname=Oath"), 4);
}

TEST_F(GuildTest, TheNewDayClearsTheSignInAndTheFlags) {
  EXPECT_EQ(ret("s_gang_juanqi&flagc=4"), 1);
  // Neither 4 nor 0 is an accepted number of flags, while 10 is.
  EXPECT_EQ(ret("s_gang_juanqi&flagc=0"), 1);
  EXPECT_EQ(ret("s_gang_sign"), 0);
  EXPECT_EQ(ret("s_gang_sign"), 1);
  now += DAY;
  EXPECT_EQ(ret("s_gang_sign"), 0);
  EXPECT_EQ(send("s_gang_juanqi&flagc=10")["jqc"], 10);
}

TEST_F(GuildTest, TheScoreIsThatOfTheReplays) {
  EXPECT_EQ(ret("s_gang_warlx&numb=5&stage=1"), 2);
  now += 11 * HOUR;
  const Json war = send("s_gang_waropen");
  const std::vector<int> states = numbersOf(war["bmis"]);
  int won = 0, lost = 0;
  for (int number = 1; number <= 15; ++number) {
    const std::string replay = "s_gang_warlx&numb=" + std::to_string(number) + "&stage=";
    Json record = send(replay + "1");
    // Only fights in state 2 have a replay.
    ASSERT_EQ(record["ret"] == 0, states.at(number - 1) == 2);
    if (record["ret"] != 0) continue;
    EXPECT_EQ(send(replay + "1")["warchar"], record["warchar"]);
    // A first stage that isn't the last leaves the result to the second.
    if (record["islast"] == 0) record = send(replay + "2");
    ++(record["warresult"] == "win" ? won : lost);
  }
  EXPECT_TRUE(won > 2 && lost > 2) << won << " won, " << lost << " lost";
  // State 3 scores like a win though it has no replay: 5 wins and 2 such fights give 21.
  EXPECT_EQ(war["jifen"], 3 * (won + std::ranges::count(states, 3)));
}

}  // namespace
}  // namespace practice
