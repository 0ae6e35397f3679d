/*
 * Runs four shops: a stall of each player's own, silver for gold, soul stones, and offers with
 * stock limits. The stall is filled at its first opening and again at each refresh, and both ways
 * of buying from it go through sell(), which removes the offers, takes payment and hands over the
 * goods. A player's purchases are counted in his own kept state, while the limited offers and
 * their sold counts lie in the world's state. In prices "money" is gold and "coin" is silver.
 */
#include <algorithm>

#include "practice_server/feature.h"

namespace practice::market {
namespace {

constexpr std::int64_t FREE_REFRESH = 4 * HOUR;
// Indexed by the paid refreshes since the last free one; the eighth and later ones cost the last
// price.
constexpr int REFRESH_PRICES[] = {5, 10, 20, 40, 80, 120, 160, 500};

// Chests, keys and fragments are among these, since a new role finds them nowhere else.
constexpr struct Ware {
  // The price is for the whole count, not for a single piece.
  int item, count, price;
  const char* currency;
} TREASURES[] = {{21122, 1, 60, "money"}, {21123, 1, 8000, "coin"}, {21124, 1, 100, "money"},
                 {21125, 1, 60, "money"}, {21116, 5, 80, "money"},  {21117, 5, 150, "money"},
                 {21118, 5, 80, "money"}, {21119, 5, 150, "money"}, {21120, 5, 12000, "coin"}},
  MATERIALS[] = {{21107, 50, 4000, "coin"},
                 {21104, 10, 5000, "coin"},
                 {21100, 2, 6000, "coin"},
                 {21105, 2, 20, "money"},
                 {21127, 1, 30, "money"}};

// The last digit of the itemid is the stone's level, which s_lhshop_open reads from it: 30202 is
// level 2. A player needs at least this vip to buy.
constexpr struct SoulStone {
  int itemid, lhprice, vip;
} SOUL_STONES[] = {{30101, 60, 0},  {30501, 60, 0},  {30901, 60, 0},   {31001, 60, 0},
                   {30202, 240, 0}, {30502, 240, 2}, {30902, 240, 3},  {31502, 240, 5},
                   {30303, 900, 6}, {30903, 900, 8}, {31703, 900, 10}, {32003, 900, 12}};

Json& mine(Call& call) {
  return call.player.kept["market"];
}

// Not free before the first opening, since only that sets "lastt".
bool refreshIsFree(Call& call) {
  const Json& stall = mine(call);
  return stall.contains("lastt") && call.now - stall["lastt"].get<std::int64_t>() >= FREE_REFRESH;
}

// Three pieces of gear for his level, two gems, a material and three treasures.
void stockTheStall(Call& call) {
  Chance& chance = call.world.chance;
  const int level = call.player.role.at("level");
  Json offers = Json::array();
  const auto offer = [&](const Ware& ware, const char* kind) {
    // The discount is in tenths, and 10 means the full price. A price of 60 at 7 becomes 60 * 7 /
    // 10 = 42; fractions are dropped, but nothing costs less than 1.
    const int discount = chance.happens(40) ? 5 + chance.below(5) : 10;
    offers.push_back({{"id", offers.size() + 1},
                      {"item", ware.item},
                      {"count", ware.count},
                      {"price", std::max(1, ware.price * discount / 10)},
                      {"currency", ware.currency},
                      {"discount", discount},
                      {"kind", kind}});
  };
  // Quality 3 costs silver by the item's own price, the two better ones gold by level: at level
  // 30, 50 and 100 before any discount.
  for (int quality = 3; quality <= 5; ++quality) {
    const int gear = heroGear(level, quality, 1 + chance.below(9));
    if (quality == 3)
      offer({gear, 1, 3 * ITEMS.at(gear).price, "coin"}, "md5");
    else
      offer({gear, 1, (quality - 3) * (20 + level), "money"}, "md5");
  }
  offer({20016 + chance.below(4), 5, 30, "money"}, "gem");
  offer({20026 + chance.below(4), 1, 9000, "coin"}, "gem");
  offer(chance.oneOf(MATERIALS), "pack");
  // One from each run of three neighbours, so that no treasure is offered twice.
  for (int first = 0; first < 9; first += 3) offer(TREASURES[first + chance.below(3)], "pack");
  mine(call)["offers"] = offers;
}

std::string goodsList(Call& call) {
  std::string list;
  for (const Json& offer : mine(call)["offers"]) {
    // The count follows as an extra last field only when it isn't 1.
    std::string text = joined(offer["id"], offer["item"], offer["price"], offer["currency"],
                              offer["discount"], offer["kind"]);
    if (offer["count"] != 1) append(text, ',', offer["count"]);
    append(list, '|', text);
  }
  return list;
}

Json stall(Call& call) {
  return {
      {"itlist", goodsList(call)}, {"lastt", mine(call)["lastt"]}, {"renum", mine(call)["renum"]}};
}

// Sells these offers and takes them off the stall. Too little silver is refused with 2.
Json sell(Call& call, Json offers, const GainKeys& keys) {
  // The offers must be a copy: s_jysc_allbuy passes the very list that the loop below erases from.
  Goods gold, silver, goods;
  for (const Json& offer : offers) {
    (offer["currency"] == "coin" ? silver : gold)
        .push_back(Good::of(offer["currency"], offer["price"]));
    goods.push_back(Good::item(offer["item"], offer["count"]));
    Json& onTheStall = mine(call)["offers"];
    // Found by comparing whole offers, so each must still be on the stall unchanged. The ids of
    // the rest stay as they are.
    onTheStall.erase(std::find(onTheStall.begin(), onTheStall.end(), offer));
  }
  // Gold and silver are paid separately because only a lack of silver has its own code.
  Json reply = spend(call, gold).asCosts();
  reply.update(spend(call, silver, 2).asCosts());
  const Receipt bought = give(call, goods);
  // Checked with the gear already in the bag, so a bag that is now exactly full passes.
  require(bought.gear.empty() || roomInBag(call.player) >= 0);
  reply.update(bought.asGains(keys));
  countDeed(call.player, "s_jysc_buy", static_cast<int>(offers.size()));
  reply.update(newsOfTasks(call.player));
  reply["itlist"] = goodsList(call);
  return reply;
}

int silverPurchasesLeft(Call& call) {
  // Vip 3 with one purchase made today leaves 2 + 3 - 1 = 4.
  return 2 + call.player.role.at("vip").get<int>() - mine(call)["silver"].get<int>();
}

Json& specialOffers(Call& call) {
  return call.world.state("market")["offers"];
}

}  // namespace

COMMAND(s_jysc_open) {
  // A stall that has been bought empty still has its list, so opening it again brings no new
  // goods.
  if (!mine(call).contains("offers")) {
    stockTheStall(call);
    mine(call)["lastt"] = call.now;
  }
  return stall(call);
}

COMMAND(s_jysc_refresh) {
  Json reply = Json::object();
  if (refreshIsFree(call)) {
    // Only a free refresh restarts the four hours and brings the price back to the first step; a
    // paid one leaves "lastt" alone.
    mine(call).update({{"lastt", call.now}, {"renum", 0}});
  } else {
    const int price = REFRESH_PRICES[std::min(mine(call)["renum"].get<int>(), 7)];
    reply = spend(call, {Good::money(price)}).asCosts();
    add(mine(call)["renum"], 1);
  }
  stockTheStall(call);
  reply.update(stall(call));
  return reply;
}

AFTER(s_fuben_reward, market) {
  reply["isjyscr"] = refreshIsFree(call) ? 1 : 0;
}

// The client has taken the offer off its stall already, so a refusal brings the list back.
COMMAND(s_jysc_buy) {
  // Taken before sell(), which removes the offer before the payment can be refused.
  const std::string before = goodsList(call);
  try {
    return sell(call, Json::array({needRow(mine(call)["offers"], call.number("id"))}), {});
  } catch (const Refused&) {
    refuse(1, {{"itlist", before}});
  }
}

COMMAND(s_jysc_allbuy) {
  require(!mine(call)["offers"].empty());
  return sell(call, mine(call)["offers"], {.gear = "md5"});
}

COMMAND(s_coinshop_open) {
  return {{"synum", silverPurchasesLeft(call)}};
}

COMMAND(s_coinshop_buy) {
  const int left = silverPurchasesLeft(call);
  require(left > 0);
  // 1 buys once, 2 buys all that is left today: with five left, 100 gold for 125,000 silver.
  const int times = call.numberIn("t", 1, 2) == 1 ? 1 : left;
  Json reply = spend(call, {Good::money(20 * times)}).asCosts();
  reply.update(give(call, {Good::coin(25'000 * times)}).asGains({.prefix = "add"}));
  add(mine(call)["silver"], times);
  reply["synum"] = left - times;
  return reply;
}

COMMAND(s_lhshop_open) {
  Json items = Json::array();
  for (const auto& [itemid, lhprice, vip] : SOUL_STONES)
    items.push_back(
        {{"itemid", itemid}, {"lhlv", itemid % 10}, {"lhprice", lhprice}, {"vip", vip}});
  return {{"items", items}};
}

COMMAND(s_lhshop_buy) {
  const auto stone = std::ranges::find(SOUL_STONES, call.number("id"), &SoulStone::itemid);
  // The search result must be tested against the end before its vip is read.
  require(stone != std::end(SOUL_STONES) && call.player.role.at("vip") >= stone->vip);
  Json reply = spend(call, {Good::money(stone->lhprice)}).asCosts();
  give(call, {Good::item(stone->itemid)});
  reply["id"] = stone->itemid;
  return reply;
}

COMMAND_CASE(thshop, open, call.text("t") == "open") {
  Json purchases = Json::array();
  // The offer ids are object keys here and thus text, so they are turned back into numbers.
  for (const auto& [offer, count] : mine(call)["special"].items())
    purchases.push_back({{"tid", core::toInteger(offer)}, {"num", count}});
  return {{"list", specialOffers(call)}, {"buylist", purchases}};
}

COMMAND_CASE(thshop, buy, call.text("t") == "buy") {
  Json& offer = needRow(specialOffers(call), call.number("id"));
  Json& bought = mine(call)["special"][joined(offer["id"])];
  // Both counts are raised first and compared afterwards, so the purchase that just reaches a
  // limit still passes: with a maxcount of 10 the tenth is sold and the eleventh refused with 5.
  add(offer["currcount"], 1);
  add(bought, 1);
  require(offer["currcount"] <= offer["maxcount"], 5);
  require(bought <= offer["buycount"], 3);
  Json reply = spend(call, {Good::money(offer["needmoney"])}).asCosts();
  reply.update(give(call, {Good::item(offer["items"])}).asGains({.gems = "items"}));
  reply.update({{"id", offer["id"]}, {"currcount", offer["currcount"]}, {"num", bought}});
  return reply;
}

NEW_DAY(market) {
  mine(call)["silver"] = 0;
}

}  // namespace practice::market
