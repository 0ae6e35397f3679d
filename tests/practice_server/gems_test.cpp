#include "command_fixture.h"

namespace practice {
namespace {

using GemsServerTest = CommandTest;

TEST_F(GemsServerTest, AGemOfTheFirstLevelCannotBeItsOwnMaterial) {
  role("gems") = "20017,1,10";
  EXPECT_EQ(send("s_gem_uplv&itemid=20017&t=4&usemoney=0")["ret"], 5);
  EXPECT_EQ(role("gems"), "20017,1,10");
  EXPECT_EQ(send("s_gem_uplv&itemid=20017&t=4&usemoney=1")["needmoeny"], 10);
  EXPECT_EQ(role("gems"), "20027,1,0");
}

TEST_F(GemsServerTest, FromLevel30ARoleHasATokenAndItsFirstWings) {
  for (const char* key : {"tokeni", "zbWings"}) role(key) = Json::array();
  for (const auto& [level, owned] : {std::pair{29, 0u}, {30, 1u}, {31, 1u}}) {
    role("level") = level;
    const Json data = send("getGameData");
    EXPECT_EQ(std::pair(data["tokeni"].size(), data["zbWings"].size()),
              (std::pair<std::size_t, std::size_t>(owned, owned)));
  }
}

}  // namespace
}  // namespace practice
