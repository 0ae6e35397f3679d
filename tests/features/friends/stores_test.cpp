/*
 * Tests the two stores of friends directly, without windows. Rows written as JSON go in through
 * the loaders, and the ids that come out show the order, the removals and what is kept on the
 * device. Both stores are singletons, so each test begins by entering the game.
 */
#include "core/public_data.h"
#include "model/town/friends.h"
#include "support/command_fixture.h"

namespace {

struct FriendStoresTest : CommandFixture {
  model::FriendLibQV& list = model::FriendLibQV::getInstance();
  model::FriendLib& older = model::FriendLib::getInstance();

  FriendStoresTest() { enter(); }
  // Wraps the bare array in an object, because `Fields` hands out a list by its key.
  static std::vector<core::Fields> rows(const std::string& json) {
    return core::Fields(platform::Json::parse(R"({"rows":)" + json + "}")).list("rows");
  }
  static std::string ids(const std::vector<model::FriendData>& records) {
    std::string all;
    for (const model::FriendData& record : records) all += record.id + " ";
    return all;
  }
};

TEST_F(FriendStoresTest, VipsComeFirstAndTheListEndsWithTheEntry) {
  list.loadFromObject(
      rows(R"([{"sid":1,"level":10},{"sid":2,"level":80},{"sid":3,"vip":2,"level":10}])"));
  list.addObject(rows(R"([{"sid":4,"vip":5,"level":1}])")[0]);
  EXPECT_EQ(ids(list.getItemArray()), "4 3 2 1 ");
  // The index follows the order of arrival: the fourth to come has 3, although his rank puts him
  // first in the array. Removing 3 twice below must take away one friend only.
  EXPECT_EQ(list.getItem("4")->index, 3);
  for (int again = 0; again < 2; ++again) list.removeItem("3");
  EXPECT_EQ(list.getTotal(), 3);
  tables.readAgain();
  EXPECT_EQ(list.getTotal(), 0);
}

TEST_F(FriendStoresTest, AnApplicationIsRemovedWholeWhenHeBecomesAFriend) {
  // 12 is also the end of 112, so a removal by plain text search would damage the other entry. 5
  // goes when he turns up among the friends.
  for (const char* id : {"112", "12", "5"}) list.saveapply2client(id);
  list.removeapply("12");
  list.loadFromObject(rows(R"([{"sid":5}])"));
  EXPECT_EQ(list.getApplyClient(), ",112,");
}

TEST_F(FriendStoresTest, TheOlderStorePicksAmongTheRestAndSurvivesOnTheDevice) {
  older.loadFromJSObject(
      rows(R"([{"sid":1},{"sid":1,"username":"甲","clanid":8},{"sid":2},{"sid":3}])"));
  older.loadFromJSObject2meflow(rows(R"([{"sid":2,"level":3},{"sid":9,"level":4}])"));
  // 1 came twice and counts once, which leaves 1, 2, 3 and 9.
  EXPECT_EQ(older.getTotal(), 4);
  EXPECT_EQ(ids(older.getmeflowItemArray()), "9 2 ");
  // The draw is random, but 3 is ruled out by the call, and 2 and 9 by being on the second list,
  // so only 1 remains. Ruling out 1 as well leaves nobody, and the result is null.
  EXPECT_EQ(older.getRandFriend("0", "3", "0")->id, "1");
  EXPECT_FALSE(older.getRandFriend("1", "3", "0"));

  older.save2client();
  older.loadFromClient();
  EXPECT_EQ(older.getItem("1")->toString(), "1,,0,甲,,8");
  // What comes back from the device can be looked up by id but doesn't count towards the total. 9
  // was only on the second list and doesn't come back.
  EXPECT_TRUE(older.getTotal() == 0 && !older.getItem("9"));

  for (const char* id : {"12", "34"}) older.saveFootClientData(id);
  // Emptied first, so that the ids below can only have come from the device.
  core::PublicData::getInstance().footlist.clear();
  older.loadFootClientData();
  EXPECT_EQ(core::PublicData::getInstance().footlist, ",12,34");
}

}  // namespace
