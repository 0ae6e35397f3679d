/*
 * Drives the market window through taps and canned server replies, and checks the commands,
 * toasts, dialogs and cells that result. Most tests open the stall first and then go to a shop by
 * its tab; others are led straight to a shop or fill a single cell by hand. A command stays listed
 * in commands() until answer() serves it, so the order of the answers must follow the order of the
 * requests. Toasts, in contrast, are gone once they have been read, and several tests rely on that
 * between steps.
 */
#include "features/market/commands.h"
#include "features/market/shared/goods_cell.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;

struct MarketTest : DialogFixture {
  static constexpr int NOW = 1'000'000;

  MarketTest() : DialogFixture({"qvsellmainwin", "sellAlerted"}) {
    keys.ServerTime = NOW;
    info.money = info.coin = 1000;
  }

  // Goods are rows parted by "|". A row begins with the offer's id, the item, the price and the
  // currency; a seventh field, if there is one, is the number of pieces, so
  // "1,21107,10,coin,10,pack,3" shows as 陨铁*3. The reply gives the time of the last refresh, not
  // the time left, which is why waited is subtracted from NOW.
  void openStall(const std::string& goods, int waited = 0, int renum = 0) {
    core::openPage("mainwin");
    market::getshichangjiaoyiData();
    answer(platform::Json{{"ret", 0}, {"itlist", goods}, {"lastt", NOW - waited}, {"renum", renum}}
               .dump());
  }
  display::DisplayObject& partOf(std::string_view cell, std::string_view id) {
    return named(named<display::Container>(stage, cell), id);
  }
  std::string nameOn(std::string_view cell) {
    return dynamic_cast<display::Text&>(partOf(cell, "name")).text();
  }
  bool canBuy(std::string_view cell) { return partOf(cell, "btn_buy").touchable(); }
};

TEST_F(MarketTest, ARefreshCostsByItsNumberUntilTheCountdownEnds) {
  // The first pair fixes the type of the whole list. The prices follow no single step, so the
  // samples lie on both sides of where the growth changes, and the question is cancelled each time
  // to leave the window free for the next round.
  for (const auto& [renum, price] : {std::pair{0, 5}, {4, 80}, {5, 120}, {6, 160}, {12, 500}}) {
    openStall("", 0, renum);
    tapOn("btn_shuaxi");
    EXPECT_TRUE(texts({"text_info"}).starts_with("花费" + std::to_string(price) + "金币")) << renum;
    tapOn("button_quxiao");
  }
  info.money = 0;
  // A refresh is free 14400 seconds after the last one, so a wait of 14399 leaves one second.
  // Without gold the tap is refused until then; a second later the same tap sends the command
  // without asking.
  openStall("", 14399);
  EXPECT_EQ(texts({"text_shuaxin"}), "距免费刷新\n00:00:01 ");
  tapOn("btn_shuaxi");
  EXPECT_EQ(toasts() + commands(), "8 金币不足|");
  pass(1s);
  tapOn("btn_shuaxi");
  EXPECT_EQ(commands(), "s_jysc_refresh ");
}

// While a refresh is unanswered the goods can't be bought, singly or together, because the reply
// may replace them. A refusal must give everything back: the goods, the buttons and the time that
// was left.
TEST_F(MarketTest, AFailedRefreshKeepsTheGoodsThePriceAndTheCountdown) {
  shared.isjyscr = 1;
  openStall("1,21107,10,coin,10,pack,3", 14300, 2);
  tapOn("btn_shuaxi");
  tapOn("button_queding");
  tapOn("btn_shuaxi");  // while the countdown stands still, a refresh isn't free
  EXPECT_TRUE(dialog("sellAlerted"));
  tapOn("button_quxiao");
  tap(partOf("goods_0", "btn_buy"));
  tapOn("btn_allbuy");
  EXPECT_FALSE(dialog("alert")) << "nobody knows yet which goods are for sale";
  answer(R"({"ret":1})");
  for (const char* button : {"btn_buy", "btn_allbuy"}) {
    tapOn(button);
    EXPECT_TRUE(dialog("alert"));
    tapOn("cancel_btn");
  }
  // The wait of 14300 left 100 seconds, and no time has passed while the request was out. Two
  // seconds later 98 remain, which is 1:38.
  pass(2s);
  EXPECT_EQ(nameOn("goods_0"), "陨铁*3");
  EXPECT_EQ(texts({"text_shuaxin"}), "距免费刷新\n00:01:38 ");
  EXPECT_EQ(shared.isjyscr, 1);

  tapOn("btn_shuaxi");
  tapOn("button_queding");
  // Only a refresh that succeeds takes the gold, 1000 - 20 = 980, and clears isjyscr. Item 77777
  // is shown by its number for want of a name.
  answer(R"({"ret":0,"itlist":"1,77777,10,gems,10,pack","needmoney":20,"lastt":1,"renum":3})");
  EXPECT_EQ(nameOn("goods_0"), "77777");
  EXPECT_EQ(texts({"money_text"}), "980 ");
  EXPECT_EQ(shared.isjyscr, 0);
}

// The stall's refusal is answered first, and the request for the shop he was led to still goes out
// after it.
TEST_F(MarketTest, AFailedOpeningOffersNoRefresh) {
  market::getshichangjiaoyiData1();
  answer(R"({"ret":1})");
  EXPECT_FALSE(shownAs(stage, "btn_shuaxi"));
  EXPECT_TRUE(shownAs(stage, "notice"));
  EXPECT_EQ(commands(), "s_lhshop_open ");
}

TEST_F(MarketTest, TheMarketOpensAtTheShopThatWasAskedForLast) {
  core::openPage("mainwin");
  const std::pair<void (*)(), const char*> WAYS[] = {
      {market::getshichangjiaoyiData2, "thshop&t=open "},
      {market::getshichangjiaoyiData1, "s_lhshop_open "},
      {market::getshichangjiaoyiData, ""}};
  for (const auto& [lead, opening] : WAYS) {
    // Each round asks for one shop and then for another before any reply is in. A single answer
    // serves both, so the window has been asked for once, and only the later choice decides what
    // is requested next. The plain lead wipes out the earlier choice and requests nothing more.
    market::getshichangjiaoyiData1();
    lead();
    answer(R"({"ret":0,"itlist":""})");
    EXPECT_EQ(commands(), opening);
    forgetCommands();
    core::openPage("mainwin");
  }
}

TEST_F(MarketTest, AShopThatWasRefusedAsksAgainWhenItIsChosenAnew) {
  openStall("");
  // A refusal must not count as the shop's contents, or the second tap would show an empty shop
  // and send nothing. The closing reply with ret 0 leaves no request open for the next tab.
  for (const auto& [tab, opening] : {std::pair{"tab1", "s_coinshop_open "},
                                     {"tab2", "s_lhshop_open "},
                                     {"tab3", "thshop&t=open "}}) {
    tapOn(tab);
    answer(R"({"ret":1})");
    tapOn(tab);
    EXPECT_EQ(commands(), opening);
    answer(R"({"ret":0,"synum":3})");
  }
}

TEST_F(MarketTest, WhoeverIsLedToTheSpecialOffersFindsThemAnew) {
  market::getshichangjiaoyiData2();
  answer(R"({"ret":0,"itlist":""})");
  answer(R"({"ret":0,"list":[{"id":1,"items":20036,"maxcount":5,"buycount":2}]})");
  // Offers from the earlier visit aren't reused: the list is requested again, and offer_2, which
  // only the second reply holds, can be bought.
  market::getshichangjiaoyiData2();
  answer(R"({"ret":0,"itlist":""})");
  EXPECT_EQ(commands(), "thshop&t=open ");
  answer(R"({"ret":0,"list":[{"id":2,"items":20036,"maxcount":5,"buycount":2}]})");
  EXPECT_TRUE(canBuy("offer_2"));
}

TEST_F(MarketTest, TheAwningLetsATapThroughToTheGoodsBelow) {
  openStall("1,21107,10,coin,10,pack");
  const display::Rect icon = placeOf(partOf("goods_0", "icon"));
  // The tap goes to a point on the stage, 20 below the icon's top edge, and not to a named part,
  // so it tests what lies over the goods as well.
  tap(icon.x + icon.width / 2, icon.y + 20);
  EXPECT_TRUE(dialog("alert"));
}

TEST_F(MarketTest, AShopWithoutGoodsSaysSoUntilItHasSome) {
  openStall("");
  EXPECT_EQ(texts({"notice"}), "货已售罄\n刷新之后便有新货 ");
  core::send(market::UPDATE_SELL_ITEMS, "1,21107,10,coin,10,pack");
  EXPECT_FALSE(shownAs(stage, "notice"));
  // One reply serves both shops because it carries a list under "items" as well as one under
  // "list". It arrives as an event after the refusal, and the notice has to go then too.
  const net::Reply late = reply(R"({"ret":0,"items":[{"id":21107}],"list":[{"id":1}]})");
  for (const auto& [tab, opening] :
       {std::pair{"tab2", &market::UI_LHSHOP_OPEN}, {"tab3", &market::UI_THSHOP_OPEN}}) {
    tapOn(tab);
    answer(R"({"ret":1})");
    EXPECT_TRUE(shownAs(stage, "notice")) << tab;
    core::send(*opening, late);
    EXPECT_FALSE(shownAs(stage, "notice")) << tab;
  }
}

TEST_F(MarketTest, BuyingAllAsksFirstAndThenChecksRoomGoldAndSilver) {
  // The two md5 rows are gear and need a place each; the pack row needs none, so two free places
  // are enough. The gold adds up to 600 + 600 = 1200 and the silver to 1001, each just above the
  // 1000 that the player starts with.
  openStall("1,10141,600,money,8,md5|2,10142,600,money,10,md5|3,21107,1001,coin,10,pack");
  const auto buyAll = [&] {
    // No check may speak before the question is confirmed, hence the empty toasts between the two
    // taps.
    tapOn("btn_allbuy");
    EXPECT_EQ(toasts(), "");
    tapOn("ok_btn");
    return toasts() + commands();
  };
  info.pack_max = 1;
  EXPECT_EQ(buyAll(), "8 行囊空位不够，装不下这些装备|");
  info.pack_max = 2;
  EXPECT_EQ(buyAll(), "8 金币不足|");
  info.money = 1200;
  EXPECT_EQ(buyAll(), "8 银币不足|");
  info.coin = 1001;
  EXPECT_EQ(buyAll(), "s_jysc_allbuy ");
}

TEST_F(MarketTest, AnOfferIsBoughtThoughItsCellHasGoneAndPaidThoughNoGearCame) {
  openStall("4,21107,150,money,7,pack");
  tap(partOf("goods_0", "btn_buy"));
  EXPECT_EQ(texts({"text"}), "花费150金币购买陨铁? ");
  core::send(market::UPDATE_SELL_ITEMS, "4,21107,150,money,7,pack|4,21104,1,coin,10,pack");
  // The goods have been replaced while the question is open, and emptying the bin disposes of the
  // old cells. The question must therefore hold the offer's id itself and not reach back into its
  // cell.
  toolkit.emptyBin();
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "s_jysc_buy&id=4 ");
  EXPECT_EQ(nameOn("goods_0"), "兵法残卷");
  answer(R"({"ret":0,"itemsmd5":[],"needmoney":150})");
  EXPECT_EQ(toasts(), "1 金币\t-150|");
}

TEST_F(MarketTest, MeritAndPrestigeBuyWithoutAQuestion) {
  using Mode = market::QVsellitems::Mode;
  auto& cell = stage.add<market::QVsellitems>();
  // The order of the fields depends on the mode. For merit it is item, count and price; for
  // prestige, below, the offer's id comes first and the price second, with item and count at the
  // end.
  cell.setdate(0, "21124,10,13500", Mode::Merit);
  EXPECT_EQ(texts({"name", "price"}), "金钥匙x10 x13500 ");
  for (const double merit : {13499, 13500}) {
    info.ty_gredit = merit;
    tapOn("btn_buy");
  }
  EXPECT_EQ(commands(), "s_ty_shop_buy&count=10&itemid=21124 ");
  answer(R"({"ret":0,"needgredit":13500,"additem":"21124,10"})");
  EXPECT_EQ(toasts(), "8 战功不足|1 消耗战功:13500|8 获得金钥匙|");
  EXPECT_EQ(info.ty_gredit, 0);
  EXPECT_EQ(sentOf({"update_baoxiang_info"}), "update_baoxiang_info ");

  cell.setdate(0, "5,300,x,21122,2", Mode::Prestige);
  // A large sw shows that the price is checked against pespect alone: 299 is refused and 300 is
  // enough.
  info.sw = 9999;
  for (const int prestige : {299, 300}) {
    info.pespect = prestige;
    tapOn("btn_buy");
  }
  EXPECT_EQ(commands(), "s_pespect_coupon&id=5 ");
  answer(R"({"ret":0,"needpespect":300,"additems":"21122,2"})");
  EXPECT_EQ(toasts(), "8 威望不足|8 获得金宝箱x2|1 威望\t-300|");
}

TEST_F(MarketTest, TheCoinShopChecksBeforeItAsks) {
  openStall("");
  tapOn("tab1");
  answer(R"({"ret":0,"synum":3})");
  // With three purchases left, child_5 takes them all at 20 gold each, which makes 60. With 59 the
  // refusal comes at once and no question is opened.
  info.money = 59;
  tapOn("child_5");
  EXPECT_EQ(toasts(), "8 金币不足|");
  EXPECT_FALSE(dialog("alert"));
  info.money = 60;
  tapOn("child_5");
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "s_coinshop_buy&t=2 ");
}

TEST_F(MarketTest, AllTheSilverIsPaidForByWhatIsLeftOfIt) {
  openStall("");
  tapOn("tab1");
  answer(R"({"ret":0,"synum":3})");
  tapOn("child_6");
  tapOn("ok_btn");
  // The question for all the silver is opened while the purchase of one is still unanswered. The
  // reply lowers synum from 3 to 2, so the open question must change from 60 gold to 40.
  tapOn("child_5");
  EXPECT_EQ(texts({"text"}), "花费60金币兑换银币？ ");
  answer(R"({"ret":0,"synum":2,"needmoney":20,"addcoin":25000})");
  EXPECT_EQ(texts({"text"}), "花费40金币兑换银币？ ");
  // A tap right after the price has changed is ignored, so that he doesn't agree to a sum he
  // hasn't read. Half a second later it counts.
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "");
  pass(500ms);
  tapOn("ok_btn");
  tapOn("child_6");
  tapOn("ok_btn");
  EXPECT_EQ(commands(), "s_coinshop_buy&t=2 ") << "perhaps nothing is left for another purchase";
}

TEST_F(MarketTest, OnlyTheOfferThatWasAskedForIsStampedAsSoldOut) {
  market::getshichangjiaoyiData2();
  answer(R"({"ret":0,"itlist":""})");
  // Offer 3 has been bought twice and its buycount is 2, so it is closed from the start; the other
  // two have no entry in buylist.
  answer(R"({"ret":0,"buylist":[{"tid":3,"num":2}],"list":[
      {"id":1,"items":20036,"maxcount":5,"buycount":2,"needmoney":9},
      {"id":2,"items":77777,"maxcount":5,"buycount":2,"needmoney":9},
      {"id":3,"items":20036,"maxcount":5,"buycount":2,"needmoney":9}]})");
  EXPECT_EQ(nameOn("offer_2"), "77777");
  EXPECT_FALSE(canBuy("offer_3"));
  // After ret 3 the offer can still be bought, as the second round shows by sending the command
  // again. After ret 5 it is closed, and offer 1 beside it must stay open.
  for (const char* refusal : {R"({"ret":3})", R"({"ret":5})"}) {
    tap(partOf("offer_2", "btn_buy"));
    tapOn("ok_btn");
    EXPECT_EQ(commands(), "thshop&t=buy&id=2 ");
    answer(refusal);
  }
  EXPECT_EQ(toasts(), "8 购买次数已达上限|");
  EXPECT_TRUE(canBuy("offer_1"));
  EXPECT_FALSE(canBuy("offer_2"));
}

TEST_F(MarketTest, TheCommandsThatNoScreenSendsIgnoreTheirReplies) {
  // Called directly, with no window to take the replies. The needmoney in them must not be
  // charged, so the gold stays at 1000.
  market::shichang_refresh();
  market::shichang_buy(2);
  market::shichang_coinshop_open();
  market::shichang_coinshop_buy(1);
  EXPECT_EQ(commands(), "s_jysc_refresh s_jysc_buy&id=2 s_coinshop_open s_coinshop_buy&t=1 ");
  while (!commands().empty()) answer(R"({"ret":0,"needmoney":5})");
  EXPECT_EQ(info.money, 1000);
}

}  // namespace
