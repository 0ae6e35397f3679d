#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "practice_server/command.h"

namespace practice {

constexpr int TICKET = 20100;  // the item that pays for a challenge when no try is left
constexpr int BOOK_FRAGMENT = 21104;
constexpr int SPIN = 720;  // of the wheel's count

// As `t` of a fight's request names them.
enum class Foe { Troops = 1, Boss, Elite };

// What fights have brought, until it is paid.
struct Spoils {
  std::int64_t experience = 0, coins = 0, qi = 0;
  std::map<int, int> items, gems, spent;  // how many of each
  std::vector<int> gear;
  int fights = 0;  // against troops: they turn the wheel and practise the tactics

  void gather(int stage, Foe foe, bool won, Chance& chance);
};

// Gives them to the player, and returns the keys by which a reply tells of it.
Json pay(Call& call, const Spoils& spoils);

int qualityOf(int gear);  // 1 to 5
int countOf(const Player& player, int item);

}  // namespace practice
