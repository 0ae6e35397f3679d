/*
 * Handles what a player does with things in his bag: opening packs and chests, selling, breaking
 * up and exchanging items, and buying more room. Most commands follow one path: read the stack
 * that the client names, take it out, give what it turns into, and send back the gains with the id
 * and count used. The effect in the catalogue decides which items a command accepts.
 */
#include <algorithm>

#include "practice_server/feature.h"

namespace practice::bag {
namespace {

constexpr int SOUL_STONE = 9, FESTIVAL_ITEM = 23, SOUL_PACK = 33;  // effects of the catalogue
constexpr int MOST_AT_ONCE = 9999;

const Table<std::string> GIFT_PACKS({"Game_thlbxml", "items"},
                                    [](const TableRow& row) { return row.text("items"); });

// Two lists of items with one price each, except in row 2, where the second list holds a price for
// each item of the first.
struct Exchange {
  std::vector<int> items[2];
  int price[2];
};
const Table<Exchange> EXCHANGES({"Game_duihuanxml", "duihuan"}, [](const TableRow& row) {
  return Exchange{{numbersOf(row.text("items1")), numbersOf(row.text("items2"))},
                  {row.number("num1"), row.number("num2")}};
});

// What the chest window shows: the gold chest, then the silver one.
constexpr const char* CHEST_REWARDS[2][10] = {
    {"coin,0,150000", "pack,21102,1", "pack,21101,2", "pack,50004,5", "coin,0,300000",
     "pack,21117,1", "pack,21116,1", "pack,21124,1", "pack,21107,500", "pack,21107,1000"},
    {"coin,0,100000", "coin,0,50000", "pack,21101,1", "pack,21100,2", "pack,21104,50",
     "pack,21116,1", "pack,21105,5", "pack,21125,1", "pack,50003,3", "pack,50003,5"}};

// Takes the stack that the command names out of the bag.
Good useUp(Call& call, const char* itemKey, const char* countKey) {
  // An id that the catalogue lacks is refused before a Good is made of it. The lower bound of 1
  // keeps out zero and negative counts.
  require(ITEMS.contains(call.number(itemKey)));
  const Good stack = Good::item(call.number(itemKey), call.numberIn(countKey, 1, 1'000'000'000));
  spend(call, {stack});
  return stack;
}

}  // namespace

// A gift pack. The client takes it out of the bag by `itemid` and `itemc`.
COMMAND(use_item) {
  // Read before the stack is taken, so an item that isn't a gift pack is refused first.
  Goods inside = readGoods(GIFT_PACKS.need(call.number("itemid")));
  const Good packs = useUp(call, "itemid", "itemc");
  require(packs.count <= MOST_AT_ONCE);
  // The table lists the contents of one pack, so three packs holding 5 of something give 15.
  for (Good& good : inside) good.count *= packs.count;
  Json reply = give(call, inside).asGains();
  reply.update({{"itemid", packs.id}, {"itemc", packs.count}});
  return reply;
}

COMMAND(getfeitem) {
  constexpr int GOLD_POUCH = 41001;
  const Good used = useUp(call, "itemid", "itemc");
  require(ITEMS.at(used.id).effect == FESTIVAL_ITEM);
  // Only the pouch gives money, 10 each; other festival items give coin, so three of them make
  // 26664.
  const Good inside =
      used.id == GOLD_POUCH ? Good::money(10 * used.count) : Good::coin(8888 * used.count);
  Json reply = give(call, {inside}).asGains({.prefix = "add"});
  reply.update({{"itemid", used.id}, {"itemc", used.count}});
  return reply;
}

COMMAND(wekt_item_exc) {
  const Good packs = useUp(call, "id", "count");
  require(ITEMS.at(packs.id).effect == SOUL_PACK);
  // One draw serves the whole stack: four packs give 12 souls of a single kind, out of 50001 to
  // 50004.
  const int soul = 50001 + call.world.chance.below(4);
  Json reply = give(call, {Good::item(soul, 3 * packs.count)}).asGains();
  reply["needitem"] = joined(packs.id, packs.count);
  return reply;
}

COMMAND(s_box_open) {
  const int chest = call.numberIn("t", 1, 2) - 1;
  // Takes two things at once: 21122 and 21124 for the gold chest, 21123 and 21125 for the silver
  // one.
  Json reply = spend(call, {Good::item(21122 + chest), Good::item(21124 + chest)}).asCosts();
  reply.update(give(call, readGoods(call.world.chance.oneOf(CHEST_REWARDS[chest]))).asGains());
  return reply;
}

COMMAND(s_item_sell) {
  const Good sold = useUp(call, "itemid", "count");
  Json reply = give(call, {Good::coin(ITEMS.at(sold.id).price * sold.count)}).asGains();
  reply.update({{"itemid", sold.id}, {"count", sold.count}});
  return reply;
}

// A soul stone of grade A or S, which the last digit of its id tells.
COMMAND(s_fenjie) {
  require(ITEMS.need(call.number("itemid")).effect == SOUL_STONE);
  // Digit 2 gives five of 21118, digit 3 ten of 21119; other grades can't be broken up.
  const int stone = call.number("itemid"), grade = stone % 10;
  require(grade == 2 || grade == 3);
  spend(call, {Good::item(stone)});
  Json reply = give(call, {grade == 2 ? Good::item(21118, 5) : Good::item(21119, 10)}).asGains();
  reply["itemid"] = stone;
  return reply;
}

COMMAND(s_zb_max) {
  Json& places = call.player.role["bagmax"];
  require(places < 200);
  Json reply = spend(call, {Good::money(100)}).asCosts();
  // Adds ten places but stops at 200, so from 195 the same price buys five.
  places = std::min(places.get<int>() + 10, 200);
  reply["max2"] = places;
  return reply;
}

COMMAND(s_exchange) {
  constexpr int PILLS = 2;  // in this row the second list holds the prices of the first
  constexpr int FRAGMENTS[3][2] = {{21116, 21117}, {21120, 0}, {21118, 21119}};
  const int page = call.numberIn("t", 1, 3);
  // Page 2 has a single list to buy from, which also keeps the 0 in FRAGMENTS from being used as
  // an item.
  const int list = call.numberIn("itemlv", 1, page == PILLS ? 1 : 2) - 1;
  const Exchange& row = EXCHANGES.at(page);
  const auto offer = std::ranges::find(row.items[list], call.number("itemid"));
  require(offer != row.items[list].end());

  // On page 2 the price stands at the same position as the item: the third pill costs the third
  // number. Elsewhere one price holds for the whole list.
  const int price = page == PILLS ? row.items[1].at(offer - row.items[0].begin()) : row.price[list];
  Json reply = spend(call, {Good::item(FRAGMENTS[page - 1][list], price)}).asCosts("items");
  give(call, {Good::item(*offer)});
  reply["itemid"] = *offer;
  return reply;
}

}  // namespace practice::bag
