/*
 * Feeds server replies and tables to the parts of a town, namely its placed items, buildings and
 * bosses, and checks what is kept of them. The replies are comma lists split by bars, and moments
 * in them become seconds left by subtracting the fixture's ServerTime of 1000. Town events are
 * gathered in sent, so a test can also tell whether a change was announced. Random choices take
 * their numbers from rolls(), which makes the outcomes fixed.
 */
#include "model/town/home.h"

#include "core/town_events.h"
#include "model/records.h"
#include "model/town/bosses.h"
#include "support/rolls.h"
#include "support/town_fixture.h"

namespace model {
namespace {

struct HomeTest : TownFixture {
  MapBossXmlLib& bosses = MapBossXmlLib::getInstance();
  std::string sent;

  // Boss 7 has rewards for its second and fourth count but none for the first and third, and boss
  // 8 has none at all. The two stand in lists 1 and 2, while list 3 holds just boss 8.
  HomeTest() {
    keys.ServerTime = 1000;
    events.watch = [this](std::string_view type) { sent += std::string(type) + " "; };
    readDocument(R"(<main><bosslist>
          <boss_list1>7,8</boss_list1><boss_list2>7,8</boss_list2><boss_list3>8</boss_list3>
          <boss><bossid>7</bossid><name>白虎</name><count1>10</count1><count2>20</count2>
                <count3>30</count3><count4>40</count4>
                <items2><item id="450" count="3" rate="100"/><item id="12" count="1" rate="0"/></items2>
                <items4><item id="9" count="1" rate="50"/><item id="8" count="2" rate="50"/></items4>
          </boss>
          <boss><bossid>8</bossid><name>玄武</name></boss></bosslist></main>)",
                 [this](auto document) { bosses.init(document); });
  }
};

TEST_F(HomeTest, OneReplyFillsTheTown) {
  // Both values are set beforehand to show that the reply resets them.
  shared.kuang_count = 3;
  root.isFriend = true;
  root.setHomeData(fields(R"({"bgid": 4, "bgkey": "k1", "stime": 1000,
      "chardata": [{"cid": 5, "cname": "阿福"}],
      "csbg": "k1,501,1,1060|,502,1,0|k2,503,0,3600|k3,504,1,0|k4,505,1,20",
      "mapboss": "1,12,7,1500,90,100,2,31,32|2,12,8,1500,1,1,0|3,12,8,1500,1,1,0|2,0,8,1,1,1,0"})"));
  EXPECT_FALSE(root.isFriend);
  EXPECT_EQ(me.map->bgid, 4);
  EXPECT_EQ(shared.kuang_count, 0);
  EXPECT_EQ(me.mancount, 1);

  const BgLib& placed = *me.bglib;
  ASSERT_EQ(placed.list.size(), 4u) << "one has no key";
  // The item is in use and ends at 1060, so 60 seconds are left.
  EXPECT_EQ(placed.getBgTime(), "00:01:00");
  EXPECT_EQ(placed.find("k2")->endtime, 3600) << "it isn't used yet, so its time stands still";
  EXPECT_EQ(placed.find("k3")->endtime, 0);
  // The end at 20 lies before 1000; the time left becomes 1 and not a negative number.
  EXPECT_EQ(placed.findByIdEx(505)->endtime, 1) << "long over";
  EXPECT_TRUE(placed.findById(501));
  // 503 is in the list but not in use, and findById() doesn't return it.
  EXPECT_FALSE(placed.findById(503));

  const MapBossLib& standing = *me.bosslib;
  // 1500 - 1000 = 500 seconds are left. The 2 after the two health values counts the messages that
  // follow, here 31 and 32.
  EXPECT_EQ(standing.getBoss1()->endtime, 500);
  EXPECT_EQ(standing.getBoss1()->msgarray, "31,32");
  EXPECT_EQ(standing.getBoss1()->bossdata->name, "白虎");
  EXPECT_FALSE(standing.getBoss2()) << "the third boss takes its place";
  EXPECT_EQ(standing.getBoss3()->bossid, 8);
  // Four entries give three events: the last one has a 0 in its second field and adds no boss.
  EXPECT_EQ(sent, "boss_add boss_add boss_add ");
}

TEST_F(HomeTest, ABossLeavesItsPlaceOnce) {
  MapBossLib town;
  town.loadData("2,12,7,0,1,1,0");
  EXPECT_TRUE(town.isHaveBoss());
  sent.clear();
  // No boss stands at place 1, so nothing is removed and no event is sent.
  EXPECT_FALSE(town.deleteData(1));
  EXPECT_EQ(sent, "");
  EXPECT_TRUE(town.deleteData(2));
  EXPECT_FALSE(town.deleteData(2));
  EXPECT_EQ(sent, "boss_delete ");
  EXPECT_FALSE(town.isHaveBoss());
}

TEST_F(HomeTest, WhatTheTownUsesRunsOut) {
  MapData& town = made(me.map);
  town.bgkey = "sky";
  // Two buildings stand on "shed" and the town's ground is "sky"; "tree" and "lamp" are used by
  // nothing.
  for (const char* mine : {"kuang", "famu"}) town.builds[mine].buildkey = "shed";
  BgLib placed;
  placed.setData("tree,1,0,5|sky,2,0,10|shed,3,0,20|lamp,4,0,1");
  EXPECT_EQ(placed.timedown(9), std::vector<std::int32_t>{});
  // 20 - 9 - 9 = 2.
  EXPECT_EQ(placed.find("shed")->endtime, 2) << "once for each building that stands on it";
  // The second call takes sky from 1 and shed from 2 to below zero. Their ids are returned and
  // they leave the list, while the unused two keep their time.
  EXPECT_EQ(placed.timedown(9), (std::vector<std::int32_t>{2, 3}));
  EXPECT_EQ(placed.list.size(), 2u);
  EXPECT_EQ(placed.find("tree")->endtime, 5);
}

TEST_F(HomeTest, ListsTellOfTheBuildingsInAFixedOrder) {
  MapData town;
  for (const char* kind : {"kuang", "fangwu", "yangzhi"}) {
    town.builds[kind].maxlevel = 2;
    town.builds[kind].userlevel = {"1", "5", "9"};
  }
  // The time left is 1090 - 1000 = 90. The name at the end has no time and is passed over.
  town.setBuildTime("kuang,1090,famu");
  town.setBuildData(fields(R"({"kuang": 1, "yangzhi": 0, "csduration": "70,71",
                              "moneybuild": "11,a,12,b,0,,0,,15,e"})"));
  EXPECT_EQ(town.getBuildData("kuang")->duration, 70);
  EXPECT_EQ(town.getBuildData("kuang")->buildtime, 90);
  EXPECT_EQ(town.getBuildData("fangwu")->duration, 0) << "the reply doesn't name it";
  EXPECT_EQ(town.getBuildData("yangzhi")->duration, 0) << "the list is too short for it";
  // The second pair belongs to fangwu by its position, whether or not the reply names the
  // building.
  EXPECT_EQ(town.getBuildData("fangwu")->buildkey, "b");
  EXPECT_EQ(town.getBuildData("yangzhi")->buildkey, "") << "an empty pair came first";
  EXPECT_EQ(town.getBuildData("caifeng"), nullptr);

  // A building can be raised if the player's level reaches the entry of userlevel after the one
  // for its present level. The mine is at level 1 and needs entry 2, which is 9; the house is at
  // level 0 and needs entry 1, which is 5.
  const auto enabled = [&] {
    town.setBuildEnable();
    std::string kinds;
    for (const auto& [kind, building] : town.builds)
      if (building.canbuild) kinds += kind + " ";
    return kinds;
  };
  me.info.level = 5;
  EXPECT_EQ(enabled(), "fangwu ") << "the mine asks for level 9, and nobody trains without a house";
  me.info.level = 9;
  town.getBuildData("fangwu")->level = 1;
  EXPECT_EQ(enabled(), "fangwu kuang yangzhi ");
  // Level 2 is the maxlevel, so the mine drops out.
  town.getBuildData("kuang")->level = 2;
  EXPECT_EQ(enabled(), "fangwu yangzhi ");
  // In a friend's town nothing can be built, whatever the levels are.
  root.isFriend = true;
  EXPECT_EQ(enabled(), "");
  town.setBuildData(fields(R"({"yangzhi": 1, "moneybuild": ""})"));
  EXPECT_EQ(town.getBuildData("yangzhi")->duration, 1) << "of another's town less is told";
  EXPECT_EQ(town.getBuildData("yangzhi")->buildkey, "0");
}

TEST_F(HomeTest, BossesAndTheirRewardsAreDrawn) {
  EXPECT_EQ(MapBossXmlLib::Boss(), bosses.getBoss(9));
  // The list is "7,8", so the numbers below 0.5 choose the first boss.
  EXPECT_EQ(bosses.getRandBoss(1, rolls({0.49}))->bossid, 7);
  EXPECT_EQ(bosses.getRandBoss(1, rolls({0.5}))->bossid, 8);
  EXPECT_EQ(bosses.getRandBoss(2, rolls({0.99}))->bossid, 7) << "the last never comes";
  EXPECT_EQ(bosses.getRandBoss(3, rolls({0.99}))->bossid, 8);
  bosses.bosslist3 = {""};
  EXPECT_EQ(bosses.getRandBoss(3), nullptr);
  bosses.bosslist3.clear();
  EXPECT_EQ(bosses.getRandBoss(3), nullptr) << "the table was never read";

  const MapBossXmlData& tiger = *bosses.getBoss(7);
  // 39 is beyond the 20 of the second reward, but that reward isn't given again in its place.
  EXPECT_EQ(tiger.getItems(19), "");
  EXPECT_EQ(tiger.getItems(20), "450,3");
  EXPECT_EQ(tiger.getItems(39), "");
  // Both rates are 50. Item 9 takes the first number and misses with 0.5, and item 8 takes the
  // second and is drawn with 0.49.
  EXPECT_EQ(tiger.getItems(40, rolls({0.5, 0.49})), "8,2");
}

}  // namespace
}  // namespace model
