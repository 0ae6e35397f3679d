#pragma once

#include <string>

namespace art {

// The line of a mountain range as points for a path, from the left to the right edge: peaks reach
// up to `height` above `floor`.
std::string ridge(double width, double floor, double height, unsigned seed);

}  // namespace art
