/*
 * Checks the bag's rows from arrival to removal: the setters turn JSON rows or packed text into
 * one list, lookups and counts read that list, and adding or spending changes it. An item's
 * definition decides whether a row is kept, and gives gear its score and level.
 */
#include "model/bag.h"

#include <gtest/gtest.h>
#include <limits>

#include "support/documents.h"

namespace model {
namespace {

struct BagTest : testing::Test {
  // Declared before the bag, so it is built first and outlives it.
  Catalogue catalogue;
  PackItemLibQV bag;

  static std::vector<core::Fields> rows(std::string_view list) {
    return core::Fields(platform::Json::parse(R"({"rows":)" + std::string(list) + "}"))
        .list("rows");
  }
};

TEST_F(BagTest, GearTakesItsScoreAndLevelFromItsDefinition) {
  // The row's own score 500 and count 9 give way to 953 and 1, and `sxv` comes on top: 953 + 7 =
  // 960. The row of the unknown item 99, the null and the 5 are dropped.
  bag.setData(rows(R"([{"itemkey": 31, "itemid": "12111", "id": 31, "score": 500, "sxv": 7,
                        "islock": 1, "itemcount": 9, "zd4": 3, "anjin": "1,2|3,4"},
                       {"id": 32, "itemid": 99}, null, 5])"));
  ASSERT_EQ(bag.list.size(), 1U);
  const PackItemDataQV& row = *bag.list[0];
  EXPECT_EQ(row.itemkey, "31");
  EXPECT_EQ(row.score, 953);
  EXPECT_EQ(row.NewScore(), 960);
  EXPECT_EQ(row.level, 105);
  EXPECT_EQ(row.itemcount, 1);
  EXPECT_EQ(row.is_lock, 1);
  EXPECT_EQ(row.zd4, 3);
  EXPECT_EQ(row.bs, "0,0,0,0");
  EXPECT_EQ(row.anjin, "1,2|3,4");
}

TEST_F(BagTest, TokensAreRefinedAsFarAsTheirKindAllows) {
  bag.setPackLunhunData(rows(R"([{"id": 5, "tokid": 21103, "stone": "0,0,0,0,0,0,0", "isuse": 1},
                                 {"id": 6, "tokid": 21106}, {"id": 7, "tokid": 21104}])"));
  ASSERT_EQ(bag.list.size(), 3U);
  EXPECT_EQ(bag.list[0]->maxrefinec, 10);
  EXPECT_EQ(bag.list[1]->maxrefinec, 8);
  EXPECT_EQ(bag.list[2]->maxrefinec, 0);
  EXPECT_EQ(bag.list[0]->level, 1);
  EXPECT_EQ(bag.findBykey("5"), bag.list[0]);
  EXPECT_EQ(bag.getItembyphpid(6, ShopItemDataQV::TOKEN), bag.list[1]);
  // Without the kind, the search passes over tokens.
  EXPECT_EQ(bag.getItembyphpid(6), nullptr);
}

TEST_F(BagTest, StacksComeAsTextAndGemsFirst) {
  bag.setBaoshiData("20016,4,120|");
  bag.setOldPackData("21100,2|20016,9|99,1|21103|21106,many");
  bag.setOldPackData("");
  ASSERT_EQ(bag.list.size(), 5U);
  EXPECT_EQ(bag.list[0]->baoshiExp, 120);
  EXPECT_EQ(bag.list[0]->getBaoshiLv(), 1);
  // The gem stack's 4 is the answer, neither the pack's 9 nor the sum of 13.
  EXPECT_EQ(bag.getCountByItemid(20016), 4);
  EXPECT_EQ(bag.getCountByItemid(21103), 0);
  EXPECT_TRUE(bag.checkPackItemCount(21100, 2));
  EXPECT_FALSE(bag.checkPackItemCount(21100, 3));
  EXPECT_FALSE(bag.checkPackItemCount(99, 0));
}

TEST_F(BagTest, StacksGrowAndShrinkAndGoWhenNothingIsLeft) {
  EXPECT_EQ(bag.addItemOld(21100, 5), 5);
  EXPECT_EQ(bag.addItemOld(21100, 2), 7);
  const PackItemLibQV::Row shown = bag.getItem(21100);
  EXPECT_EQ(bag.spendItem(21100, 4), 3);
  EXPECT_EQ(bag.spendItem(20016, 4), 0);
  EXPECT_EQ(bag.list.size(), 1U);
  EXPECT_EQ(bag.spendItem(21100, 4), 0);
  EXPECT_TRUE(bag.list.empty());
  // The row has left the list, but this pointer still holds it, with 3 - 4 stopped at 0.
  EXPECT_EQ(shown->itemcount, 0);

  constexpr std::int32_t MOST = std::numeric_limits<std::int32_t>::max();
  bag.addItemOld(21100, MOST);
  // The sum stays at the limit instead of overflowing, also when a negative amount is spent.
  EXPECT_EQ(bag.addItemOld(21100, MOST), MOST);
  EXPECT_EQ(bag.spendItem(21100, -MOST), MOST);
}

TEST_F(BagTest, WhatHasNoDefinitionIsNotAdded) {
  EXPECT_EQ(bag.addItemOld(99, 5), 0);
  bag.addBaoshiItem(99, 1, 1);
  bag.addItem(std::make_shared<PackItemDataQV>());
  EXPECT_TRUE(bag.list.empty());
}

TEST_F(BagTest, OnlyAHerosGearFillsTheBagAndWornOrLockedIsNotForSale) {
  bag.setData(rows(R"([{"id": 1, "itemid": 12111}, {"id": 2, "itemid": 12111, "islock": 1},
                       {"id": 3, "itemid": 12111, "status": 1}, {"id": 4, "itemid": 12122},
                       {"id": 1, "itemid": 90011}])"));
  EXPECT_EQ(bag.getEquipNum(), 1);
  EXPECT_EQ(bag.getEquipNum(2), 1);
  // Rows 1, 2 and 4: a locked piece takes up room, a worn one and a general's don't.
  EXPECT_EQ(bag.getPackEquipNum(), 3);
  // Generals' gear has ids of its own: this 1 is the last row, not the first.
  EXPECT_EQ(bag.getwjzbItembyphpid(1), bag.list[4]);
  EXPECT_EQ(bag.spendwjzbItemphpid(1, 1), 0);
  EXPECT_EQ(bag.spendItemphpid(4, 1), 0);
  EXPECT_EQ(bag.getPackEquipNumNew(), 3);
  EXPECT_EQ(bag.getPackEquipNum(), 2);
}

}  // namespace
}  // namespace model
