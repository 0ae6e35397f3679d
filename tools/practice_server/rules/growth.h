#pragma once

#include <cstdint>

#include "practice_server/world.h"

namespace practice {

// Adds experience and raises the level. Returns the keys by which a reply tells of a new level, or
// an empty object if he stays at his.
Json gainExperience(Player& player, std::int64_t amount);

using NewLevel = Steps<struct NewLevelKind, Player&, int>;

}  // namespace practice

// Runs once for each level that a player reaches.
#define NEW_LEVEL(name) \
  PRACTICE_STEP(NewLevel, name##NewLevel, ::practice::Player& player, [[maybe_unused]] int level)
