#pragma once

#include <cstdint>
#include <vector>

#include "model/bag.h"

namespace model {

// The positions for which the bag holds a better piece than the hero wears: first those where he
// wears nothing, then the others in the order of the bag.
std::vector<std::int32_t> placesForBetterGear(const PackItemLibQV& bag);

}  // namespace model
