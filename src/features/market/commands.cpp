/*
 * Sends the market's commands and books what their replies bring. A handler given to `always` runs
 * whatever the reply's code. Most handlers first change the player's goods and balances and then
 * send view events, so that windows which redraw on an event read the new values.
 */
#include "features/market/commands.h"

#include <optional>

#include "actions/goods.h"
#include "actions/last_aim.h"
#include "core/public_data.h"

namespace market {

using namespace actions;

namespace {

// The page is opened before the shop's event goes out, because the page adds its listeners for
// these events while it is being set up. Without a shop the market just opens.
void openMarket(const std::optional<core::ViewEvent<>>& shop = {}) {
  const auto open = [shop](const Reply& reply) {
    core::openPage("qvsellmainwin", reply);
    if (shop) core::send(*shop);
  };
  Command("s_jysc_open").always(lastAim("s_jysc_open", open)).send();
}

// An offer may cost gold or silver, so both fields are booked.
void payThePrice(const Reply& reply) {
  spends("money", reply, "needmoney");
  spends("coin", reply, "needcoin");
}

// Without a list in the reply no event is sent, and the goods on show stay as they are.
void passOnGoods(const Reply& reply) {
  if (reply.has("itlist")) core::send(UPDATE_SELL_ITEMS, reply.text("itlist"));
}

// The gold is taken here and not by the stall, which the player may have left by now.
void applyRefresh(const Reply& reply) {
  spends("money", reply, "needmoney", If::NotZero);
  core::send(core::HEADCOUNT_CHANGED);
  // This goes out even when the reply holds no goods, since the refresh dialog takes its next
  // price from it.
  core::send(UI_JYSC_REFRESH, reply);
  if (!reply.has("itlist")) return;
  // The flag is cleared only when new goods have come, and before the event that tells of its
  // change.
  core::PublicData::getInstance().isjyscr = 0;
  core::send(core::CHANGE_ISJYSCR);
}

// Books a single purchase and names what was bought. Stacked items and gems are told one by one;
// of the gear only the last row is named, and the test for an empty list guards `back()`.
void applyPurchase(const Reply& reply) {
  const auto tellOfItem = [](const Pair& pair) {
    stacksChanged();
    addItemMsg(pair.id);
  };
  addPairs(reply, "items", tellOfItem);
  addPairs(reply, "addgem", tellOfItem);
  addGearRows(reply, "itemsmd5");
  if (const auto gear = reply.list("itemsmd5"); !gear.empty())
    addItemMsg(gear.back().integer("itemid"));
  passOnGoods(reply);
  payThePrice(reply);
  core::send(core::HEADCOUNT_CHANGED);
  taskUpdate(reply);
  model::MyGameData::checkNewWear();
  model::MyGameData::checkPackMax();
}

// Books the same kinds of goods as a single purchase but without a message for each. The gear rows
// come under "md5" here, not "itemsmd5".
void applyPurchaseOfAll(const Reply& reply) {
  for (const char* key : {"items", "addgem"})
    addPairs(reply, key, [](const Pair&) { stacksChanged(); });
  addGearRows(reply, "md5");
  payThePrice(reply);
  passOnGoods(reply);
  taskUpdate(reply);
  core::send(core::HEADCOUNT_CHANGED);
}

}  // namespace

void getshichangjiaoyiData() {
  openMarket();
}

void getshichangjiaoyiData1() {
  openMarket(SHOW_DRAGON_SOULS);
}

void getshichangjiaoyiData2() {
  openMarket(SHOW_SPECIAL_OFFERS);
}

void ui_jysc_refresh_net() {
  Command("s_jysc_refresh").always(applyRefresh).send();
}

void ui_s_jysc_buy_net(double id) {
  Command("s_jysc_buy").with("id", id).always(applyPurchase).send();
}

void shichang_allbuy() {
  Command("s_jysc_allbuy").done(applyPurchaseOfAll).on(2, toast("qv_ac_39")).send();
}

void ui_s_coinshop_open_net() {
  Command("s_coinshop_open").always(tell(UI_COINSHOP_OPEN)).send();
}

void ui_s_coinshop_buy_net(std::int32_t t) {
  Command("s_coinshop_buy")
      .with("t", t)
      .guard(&ActionCenter::coinshopNet)
      .done([](const Reply& reply) {
        // Both balances are booked before HEADCOUNT_CHANGED, on which the market page writes its
        // gold and silver anew.
        spends("money", reply, "needmoney");
        gains("coin", reply, "addcoin");
        core::send(core::HEADCOUNT_CHANGED);
        core::send(UI_COINSHOP_BUY, reply);
      })
      .send();
}

void ui_s_lhshop_open_net() {
  Command("s_lhshop_open").always(tell(UI_LHSHOP_OPEN)).send();
}

void shichang_lhshop_buy(std::int32_t id) {
  Command("s_lhshop_buy")
      .with("id", id)
      .done([](const Reply& reply) {
        // The item is taken from the reply, not from the request, and one piece is added for each
        // purchase.
        getMe().buySetPack(reply.integer("id"), 1);
        stacksChanged();
        payThePrice(reply);
        core::send(core::HEADCOUNT_CHANGED);
        addItemMsg(reply.integer("id"));
      })
      .send();
}

void ui_thshop_open_net() {
  Command("thshop").with("t", "open").always(tell(UI_THSHOP_OPEN)).send();
}

void ui_thshop_net(double id) {
  Command("thshop")
      .with("t", "buy")
      .with("id", id)
      .done([](const Reply& reply) {
        addPairs(reply, "items", [](const Pair& pair) { addItemMsg(pair.id); });
        spends("money", reply, "needmoney");
        // One signal follows after all the items, where a purchase at the stall sends one for
        // each.
        stacksChanged();
        core::send(core::HEADCOUNT_CHANGED);
      })
      .always([id](const Reply& reply) {
        core::send(UI_THSHOP, {id, reply});
      })
      .send();
}

void shichang_refresh() {
  Command("s_jysc_refresh").send();
}

void shichang_buy(std::int32_t id) {
  Command("s_jysc_buy").with("id", id).send();
}

void shichang_coinshop_open() {
  Command("s_coinshop_open").send();
}

void shichang_coinshop_buy(std::int32_t t) {
  Command("s_coinshop_buy").with("t", t).send();
}

}  // namespace market
