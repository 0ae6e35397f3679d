/*
 * Sends the commands for the draws, the lucky wheel, the lucky cat and its shop, and applies their
 * replies to the player's money and goods. Each request is a chain of handlers on a Command: those
 * for success do the bookkeeping, and the others show a toast or pass the reply on as an event. A
 * change is made before the event that reports it, so windows that listen can read the new state
 * from the player's data.
 */
#include "features/draw/commands.h"

#include <algorithm>

#include "actions/goods.h"
#include "core/home_events.h"
#include "core/language.h"
#include "model/rewards.h"

namespace draw {

using namespace actions;
using core::Language;

namespace {

// A factor of 0 or less means that there is no discount, and the price stays whole. A factor of
// 0.5 turns 4700 into 2350.
std::int32_t discounted(std::int32_t price, std::string_view kind) {
  const double factor = info().getzhekou(kind);
  return factor > 0 ? core::toInteger(price * factor) : price;
}

void showPrizes(Source typa, const Reply& reply) {
  core::openWindow("qvnanhuagetwin", core::Fields({{"typa", typa}, {"getdata", reply.json()}}));
}

// Where the lucky wheel's pointer stops. None for a prize that the wheel doesn't show.
std::optional<int> sectorOf(const model::Reward& prize) {
  struct Stop {
    std::string_view kind;
    std::int32_t what;  // an amount of gold or silver, or an item
    int sector;
  };
  static constexpr Stop STOPS[] = {{"coin", 50000, 0}, {"money", 80, 1},   {"pack", 41001, 1},
                                   {"pack", 21120, 2}, {"coin", 5000, 3},  {"pack", 41002, 4},
                                   {"money", 150, 5},  {"pack", 21116, 5}, {"pack", 21117, 6},
                                   {"pack", 21119, 7}, {"pack", 21118, 8}};
  // An item is matched by its id whatever its count, the other kinds by their amount: "coin" with
  // 5000 stops at sector 3, and three of item 21116 at sector 5.
  const std::int32_t what = prize.kind == "pack" ? prize.id : prize.count;
  for (const Stop& stop : STOPS)
    if (stop.kind == prize.kind && stop.what == what) return stop.sector;
  // These are prizes that the table lacks. An unlisted item stops at sector 0 and a "pack1" at 4,
  // while an unlisted amount of gold or silver gives none.
  if (prize.kind == "pack") return 0;
  if (prize.kind == "pack1") return 4;
  return std::nullopt;
}

// An item goes into the bag here; gold and silver wait in the prize until the pointer stops.
std::optional<battle::SpinPrize> GetZhizhengPoint(const Reply& reply) {
  // Only the first entry counts, as this serves single spins. A missing, empty or unreadable list
  // gives none.
  const platform::Json& items = reply.json("items");
  if (!items.is_array() || items.empty()) return std::nullopt;
  const std::vector<model::Reward> rewards = model::readRewards(core::toText(items.front()));
  if (rewards.empty()) return std::nullopt;

  const model::Reward& reward = rewards.front();
  // The sector may be empty here; the prize is still filled in and returned.
  battle::SpinPrize prize{sectorOf(reward)};
  if (reward.kind == "money") {
    prize.GetMoney = reward.count;
    prize.getText = Language::getstr("qv_ac_712", {{"num", reward.count}});
  } else if (reward.kind == "coin") {
    prize.GetCoin = reward.count;
    prize.getText = Language::getstr("qv_ac_713", {{"num", reward.count}});
  } else {
    getMe().buySetPack(reward.id, reward.count);
    prize.getText =
        Language::getstr("qv_ac_708") + model::ItemLib::getInstance().id2name(reward.id);
    stacksChanged();
  }
  return prize;
}

void takeSingleSpin(const Reply& reply) {
  // Goes out only when spends reports a payment, so a spin that cost nothing doesn't trigger it.
  if (spends("money", reply, "needmoney", If::NotZero)) core::send(core::HEADCOUNT_CHANGED);
  // Cleared before the tip event, so that its listeners see the new value. setSlc does the same
  // with isslc.
  info().ishyzp = 0;
  core::send(core::UPDATE_QIANDAO_TIP);
  std::optional prize = GetZhizhengPoint(reply);
  // Sent even without a prize, so listeners must cope with an empty one.
  core::send(UI_HYZP_CJ, prize);
  if (prize) battle::showGet(*prize);
}

// The price and the winnings are booked separately: a "needmoney" of 100 and a "money" of 150
// leave the player 50 richer. HEADCOUNT_CHANGED isn't sent here, since ui_z_luckyCat_trta_net has
// it on the command.
void takeCatTurn(const Reply& reply) {
  spends("money", reply, "needmoney");
  gainsQuietly("money", reply, "money");
  addPairs(reply, "items", [](const Pair&) { stacksChanged(); });
}

// The reply doesn't say which currency the offer had, so items, prestige and honour are each
// looked for under their own field.
void takeExchange(const Reply& reply) {
  addPairs(reply, "items", [](const Pair& pair) {
    stackChanged(pair);
    toastCounted(pair);
  });
  removePairs(reply, "needitem", [](const Pair&) { stacksChanged(); });
  spends("sw", reply, "needsw");
  // Honour is called "rongyu" by the player's account, but "rongy" in the reply and in the shop's
  // offers.
  spends("rongyu", reply, "needrongy");
  // Unlike other replies, this one has a single row under "toki", not a list.
  if (reply.json("toki").is_object()) getMe().packlib_new.setPackLunhunData({reply.object("toki")});
  core::alertWindowQV(Language::getstr("qv_ac_62"));
  core::send(UPDATE_ZHAOCAI_DUIHUAN_LIST, reply.integer("id"));
}

}  // namespace

std::int32_t priceOfTenDraws() {
  return discounted(4700, "nanhua");
}

std::int32_t priceOfTenSpins() {
  return discounted(7000, "zhuanzhuan");
}

void ui_getslc_net() {
  Command("getslc").always(tell(UI_GETSLC)).send();
}

// The argument is the number of draws, and 0 sends nothing. Only ten draws have a price to
// compare; for other counts ifNoDearer gets 0.
void setSlc(std::int32_t t) {
  if (t == 0) return;
  Command("slc")
      .with("t", t)
      .ifNoDearer([t] { return t == 10 ? priceOfTenDraws() : 0; })
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney");
        core::send(core::HEADCOUNT_CHANGED);
        addPairs(reply, "items", toastDrawn);
        stacksChanged();
        // Goes by the count in the reply, not by the one asked for. The items have been added by
        // then.
        if (reply.integer("t") == 10) showPrizes(MANUALS, reply);
        info().isslc = 0;
        core::send(core::UPDATE_QIANDAO_TIP);
        core::send(SLC_DRAWN, reply.integer("t"));
      })
      .on(3, toast("qv_ac_2"))
      .send();
}

void ui_hyzp_open_net() {
  Command("hyzp_open").always(tell(UI_HYZP_OPEN)).send();
}

void zhuanpanten_one() {
  const bool sent = Command("hyzp_cj")
                        .with("t", 1)
                        .done(takeSingleSpin)
                        .otherwise(toast("qv_ac_2"))
                        .always(tell(HYZP_CJ_ANSWERED))
                        .send();
  // A command that wasn't sent gets no answer to set off the handler above, so the event is sent
  // by hand and a listener isn't left waiting.
  if (!sent) core::send(HYZP_CJ_ANSWERED);
}

void zhuanpanten() {
  Command("hyzp_cj")
      .with("t", 10)
      .ifNoDearer(priceOfTenSpins)
      .done([](const Reply& reply) {
        spends("money", reply, "needmoney", If::NotZero);
        // Takes the prizes before the window shows them and before HEADCOUNT_CHANGED, so that its
        // listeners read the final totals.
        battle::takePrizesOfTen(reply);
        showPrizes(LUCKY_WHEEL, reply);
        core::send(core::HEADCOUNT_CHANGED);
      })
      .otherwise(toast("qv_ac_2"))
      .send();
}

void ui_zhaocaimao_open_net() {
  Command("z_luckyCat_trtaopen")
      .done(tell(UI_ZHAOCAIMAO_OPEN))
      .otherwise(toast("qv_ac_120"))
      .send();
}

void ui_z_luckyCat_trta_net(std::int32_t t) {
  // takeCatTurn is registered ahead of UI_ZHAOCAI_ZP, so that the money is already booked when the
  // window hears of the result. The last two events go out after a failure as well.
  const bool sent = Command("z_luckyCat_trta")
                        .with("t", t)
                        .done(takeCatTurn)
                        .done(tell(UI_ZHAOCAI_ZP))
                        .always(tell(core::HEADCOUNT_CHANGED))
                        .always(tell(ZHAOCAI_ANSWERED))
                        .send();
  if (!sent) core::send(ZHAOCAI_ANSWERED);
}

void ui_zhaocaimao_shop_open_net() {
  Command("z_luckyCat_shOpen")
      .done(tell(UI_ZHAOCAIMAO_SHOP_OPEN))
      .otherwise(toast("qv_ac_121"))
      .send();
}

void zhaocaimao_exc(std::int32_t id) {
  Command("z_luckyCat_shExc").with("id", id).done(takeExchange).send();
}

WheelRewards WheelRewards::read(const core::Fields& event) {
  // The values are matched by position, so their order has to follow that of WheelRewards.
  return {event.integer("typa"), event.list("items"), event.integer("bo"), event.text("str1")};
}

}  // namespace draw
