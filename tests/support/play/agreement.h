#pragma once

#include <string>
#include <vector>

#include "core/fields.h"

class Play;

// Where the player's records differ from the game data that the server sends: currencies and
// counters, attributes, stacks, gems, gear, tokens, generals, tactics, meridians, insight and
// pills. A line for each, such as "gear 301 status: the client has 0, the server 1". Lines that
// hold one of `except` are left out.
std::string differencesFrom(const core::Fields& gameData,
                            const std::vector<std::string>& except = {});

// The same, once the client has had time to catch up: it credits a prize when the wheel has
// stopped, and a fight's loot when the fight has been shown.
std::string lastingDifferences(Play& play, const std::vector<std::string>& except = {});
