/*
 * Plays the four shops of the market against the test server: buying, refreshing, the limits of
 * each shop and the guide that leads there. toTheShop() and buying() return functions that take
 * the play, so the same steps serve the tests, which call them on the spot, and the table at the
 * end, which keeps them for later. Purchases are checked in the player's own data and then against
 * the server.
 */
#include "support/dead_ends.h"

namespace {

constexpr const char* MARKET = "qvsellmainwin";

// Without a tab it stays on the shop that the market opens with. Only the pointer is captured, so
// tab must outlive the returned function, as a string literal does.
auto toTheShop(const char* tab = nullptr) {
  return [=](Play& play) {
    play.tap("mainwin", "btn_1");
    if (tab) play.tap(MARKET, tab);
  };
}

// nth counts from 0 among buttons of the same name. The purchase is sent only after the alert is
// confirmed, so this does not suit goods that are refused at the first tap; tests tap those
// directly.
auto buying(const char* button, int nth = 0) {
  return [=](Play& play) {
    play.tap(MARKET, button, nth);
    play.tap("alert", "ok_btn");
  };
}

// A refresh that costs gold asks in a window of its own, not in the usual alert.
void payForARefresh(Play& play) {
  play.tap(MARKET, "btn_shuaxi");
  play.tap("sellAlerted", "button_queding");
}

using MarketPlayedTest = PlayedFixture;

TEST_F(MarketPlayedTest, TheVeteranBuysOneRefreshesBuysAllAndLaterRefreshesForFree) {
  enter();
  toTheShop()(*this);
  const int gear = me().packlib_new.getPackEquipNum();
  buying("btn_buy")(*this);
  // One of the goods is gone, so there is no eighth any more; the refresh below brings it back for
  // 5 gold.
  EXPECT_FALSE(shows(MARKET, "goods_8"));
  const double gold = info().money;
  payForARefresh(*this);
  EXPECT_EQ(info().money, gold - 5);
  EXPECT_TRUE(shows(MARKET, "goods_8"));
  buying("btn_allbuy")(*this);
  // Counted from before the first purchase, and only gear is counted, so this is less than the
  // number of goods bought.
  EXPECT_EQ(me().packlib_new.getPackEquipNum(), gear + 4);
  EXPECT_TRUE(shows(MARKET, "notice"));
  expectToAgreeWithTheServer();

  // These hours may bring a new day, of which the client hears nothing: so only gold is compared.
  order("later 14400");
  goHome();
  toTheShop()(*this);
  const double left = info().money;
  // Now the tap alone is enough. No payment is confirmed, and the gold must stay the same.
  tap(MARKET, "btn_shuaxi");
  EXPECT_TRUE(shows(MARKET, "goods_8"));
  EXPECT_EQ(info().money, left);
  EXPECT_EQ(text(MARKET, "money_text"), serverRecord().text("money"));
}

TEST_F(MarketPlayedTest, HeBuysInTheOtherShopsUpToEachLimit) {
  enter();
  toTheShop("tab1")(*this);
  const double silver = info().coin;
  buying("child_6")(*this);
  buying("child_5")(*this);
  // The two purchases together bring 8 times 25000, that is 200000 silver.
  EXPECT_EQ(info().coin, silver + 8 * 25000);
  toasts();
  // The limit is reached, so the tap gives a toast instead of the alert that buying() would wait
  // for.
  tap(MARKET, "child_6");
  EXPECT_TRUE(toasts().starts_with("今日次数已用完"));

  tap(MARKET, "tab2");
  buying("btn_buy", 8)(*this);
  EXPECT_EQ(me().getPackCount(30303), 1);
  toasts();
  // The tenth button needs a higher VIP level and is refused at once, again without an alert.
  tap(MARKET, "btn_buy", 9);
  EXPECT_EQ(toasts(), "VIP等级不足|");

  tap(MARKET, "tab3");
  // Bought twice and the next one once, to bring up both kinds of plate: the one for goods already
  // bought and the one for goods sold out.
  buying("btn_buy", 1)(*this);
  buying("btn_buy", 1)(*this);
  buying("btn_buy", 2)(*this);
  EXPECT_NO_THROW(part(MARKET, "th_tilte_goaile", 1));  // besides the one that he came with
  EXPECT_NO_THROW(part(MARKET, "th_tilte_maiwanle", 1));

  commands();
  for (const char* tab : {"tab1", "tab2", "tab0", "tab3"}) tap(MARKET, tab);
  // Going through all four tabs again asks only for the thshop list; the other three show what
  // they already have.
  EXPECT_EQ(commands(), "thshop&t=open ");
  expectToAgreeWithTheServer();
}

TEST_F(MarketPlayedTest, TheStallHasGearOfTheHighestLevelToo) {
  enter({.orders = {R"(veteran {"level": 200})"}});
  toTheShop()(*this);
  const std::string goods = lastReply("s_jysc_open").text("itlist");
  // The second field of itlist is the item id of the first goods on the stall. Its grade must
  // match the level 200 ordered above.
  const auto gear = model::ItemLib::getInstance().getItem(core::toReal(core::split(goods, ',')[1]));
  EXPECT_EQ(gear->grade, 200);
}

TEST_F(MarketPlayedTest, AtStageEightTheGemGuideLeadsToTheSpecialOffers) {
  enter({.orders = {R"(veteran {"curfbid": 8, "fubenid": 7})"}});
  tap("bar", "btFight");
  until([&] { return shows("alert"); });
  // Taps the button by its label, which is the one that leads to the market.
  tapText("alert", "前往市集");
  // No tab is tapped first: the guide itself must have opened the shop of special offers, as the
  // thshop reply below confirms.
  buying("btn_buy")(*this);
  EXPECT_EQ(lastReply("thshop").text("items"), "20036,1");
  expectToAgreeWithTheServer();
}

// The rows that open a shop have no reach, since going there is what sends the command. Buying
// everything empties the stall and so can be done only once. The two thshop rows share a command
// and are told apart by name.
const DeadEnd MARKET_COMMANDS[] = {
    {.command = "s_jysc_open", .window = MARKET, .send = toTheShop()},
    {.command = "s_jysc_refresh", .window = MARKET, .reach = toTheShop(), .send = payForARefresh},
    {.command = "s_jysc_buy", .window = MARKET, .reach = toTheShop(), .send = buying("btn_buy")},
    {.command = "s_jysc_allbuy",
     .window = MARKET,
     .reach = toTheShop(),
     .send = buying("btn_allbuy"),
     .once = true},
    {.command = "s_coinshop_open", .window = MARKET, .send = toTheShop("tab1")},
    {.command = "s_coinshop_buy",
     .window = MARKET,
     .reach = toTheShop("tab1"),
     .send = buying("child_6")},
    {.command = "s_lhshop_open", .window = MARKET, .send = toTheShop("tab2")},
    {.command = "s_lhshop_buy",
     .window = MARKET,
     .reach = toTheShop("tab2"),
     .send = buying("btn_buy")},
    {.command = "thshop", .name = "open", .window = MARKET, .send = toTheShop("tab3")},
    {.command = "thshop",
     .name = "buy",
     .window = MARKET,
     .reach = toTheShop("tab3"),
     .send = buying("btn_buy")},
};
NO_DEAD_END(market, MARKET_COMMANDS);

}  // namespace
