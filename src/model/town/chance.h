#pragma once

#include <functional>

namespace model {

// A source of random numbers, from 0 to below 1. Each table that draws has its own, which a test
// replaces.
using Chance = std::function<double()>;
Chance evenChance();

}  // namespace model
