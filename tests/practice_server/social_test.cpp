/*
 * Plays out friendship, hiring and mail by sending commands and reading the replies, with direct
 * changes to the role where a state would take long to reach. Replies carry a ret code, and most
 * tests send the same command again after a change of state to see another code.
 */
#include <set>

#include "practice_server/command_fixture.h"
#include "practice_server/rules/mail.h"
#include "practice_server/rules/people.h"

namespace practice {
namespace {

using SocialTest = CommandTest;

TEST_F(SocialTest, EveryMadeUpRoleHasANameOfHisOwnAndCanBeFought) {
  for (int n = 0; n < 330; ++n) addPerson(world, 1);
  std::set<Json> names;
  // A set drops duplicates, so its size equals the number of roles only if no two share a name.
  for (const Player* each : world.roles()) names.insert(each->role.at("username"));
  EXPECT_EQ(names.size(), world.roles().size());
  for (int sid = FIRST_PERSON_ID; sid < FIRST_PERSON_ID + PEOPLE_AT_START; ++sid)
    EXPECT_EQ(send("s_user_qiecuo&qcid=" + std::to_string(sid))["ret"], 0) << sid;
}

TEST_F(SocialTest, APlayedRoleHasToAnswerAndThreeFriendsFulfilTheTask) {
  // If the request is refused, the id stays null and the confirmation below fails instead of this
  // line.
  const Json id =
      send("fd_add&otherid=10001")["ret"] == 0 ? send("fd_appmsg")["list"][0]["id"] : Json();
  EXPECT_EQ(send("fd_add&otherid=10001")["ret"], 4);
  beNew();
  EXPECT_EQ(send("fd_confirm&otherid=10002&status=1&id=" + id.dump())["list"]["hot"], 1);
  while (role("level") < 5) gainExperience(*player, 100);
  // Tasks in state 1 are counted before and after the last friend, so others that already stand
  // there don't disturb the result.
  const auto fulfilled = [this] {
    return std::ranges::count_if(send("s_task_list")["taski"],
                                 [](const Json& task) { return task.at("taskstau") == 1; });
  };
  send("fd_add&otherid=30001");
  const auto before = fulfilled();
  send("fd_add&otherid=30003");
  EXPECT_EQ(fulfilled(), before + 1);
}

TEST_F(SocialTest, TwoCanBeHiredUntilTheNextMorning) {
  // Both the kept list and the role's own field are emptied, so that the two hires below fill the
  // two places.
  player->kept["hired"].clear();
  role("szsids") = "";
  EXPECT_EQ(send("fd_gy&fid=30025")["ret"], 2);
  send("fd_gy&fid=10003");
  EXPECT_EQ(send("fd_gy&fid=10003")["ret"], 3);
  EXPECT_TRUE(send("fd_gy&fid=30024")["szsids"].get<std::string>().ends_with(",10003,30024"));
  EXPECT_EQ(send("fd_gy&fid=30027")["ret"], 1);
  now += DAY;
  // Yesterday's pair is gone: the new hire stands first and the second place is 0 again.
  EXPECT_TRUE(send("fd_gy&fid=30027")["szsids"].get<std::string>().ends_with(",30027,0"));
}

TEST_F(SocialTest, AMailIsToldOnceAndKeepsItsGearUntilThereIsRoom) {
  beNew();
  postMail(*player, now, {"t", "c", {Good::item(11141, 2)}});
  EXPECT_EQ(send("fd_list")["isemail"], 1);
  EXPECT_FALSE(send("fd_list").contains("isemail"));
  // The mail holds two pieces, so one place is too few. The deletion in between must spare it, or
  // the next opening would have nothing to give.
  role("bagmax") = 1;
  EXPECT_EQ(send("opengift&id=101")["ret"], 1);
  send("s_email_delete&t=2");
  role("bagmax") = 2;
  EXPECT_EQ(send("opengift&id=101")["itemsmd5"].size(), 2u);
  EXPECT_EQ(send("opengift&id=101")["ret"], 2);
}

}  // namespace
}  // namespace practice
