/*
 * Drives tasks, bounties and names through commands, after setting the role's fields or deeds by
 * hand. A field set by hand bypasses the commands, so newsOfTasks has to run before a task's state
 * is read. Moving the clock by a day then shows what is forgotten and what lasts.
 */
#include "practice_server/command_fixture.h"

namespace practice {
namespace {

struct TasksTest : CommandTest {
  // The found row is used unchecked, so the task must be in the role's list.
  Json stateOf(int task) { return findRow(role("taski"), task, "taskid")->at("taskstau"); }
};

TEST_F(TasksTest, OnlyADoneTaskIsPaidAndTheNextOfItsChainMayBeDoneAtOnce) {
  beNew();
  EXPECT_EQ(send("s_task_reward&taskid=2001")["ret"], 1);
  // Level 12 is enough for 2002 as well, which is why it stands at 1 as soon as 2001 is paid.
  role("level") = 12;
  newsOfTasks(*player);
  EXPECT_EQ(send("s_task_reward&taskid=2001")["money"], 20);
  EXPECT_EQ(stateOf(2002), 1);
  EXPECT_EQ(send("s_task_reward&taskid=2001")["ret"], 1);
}

TEST_F(TasksTest, ANewDayForgetsTheDaysDeedsButNotTheLastingOnes) {
  send("getGameData");
  countDeed(*player, "s_war_fuben", 39);
  now += DAY;
  // The new day has to be noticed before the next deed is counted. The lasting task then sees 39 +
  // 1 = 40 deeds, the daily one just the 1 of today.
  send("getGameData");
  countDeed(*player, "s_war_fuben");
  newsOfTasks(*player);
  EXPECT_EQ(stateOf(1002), 0);
  EXPECT_EQ(stateOf(3008), 1);
}

TEST_F(TasksTest, AGemCountsInASocketToo) {
  role("gems") = "";
  newsOfTasks(*player);
  EXPECT_EQ(stateOf(2404), 0);
  // The gem sits in the second of four sockets while the bag of gems stays empty, so the socket
  // alone fulfils the task.
  role("zb")[0]["bs"] = "0,20106,0,0";
  newsOfTasks(*player);
  EXPECT_EQ(stateOf(2404), 1);
}

TEST_F(TasksTest, TheThirdHandInBringsNewBountiesAndWhatIsNotDueIsRefused) {
  const std::string handIn = "s_taskxs_getreward&t=1&taskid=";
  EXPECT_EQ(send(handIn + "2")["ret"], 3);
  EXPECT_EQ(send("s_taskxs_getreward&t=2")["ret"], 5);
  EXPECT_EQ(send("s_taskxs_getreward&t=3")["ret"], 5);
  // The first hand-in brings no new bounties; the third, below, brings three. Handing in the same
  // one twice is refused in between and doesn't count.
  EXPECT_FALSE(send(handIn + "1").contains("taskInfo"));
  EXPECT_EQ(send(handIn + "1")["ret"], 5);
  EXPECT_TRUE(send(handIn + "2&replace=1").contains("repItem"));

  role("gems") = "20026,12,0";
  Json third = send(handIn + "6");
  EXPECT_EQ(third["gem"], "20026,12");
  EXPECT_FALSE(third.contains("items"));
  EXPECT_EQ(third["wcNum"], 101);
  EXPECT_EQ(third["taskInfo"].size(), 3);
}

TEST_F(TasksTest, ANewDayOpensTheBoardThatTheLastRewardHasClosed) {
  player->kept["bounties"].update({{"isget", 1}, {"reNum", 6}});
  EXPECT_EQ(send("s_taskxs_open")["isget"], 1);
  now += DAY;
  const Json board = send("s_taskxs_open");
  EXPECT_FALSE(board.contains("isget"));
  EXPECT_EQ(board["reNum"], 0);
  EXPECT_EQ(board["wcNum"], 0);
}

TEST_F(TasksTest, ANewNameMustBeFreeAndOfTheRightForm) {
  // Want of money is answered with 1 too, so the purse is filled first to let the names alone
  // decide.
  role("money") = 5000;
  for (const std::string name : {"abc", "abcdefghijklm", "ab,cd", "ab|cd", "关山月"})
    EXPECT_EQ(send("s_rename&rename=" + name)["ret"], 1) << name;
  EXPECT_EQ(send("s_rename&rename=abcd")["needmoney"], 5000);
  // This name has the right form, but the first renaming took the whole 5000.
  EXPECT_EQ(send("s_rename&rename=efgh")["ret"], 1);

  beNew();
  EXPECT_EQ(send("modifyName&t=1&face=1&camp=1&name=abcd")["error"], 1);
  // A first name isn't refused for its separators: comma and bar are turned into their wide forms,
  // which can't split a stored list.
  EXPECT_EQ(send("modifyName&t=1&face=1&camp=1&name=ab,c|d")["useranme"], "ab，c｜d");
}

}  // namespace
}  // namespace practice
