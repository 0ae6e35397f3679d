#pragma once

#include <array>
#include <cstdint>
#include <numeric>
#include <string>
#include <string_view>

namespace cultivation {

// Points on four things that a list numbers from 1: the base attributes, or the aptitudes.
using Points = std::array<std::int32_t, 4>;

Points readPoints(std::string_view pairs);      // "1,120,3,60"; what isn't named has none
std::string writePoints(const Points& points);  // all four pairs, zeros included

inline std::int32_t sumOf(const Points& points) {
  return std::accumulate(points.begin(), points.end(), 0);
}

}  // namespace cultivation
