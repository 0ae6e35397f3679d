/*
 * Checks two role commands by the text they send, and the renaming also by what its reply changes
 * in the player's record.
 */
#include "features/role/commands.h"

#include "support/command_fixture.h"

namespace {

using RoleCommandsTest = CommandFixture;

TEST_F(RoleCommandsTest, TheOlderNamingChangesNothingWithoutANameInItsReply) {
  me.info.myName = "old";
  me.info.money = 100;
  // An error number, an error beside a name, and a name under username instead of useranme: none
  // of them may change the record.
  for (const char* reply : {R"({"errorNum":5000})", R"({"error":1,"useranme":"new","money":9})",
                            R"({"username":"new","money":9})"}) {
    role::reBuluoName("a&b", 2, 5);
    EXPECT_EQ(commands(), "type=3000&name=a%26b&ac=modifyName&t=2&face= ");
    answer(reply);
    EXPECT_EQ(std::pair(me.info.myName, me.info.money), std::pair(std::string("old"), 100.0));
  }

  role::reBuluoName("new", 1, 5);
  role::set_setch(1, 103);
  EXPECT_EQ(commands(), "type=3000&name=new&ac=modifyName&t=1&face=5 setch&ctype=1&cid=103 ");
  // Clears the events so far, so that those checked below come from the reply.
  sent();
  answer(R"({"useranme":"new","money":9,"face":5,"cretime":77})");
  EXPECT_EQ(me.info.myName + me.info.headUrl + me.info.cjTime, "new577");
  // The reply's money is the price and not the new balance: 100 - 9 = 91.
  EXPECT_EQ(me.info.money, 91);
  EXPECT_TRUE(sent().ends_with(
      "buluoNewName FirstNewName FIRST_ENTER_TALK_STEP_5 HeadCountChange updateLeftUpFaceImage "));
}

}  // namespace
