#pragma once

#include <vector>

#include "practice_server/fight/simulator.h"

namespace practice {

// One side meets wave after wave with its survivors, until it loses or none is left. Returns the
// battle record of each stage, which tells under `countOfOthers` how many opponents still stand.
platform::Json fightRun(Side own, std::vector<Side> waves, Chance& chance,
                        const char* countOfOthers);

}  // namespace practice
