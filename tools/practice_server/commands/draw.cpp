/*
 * Runs the games of chance: a wheel, draws of manuals and a lucky cat, with an exchange that takes
 * the cat's coupons among other things. A draw works out its price, charges it, rolls on a
 * weighted table and hands out the goods, which the tables hold as strings for readGoods or
 * readPairs. Free turns and daily counts live in call.player, and NEW_DAY(draw) must reset them,
 * or the free draws and the cat's turns would not come back.
 */
#include <ranges>

#include "practice_server/feature.h"

namespace practice::draw {
namespace {

constexpr int SHORT_OF_GOLD = 3;
constexpr int COUPON = 21129, CAT_TURNS_A_DAY = 10;
constexpr int FIRST_FORMATION = 20225, FORMATIONS = 8;

// Weights count relative to the sum of their table. WHEEL and MANUALS each add up to 100, so there
// they read as percents; changing one weight shifts the odds of all the others.
struct Chanced {
  const char* goods;
  int weight;
};

// The lucky wheel's nine sectors, clockwise, as they are painted.
constexpr Chanced WHEEL[] = {{"coin,0,50000", 10}, {"money,0,80", 12},   {"pack,21120,1", 14},
                             {"coin,0,5000", 18},  {"pack,41002,1", 12}, {"pack,21116,1", 12},
                             {"pack,21117,1", 7},  {"pack,21119,1", 5},  {"pack,21118,1", 10}};

// Plain "item,count" pairs for readPairs, without the leading kind that WHEEL's strings have for
// readGoods.
constexpr Chanced MANUALS[] = {{"21104,10", 30}, {"21105,2", 20}, {"21116,1", 20}, {"21117,1", 8},
                               {"21130,1", 10},  {"20213,1", 4},  {"20219,1", 4},  {"20222,1", 4}};

// The gold of the cat's nine sectors, clockwise, as they are painted.
constexpr int CAT_GOLD[] = {8888, 888, 1888, 1288, 3888, 1088, 2288, 1688, 2888};
// Goes with CAT_GOLD sector by sector, so the two must stay in step. The sum is 105, which makes
// 8888 gold a 1 in 105 chance.
constexpr int CAT_WEIGHTS[] = {1, 22, 12, 18, 4, 20, 8, 14, 6};

// The position, counted from 1, is the id that the client sends back, so inserting a row in the
// middle renumbers the offers after it.
constexpr struct Offer {
  const char *gain, *cost;
} OFFERS[] = {{"pack,21104,1", "pack,21129,1"},  {"pack,21116,1", "pack,21129,3"},
              {"pack,21117,1", "pack,21129,6"},  {"pack,21119,1", "pack,21129,8"},
              {"pack,21102,1", "pack,21129,10"}, {"gem,20066,1", "pack,21129,15"},
              {"lh,21106,1", "pack,21129,20"},   {"pack,20232,1", "pack,21129,80"},
              {"pack,21105,1", "sw,0,100"},      {"pack,21130,1", "sw,0,600"},
              {"pack,21128,1", "rongy,0,200"},   {"pack,20003,1", "rongy,0,1500"},
              {"pack,21108,1", "pack,21129,200"}};

const char* roll(Call& call, const auto& table) {
  return table[call.world.chance.weighted(table | std::views::transform(&Chanced::weight))].goods;
}

// `place` is that of the factor in the list of discounts.
int discounted(Call& call, int price, std::size_t place) {
  const auto factors = core::splitToKeep(call.world.news["discounts"].get<std::string>(), ',');
  const double factor = place < factors.size() ? core::toReal(factors[place]) : 0;
  // A missing, zero or negative factor leaves the price alone; a factor of 0.5 turns 4700 into
  // 2350.
  return factor > 0 ? core::toInteger(price * factor) : price;
}

int onceOrTenTimes(const Call& call) {
  require(call.number("t") == 1 || call.number("t") == 10, 1);
  return static_cast<int>(call.number("t"));
}

int catTurnsLeft(Call& call) {
  return CAT_TURNS_A_DAY - call.player.kept["cat_turns"].get<int>();
}

}  // namespace

COMMAND(hyzp_open) {
  // The sense is reversed: 0 means that the free spin is still there.
  return {{"first", call.player.role["ishyzp"] == 1 ? 0 : 1}};
}

COMMAND(hyzp_cj) {
  const int spins = onceOrTenTimes(call);
  Json& free = call.player.role["ishyzp"];
  // Ten spins cost 7000 before the discount and never use the free one; a single spin is free once
  // a day, then 700.
  const int price = spins == 10 ? discounted(call, 7000, 3) : free == 1 ? 0 : 700;
  spend(call, {Good::money(price)}, SHORT_OF_GOLD);
  // `free` refers to the role itself, so it may be cleared only after the price has been read from
  // it.
  if (spins == 1) free = 0;

  Json prizes = Json::array();
  for (int spin = 0; spin < spins; ++spin) {
    const std::string prize = roll(call, WHEEL);
    give(call, readGoods(prize));
    prizes.push_back(prize);
  }
  return {{"needmoney", price}, {"items", prizes}};
}

COMMAND(getslc) {
  return {{"num", call.player.kept["manual_draws"]}};
}

COMMAND(slc) {
  const int draws = onceOrTenTimes(call);
  Json& singles = call.player.kept["manual_draws"];
  // The first single draw of a day is free. Draws of ten aren't counted, so they leave it
  // available.
  const int price = draws == 10 ? discounted(call, 4700, 0) : singles == 0 ? 0 : 500;
  spend(call, {Good::money(price)}, SHORT_OF_GOLD);
  if (draws == 1) add(singles, 1);
  call.player.role["isslc"] = 0;

  Chance& chance = call.world.chance;
  // One of ten draws, at a random position, is sure to be a formation from 20225 to 20232. For a
  // single draw, -1 matches no position.
  const int formationAt = draws == 10 ? chance.below(draws) : -1;
  std::string pairs;
  for (int draw = 0; draw < draws; ++draw) {
    append(pairs, ',',
           draw == formationAt ? joined(FIRST_FORMATION + chance.below(FORMATIONS), 1)
                               : std::string(roll(call, MANUALS)));
  }
  give(call, readPairs(pairs));
  return {{"t", draws}, {"needmoney", price}, {"items", pairs}};
}

COMMAND(z_luckyCat_trtaopen) {
  return {{"oveNum", catTurnsLeft(call)}};
}

// Ten turns are one turn at ten times the stake.
COMMAND(z_luckyCat_trta) {
  const int stake = call.numberIn("t", 0, 1) == 1 ? 10 : 1;
  require(catTurnsLeft(call) > 0, 2);
  // A tenfold turn also counts as one, so the stake doesn't use up the day's ten turns faster.
  add(call.player.kept["cat_turns"], 1);
  Json reply = spend(call, {Good::money(2000 * stake)}, SHORT_OF_GOLD).asCosts();
  const int sector = call.world.chance.weighted(CAT_WEIGHTS);
  // At stake 10, sector 5 returns 10,880 gold and 10 coupons for the 20,000 paid. The client
  // counts sectors from 1 and is told 6.
  reply.update(
      give(call, {Good::money(CAT_GOLD[sector] * stake), Good::item(COUPON, stake)}).asGains());
  reply.update({{"oveNum", catTurnsLeft(call)}, {"trtaIndex", sector + 1}});
  return reply;
}

COMMAND(z_luckyCat_shOpen) {
  Json lines = Json::array();
  // The size before the push numbers the lines from 1, so the first one reads
  // "1_pack,21104,1_pack,21129,1".
  for (const Offer& offer : OFFERS)
    lines.push_back(std::to_string(lines.size() + 1) + '_' + offer.gain + '_' + offer.cost);
  return {{"info", lines}};
}

COMMAND(z_luckyCat_shExc) {
  const int id = call.numberIn("id", 1, std::size(OFFERS));
  const Offer& offer = OFFERS[id - 1];
  Json reply = spend(call, readGoods(offer.cost), 2).asCosts("needitem");
  reply.update(give(call, readGoods(offer.gain)).asGains({.gems = "items"}));
  if (reply.contains("toki")) reply["toki"] = Json(reply["toki"].front());  // one row, not a list
  reply["id"] = id;
  return reply;
}

NEW_DAY(draw) {
  call.player.role["ishyzp"] = 1;
  call.player.role["isslc"] = 1;
  call.player.kept["manual_draws"] = 0;
  call.player.kept["cat_turns"] = 0;
}

}  // namespace practice::draw
