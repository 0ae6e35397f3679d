#include "support/town_fixture.h"

namespace model {
namespace {

using HouseholdTest = TownFixture;

TEST_F(HouseholdTest, ItsPeopleAreThoseWithTheLowestIds) {
  keys.ServerTime = 100;
  me.info.newcharmax = 2;
  me.info.leaderid = 3;
  me.setMan(fields(R"({"csjiehun": "3,12,160", "chardata": [
      {"cid": 12, "cname": "乙", "sex": 1, "age": 0, "xmlid": 0, "borntime": 5, "qianli2": 9,
       "shanbi_ql": 2},
      {"cid": "3", "lasttime": 6, "borntime": 5}, {"cid": 40}]})"));
  EXPECT_EQ(me.mancount, 2);
  EXPECT_EQ(me.jiehun2, 12);
  EXPECT_EQ(me.jiehuntime, 60);
  me.resetLeader();
  EXPECT_EQ(me.info.leaderid, 3);
  EXPECT_EQ(me.man[3].lasttime, 6);
  EXPECT_TRUE(std::isnan(me.man[3].power) && std::isnan(me.man[3].age()));
  const CharData& other = me.man[12];
  EXPECT_EQ(other.name, "乙");
  EXPECT_EQ(other.sex, "girl");
  EXPECT_EQ(other.age(), 1);
  EXPECT_EQ(other.xmlid, 1);
  EXPECT_EQ(other.lasttime, 5);

  me.clearMan();
  me.setMan(fields(R"({"csjiehun": "1,2,3", "chardata": []})"));
  EXPECT_EQ(me.jiehun2, 12);
  me.resetLeader();
  EXPECT_EQ(me.info.leaderid, 0);
}

}  // namespace
}  // namespace model
