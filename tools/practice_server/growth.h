#pragma once

#include <cstdint>

#include "practice_server/world.h"

// How a role grows: attributes, levels and tasks.
namespace practice {

// By their places in the role's `abt`.
enum class Attribute {
  Life = 2,
  Mana = 4,
  ManaRegained = 5,
  Attack = 20,
  WitsAttack = 22,
  Power = 24,
};
int attribute(const Player& player, Attribute which);

void add(Json& counter, std::int64_t amount);  // one that is missing stands at 0

// Returns what a reply tells of the levels that he rises by it: nothing where there is none.
Json gainExperience(Player& player, std::int64_t amount);

// He has done once more what a task may ask for.
void countDeed(Player& player, const std::string& deed);

// {"taski": ...} when a task has opened or been fulfilled since it was last told, else nothing.
Json newsOfTasks(Player& player);

}  // namespace practice
