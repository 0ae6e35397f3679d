/*
 * Turns the text form of four point values, pairs of number and points, into an array and back.
 */
#include "features/cultivation/points.h"

#include <vector>

#include "core/convert.h"

namespace cultivation {

Points readPoints(std::string_view pairs) {
  Points points{};
  const std::vector<std::string_view> fields = core::split(pairs, ',');
  // A last field without a partner is ignored.
  for (std::size_t at = 0; at + 1 < fields.size(); at += 2) {
    const std::int32_t number = core::toInteger(fields[at]);
    if (number < 1 || number > std::ssize(points)) continue;
    // Repeated numbers add up: "1,10,1,5" gives the first 15.
    points[number - 1] = core::toInteger(points[number - 1] + core::toReal(fields[at + 1]));
  }
  return points;
}

std::string writePoints(const Points& points) {
  std::vector<std::string> pairs;
  // {120, 0, 60, 0} becomes "1,120,2,0,3,60,4,0", which readPoints() turns back into the same
  // array.
  for (std::size_t at = 0; at < points.size(); ++at)
    pairs.push_back(std::to_string(at + 1) + "," + std::to_string(points[at]));
  return core::join(pairs, ",");
}

}  // namespace cultivation
