#pragma once

#include <cstdint>

#include "practice_server/command.h"
#include "practice_server/rules/goods.h"

namespace practice {

constexpr int TICKET = 20100;  // the item that pays for a challenge when no try is left
constexpr int BOOK_FRAGMENT = 21104;
constexpr int SPIN = 720;  // what one spin takes of the wheel's count

// By the values of `t` in a fight's request.
enum class Foe { Troops = 1, Boss, Elite };

// What fights have brought, until it is paid.
struct Spoils {
  std::int64_t experience = 0, coins = 0, qi = 0;
  Goods found;      // items, gems and gear
  int tickets = 0;  // how many the fights have cost
  int fights = 0;   // fights against troops: they fill the wheel's count and practise the tactics

  void gather(Call& call, int stage, Foe foe, bool won);
};

// Gives the spoils to the player, and returns the keys by which a reply tells of them.
Json pay(Call& call, const Spoils& spoils);

struct Victory {
  int stage;
  Foe foe;
};
using Loot = Steps<struct LootKind, Call&, const Victory&, Spoils&>;

}  // namespace practice

// Runs for each victory in the campaign, with the `spoils` of that one fight, and may add to them.
#define LOOT(name)                               \
  PRACTICE_STEP(Loot, name##Loot, PRACTICE_CALL, \
                [[maybe_unused]] const ::practice::Victory& victory, ::practice::Spoils& spoils)
