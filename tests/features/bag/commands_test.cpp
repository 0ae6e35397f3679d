/*
 * Calls the commands of the bag directly, without any window, and checks the exact text they send.
 * Replies are then given by hand, and the tests look at the toasts, the bag, the player's values
 * and the events that follow. Most of them first put into the bag what the reply will take out
 * again.
 */
#include "features/bag/commands.h"

#include "features/generals/commands.h"
#include "model/war_skills.h"
#include "support/dialog_fixture.h"

namespace {

struct BagCommandsTest : DialogFixture {
  BagCommandsTest() : DialogFixture({}) {}
};

TEST_F(BagCommandsTest, EachSendsItsKeysInOrder) {
  // Taking apart is sent for an item he holds; the 30103 further down is not in the bag and leaves
  // no command.
  me.buySetPack(30102, 1);
  bag::use_items(80009, 7);
  bag::use_wekt_items(42003);
  bag::box_open(2);
  bag::sell_items(42001, 3);
  bag::item_fenjie("30102");
  bag::item_fenjie("30103");  // he has none
  bag::packKuochong();
  bag::ui_s_exchange_net(3, 30103, 2);
  // Without arguments it asks for 20225 at page 1 and level 1, as the expected text shows.
  bag::item_exchange();
  bag::useItemBaoxiang(450);
  bag::use_item(20001, "1,5,2,0");
  EXPECT_EQ(commands(),
            "getfeitem&itemid=80009&itemc=7 wekt_item_exc&id=42003&count=1 s_box_open&t=2 "
            "s_item_sell&itemid=42001&count=3 s_fenjie&itemid=30102 s_zb_max "
            "s_exchange&t=3&itemid=30103&itemlv=2 s_exchange&t=1&itemid=20225&lv=1 "
            "type=5000&itemid=450&ac=baoxiang use_item&itemid=20001&ids=1,5,2,0 ");
}

TEST_F(BagCommandsTest, PillsAndGiftPacksShareOneGuardWhichEveryReplyClears) {
  me.buySetPack(20012, 2);
  bag::use_thlbitem(40001, 1);
  // Held back, since the gift pack before it has no reply yet. The refusal that follows clears the
  // guard too, or the pills below could not be sent.
  bag::use_item(20012);
  EXPECT_EQ(commands(), "use_item&itemid=40001&itemc=1 ");
  answer(R"({"ret":2})");
  EXPECT_EQ(toasts(), "8 行囊已满|");

  // One below the limit: the first pill reaches it, and the second leaves the value there instead
  // of going beyond, though both pills are used up.
  info.dan_zizhi = info.dan_zizhi_max - 1;
  for (int pill = 0; pill < 2; ++pill) {
    bag::use_item(20012);
    answer(R"({"ret":0,"itemid":20012,"zhanli":900})");
    EXPECT_EQ(info.dan_zizhi, info.dan_zizhi_max);
  }
  EXPECT_EQ(info.zhanli, 900);
  EXPECT_EQ(me.getPackCount(20012), 0);
}

TEST_F(BagCommandsTest, AGiftPackPaysAllOfItsRewardThoughATacticIsUnknown) {
  me.buySetPack(40051, 3);
  // Starts from zero, so that what the reply pays can be read off directly.
  info.money = info.coin = info.ty_grain = info.ty_gredit = 0;
  bag::use_thlbitem(40051, 2);
  // The tactic in jn is unknown and addgem has three parts where pairs are needed. Neither may
  // keep the rest of the reward from being paid.
  answer(R"({"ret":0,"itemid":40051,"itemc":2,"items":"21107,50","jn":[{"jid":99999901,"id":4}],
             "itemsmd5":[{"id":7,"itemkey":"7","itemid":10141}],"addgem":"20016,1,20017",
             "money":0,"coin":300,"grain":5,"gredit":6})");
  EXPECT_EQ(toasts(), "8 获得陨铁x50|8 获得【初】虎头盔|2 银币\t+300|2 获得粮草5|2 获得战功6|");
  // Two of the three packs are used, as itemc says.
  EXPECT_EQ(me.getPackCount(40051), 1);
  EXPECT_EQ(me.getPackCount(20016), 0);  // its list is odd
  EXPECT_EQ(me.packlib_new.getPackEquipNum(), 1);
  EXPECT_EQ(info.ty_gredit, 6);
}

TEST_F(BagCommandsTest, OnlyTheFeastsGreetThePlayer) {
  for (const auto& [item, greeted] : {std::pair{80009, true}, {80016, true}, {41002, false}}) {
    me.buySetPack(item, 1);
    bag::use_items(item);
    // The replies differ in nothing but the item, so the greeting must depend on its number.
    answer(R"({"ret":0,"itemc":1,"addcoin":5,"addmoney":0,"itemid":)" + std::to_string(item) + "}");
    EXPECT_EQ(toasts(), std::string(greeted ? "8 佳节同庆，愿主公万事顺遂|" : "") + "2 银币\t+5|");
  }
}

TEST_F(BagCommandsTest, AnyFailedExpansionBlamesTheGoldAndTheLargestBagAsksForNone) {
  bag::packKuochong();
  answer(R"({"errorNum":9000})");
  EXPECT_EQ(toasts(), "8 金币不足|");
  // At this size the command itself declines, with a toast and without asking the server.
  info.pack_max = 200;
  bag::packKuochong();
  EXPECT_EQ(toasts() + commands(), "8 行囊已扩至最大|");
}

TEST_F(BagCommandsTest, TheOlderChestListsWhatItHeld) {
  me.buySetPack(21122, 1);
  session.isFriend = true;  // it is his own chest, whomever he looks at
  bag::useItemBaoxiang(21122);
  answer(R"({"baoxiang":21122,"coin":40,"items":"21107,3","itemsmd5":[{"itemkey":"k"}]})");
  EXPECT_EQ(me.getPackCount(21122), 0);
  EXPECT_TRUE(me.packlib.findBykey("k"));
  ASSERT_EQ(opened.back().windowName, "getitemwin");
  EXPECT_EQ(std::any_cast<core::Fields>(opened.back().data).list("items")[2].text("title"), "陨铁");
  // The request is made although no such window is registered here, which leaves this line in the
  // log. Reading it accounts for the expected message.
  EXPECT_EQ(logged(), "no window is called getitemwin\n");
}

TEST_F(BagCommandsTest, ARecruitJoinsTheRosterForHisSouls) {
  me.buySetPack(51001, 12);
  generals::Wj_get_wj(11011);
  // The recruit is paid for by the reply's needitem: 12 souls less 10 leave 2.
  answer(R"({"ret":0,"id":601,"info":{"itemid":11011},"needitem":"51001,10"})");
  ASSERT_EQ(me.QVWujiangLis.size(), 1u);
  EXPECT_EQ(me.QVWujiangLis[0]->severid, 601);
  EXPECT_EQ(me.getPackCount(51001), 2);
  // The order counts as well: the bag has changed before the listeners hear of the new general.
  EXPECT_EQ(sentOf({"PackItemChange", "GetWujiangEnd", "Duihuan_complete"}),
            "PackItemChange GetWujiangEnd Duihuan_complete ");
}

}  // namespace
