#include <ranges>

#include "practice_server/fight/spoils.h"
#include "practice_server/growth.h"
#include "practice_server/lists.h"

using namespace practice;

namespace {

// The nine sectors, clockwise.
constexpr struct Prize {
  std::string_view kind;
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
  if (call.player.kept["wheel"] < spins * SPIN) return {{"ret", 1}};
  add(call.player.kept["wheel"], -spins * SPIN);

  Chance& chance = call.world.chance;
  Json prizes = Json::array();
  Spoils spoils;
  for (int n = 0; n < spins; ++n) {
    Prize prize = PRIZES[chance.weighted(PRIZES | std::views::transform(&Prize::weight))];
    if (prize.kind == "gem")
      spoils.gems[prize.item += chance.below(4)] += prize.count;
    else if (prize.kind == "pack")
      spoils.items[prize.item] += prize.count;
    else
      add(call.player.role[prize.kind], prize.count);
    prizes.push_back(joined(prize.kind, prize.item, prize.count));
  }
  pay(call, spoils);
  return {{"items", prizes}, {"items2", ""}, {"needmoney", 0}};
}
