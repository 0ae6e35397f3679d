#pragma once

#include "practice_server/fight/simulator.h"
#include "practice_server/world.h"

// Makes the fighters. A player's values come from his role. A monster's are scaled to the player,
// by the ratio of its force to his power.
namespace practice {

Fighter hero(const Player& player, std::string id, std::string own = "self");

// Somebody as strong as this player, who fights as a role of that face does.
Fighter peerOf(const Player& player, std::string id, std::string name, int face, std::string own);

// Some of a stage's troops, whom a few blows fell.
Side troops(const Player& player, int stage, Chance& chance);

// A boss, in later stages between guards. Against his force the player wins about as often as the
// battle panel says. A `force` other than 0 replaces that of the table.
Side boss(const Player& player, int monster, int force = 0);

// The same for a boss outside the campaign: the first of these monsters, guarded by the others.
Side band(const Player& player, const std::vector<int>& monsters, int force = 0);

}  // namespace practice
