/*
 * Checks the sign-in calendar, the level gifts and the list of gifts waiting for the player. The
 * first test works on the shared instances, reading the tables twice as a return to the login
 * does; the second uses a GiftLib of its own.
 */
#include "model/welfare.h"

#include <gtest/gtest.h>

#include "model/gifts.h"

namespace model {
namespace {

TEST(WelfareTablesTest, BothTablesAndTheGiftsOutlastAReturnToTheLogin) {
  Tables tables;
  registerWelfareTables(tables);
  tables.read();
  GiftLib::getInstance().addGift(core::Fields(platform::Json{{"id", 7}}));
  tables.readAgain();

  const SignList& calendar = SignList::getInstance();
  // The assertion ends the test at the first day without an entry, before the checks below use the
  // pointers.
  for (int day = 1; day <= 30; ++day) ASSERT_TRUE(calendar.getById(day)) << day;
  EXPECT_EQ(std::pair(calendar.getById(2)->itemid, calendar.getById(2)->viplv),
            std::pair(21107, 1));
  EXPECT_FALSE(calendar.getById(31));

  const LevelGiftLib& gifts = LevelGiftLib::getInstance();
  EXPECT_EQ(gifts.count(), 20);
  EXPECT_EQ(gifts.getData(5)->getitems, "coin,0,40000,money,0,100,pack,21104,50,gem,20039,1");
  // Gifts exist for some levels, so a gap such as 6 gives nothing.
  EXPECT_FALSE(gifts.getData(6));
  EXPECT_TRUE(GiftLib::getInstance().getGiftData(7));
}

TEST(GiftLibTest, DeletingTakesEveryGiftOfThatIdAndKeepsTheOrder) {
  const auto row = [](int id, int item) {
    return core::Fields(platform::Json{{"id", id}, {"itemid", item}});
  };
  GiftLib gifts;
  gifts.addGift(row(9, 100));
  gifts.reset({row(1, 101), row(2, 102), row(1, 103), row(3, 104)});
  EXPECT_EQ(gifts.getGiftData(1)->itemid, 101);
  // Gift 9 was added before reset(), which replaces the whole list.
  EXPECT_FALSE(gifts.getGiftData(9));

  gifts.deleteGift(1);
  ASSERT_EQ(gifts.list.size(), 2u);
  EXPECT_EQ(gifts.list[0].toString(), "id=2,itemid=102,itemcount=0");
  EXPECT_EQ(gifts.list[1].id, 3);
}

}  // namespace
}  // namespace model
