#pragma once

#include <cstdint>
#include <string>

#include "practice_server/world.h"

// The rows of gear: the hero's in `zb`, the generals' in `wjzb`, the tokens in `tokeni`.
namespace practice {

// An id that none of the player's rows has: for gear, a general, a tactic.
int newRowId(Player& player);

// A new row of this item, with rolled attributes. It isn't in the bag until it is given.
Json makeGear(Player& player, int item, Chance& chance);

// A piece that can be enhanced needs its `sxid` beforehand, for no reply to an enhancement has one.
void giveSpecialAttribute(Json& row);
std::string rollDarkGoldLine(int item, Chance& chance);  // a line that refining may change

// The row with this id among the hero's and the generals' gear. Refuses if there is none.
Json& needGear(Player& player, std::int64_t id, int ret = 1);

// How many more pieces the bag takes. Only unworn hero gear counts.
int roomInBag(const Player& player);

}  // namespace practice
