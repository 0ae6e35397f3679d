/*
 * Sells goods for the currencies that the arena pays out. The player's stock lies in
 * `kept.arena.goods` and is made when he first looks on a day or pays for a renewal; a purchase
 * removes its entry. The new day only erases the stock, and the next look fills it again.
 */
#include "practice_server/feature.h"

namespace practice::arena_shop {
namespace {

constexpr int RENEWAL_PRICE = 200;

struct Ware {
  int item;
  const char* currency;
  int price;
};
constexpr Ware ALWAYS_SOLD[] = {{21133, "rongy", 20}, {21134, "rongy", 120},
                                {21106, "sw", 600},   {21103, "sw", 3000},
                                {21133, "sw", 25},    {21108, "rongy", 1200}};
constexpr Ware SOMETIMES_SOLD[] = {{21100, "rongy", 30}, {21101, "rongy", 80}, {21102, "sw", 240},
                                   {21105, "sw", 15},    {21109, "rongy", 60}, {21120, "sw", 30},
                                   {21124, "sw", 150},   {21125, "rongy", 70}, {21128, "rongy", 90},
                                   {21130, "sw", 45},    {21131, "sw", 110}};

// Entry numbers go on counting, so that a late tap can't buy another good.
void stock(Call& call) {
  // `last_entry` lies beside the goods, not inside them, so that it survives when they are erased.
  Json& mine = call.player.kept["arena"];
  mine["goods"] = Json::array();
  const auto offer = [&](const Ware& ware) {
    add(mine["last_entry"], 1);
    mine["goods"].push_back({{"id", mine["last_entry"]},
                             {"item", ware.item},
                             {"currency", ware.currency},
                             {"price", ware.price}});
  };
  for (const Ware& ware : ALWAYS_SOLD) offer(ware);
  const std::size_t first = call.world.chance.below(std::size(SOMETIMES_SOLD));
  // Steps of 3 through 11 wares can't meet the same one twice in six offers, because 3 and 11
  // share no factor. Starting at 9 they are 9, 1, 4, 7, 10 and 2.
  for (std::size_t n = 0; n < 6; ++n)
    offer(SOMETIMES_SOLD[(first + 3 * n) % std::size(SOMETIMES_SOLD)]);
}

}  // namespace

COMMAND(s_rodeo_reexc) {
  const bool paid = call.numberIn("t", 1, 2) == 1;
  Json reply = paid ? spend(call, {Good::money(RENEWAL_PRICE)}).asCosts() : Json::object();
  // Looks for the key, not for entries: a player who has bought everything has an empty list and
  // gets no free renewal until the new day erases it.
  if (paid || !call.player.kept["arena"].contains("goods")) stock(call);
  std::string list;
  for (const Json& good : call.player.kept["arena"]["goods"])
    append(list, '|', joined(good["id"], good["item"], good["currency"], good["price"]));
  reply["list"] = list;
  return reply;
}

COMMAND(s_rodeo_exc) {
  Json& goods = call.player.kept["arena"]["goods"];
  // A copy, because the row is erased next while its price, item and id are still needed.
  const Json good = needRow(goods, call.number("id"));
  // Comparing whole rows finds the right one even when two offer the same item, since their entry
  // numbers differ.
  goods.erase(std::find(goods.begin(), goods.end(), good));
  Json reply = spend(call, {Good::of(good["currency"], good["price"])}, 2).asCosts();
  const Receipt receipt = give(call, {Good::item(good["item"])});
  reply.update(receipt.asGains());
  if (!receipt.tokens.empty()) reply["toki"] = receipt.tokens[0];  // one row here, not a list
  reply["id"] = good["id"];
  return reply;
}

NEW_DAY(arenaShop) {
  call.player.kept["arena"].erase("goods");
}

}  // namespace practice::arena_shop
