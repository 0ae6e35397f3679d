#pragma once

#include <vector>

#include "practice_server/command.h"
#include "practice_server/fight/simulator.h"

// Fights outside the campaign, answered with their battle records.
namespace practice {

constexpr int NO_FIGHT = 2;  // the code on which the battle page returns to the idle fight

// Somebody made up, as strong as this player. `face` is from 1 to 8.
Fighter stranger(const Player& player, int face, const char* own);

// The player fights by himself, and the command counts as a deed.
Json alone(Call& call, Side others);

// The player's team meets wave after wave. The whole run is fought when its first stage is asked
// for, and kept for the requests that follow.
Json stageOfRun(Call& call, std::vector<Side> waves, Chance& chance, const char* countOfOthers);

}  // namespace practice
