/*
 * Answers two commands about a wheel of prizes. One reports kept["wheel"], which pay() in
 * spoils.cpp fills after fights; the other charges for one or ten spins, draws a sector by weight
 * for each and hands the prize over at once.
 */
#include <ranges>

#include "practice_server/feature.h"
#include "practice_server/fight/spoils.h"

namespace practice::wheel {
namespace {

// The nine sectors, clockwise.
constexpr struct Prize {
  std::string_view kind;
  // The weights add up to 100, so each reads as a percentage.
  int item, count, weight;
} PRIZES[] = {{"coin", 0, 20'000, 22}, {"money", 0, 400, 1},   {"gem", 20026, 1, 14},
              {"pack", 21107, 50, 20}, {"pack", 21104, 5, 14}, {"coin", 0, 50'000, 8},
              {"pack", 21105, 2, 9},   {"pack", TICKET, 1, 9}, {"money", 0, 200, 3}};

}  // namespace

COMMAND(zp_cj_open) {
  return {{"num", call.player.kept["wheel"]}};
}

COMMAND(zp_cj) {
  const std::int64_t spins = call.number("t");
  if (spins != 1 && spins != 10) return {{"ret", UNKNOWN}};
  spend(call, {Good::of("wheel", spins * SPIN)});

  Chance& chance = call.world.chance;
  Json prizes = Json::array();
  for (int n = 0; n < spins; ++n) {
    // A copy, because the gem's id is changed below: 20026 becomes 20026 to 20029.
    Prize prize = PRIZES[chance.weighted(PRIZES | std::views::transform(&Prize::weight))];
    if (prize.kind == "gem") prize.item += chance.below(4);  // any of the four colours
    // The same text is given and reported, so the two cannot differ.
    const std::string triple = joined(prize.kind, prize.item, prize.count);
    give(call, readGoods(triple));
    prizes.push_back(triple);
  }
  return {{"items", prizes}, {"items2", ""}, {"needmoney", 0}};
}

}  // namespace practice::wheel
