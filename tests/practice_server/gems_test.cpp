/*
 * Sends gem and wing commands to the fixture's player and checks both the reply and what his role
 * stores afterwards.
 */
#include "command_fixture.h"

namespace practice {
namespace {

using GemsServerTest = CommandTest;

TEST_F(GemsServerTest, AGemOfTheFirstLevelCannotBeItsOwnMaterial) {
  role("gems") = "20017,1,10";
  EXPECT_EQ(send("s_gem_uplv&itemid=20017&t=4&usemoney=0")["ret"], 5);
  EXPECT_EQ(role("gems"), "20017,1,10");
  // Payment replaces the missing material: the gem turns from 20017 into 20027 and its third
  // number falls from 10 to 0.
  EXPECT_EQ(send("s_gem_uplv&itemid=20017&t=4&usemoney=1")["needmoeny"], 10);
  EXPECT_EQ(role("gems"), "20027,1,0");
}

TEST_F(GemsServerTest, FromLevel30ARoleHasItsFirstWingsAndFindsOneTokenInTheMail) {
  beNew();
  for (const auto& [level, owned] : {std::pair{29, 0u}, {30, 1u}, {31, 1u}}) {
    role("level") = level;
    EXPECT_EQ(send("getGameData")["zbWings"].size(), owned);
    send("opengiftall");
    EXPECT_EQ(role("tokeni").size(), owned);
  }
}

}  // namespace
}  // namespace practice
