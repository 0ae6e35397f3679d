#pragma once

#include <string>
#include <vector>

#include "practice_server/fight/simulator.h"
#include "practice_server/world.h"

namespace practice {

// The team that this role belongs to, or none. It has "members", their ids with the leader's first;
// "since", the time of its founding; and "board", the members' messages by their ids.
Json* teamOf(World& world, const Player& player);

std::vector<const Player*> teamMates(World& world, const Player& player);  // leaves out the player

// The first two of those whom he has deployed, as cards on his side. They are as strong as he is.
Side companionsOf(const World& world, const Player& player);

}  // namespace practice
