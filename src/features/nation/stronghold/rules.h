#pragma once

// The three strongholds, each of which two nations contest. Nations are 1 Wei, 2 Shu and 3 Wu.

#include <cstdint>
#include <string>
#include <string_view>

namespace nation::stronghold {

inline constexpr std::int32_t maxZLD = 600;  // the degree of occupation that wins a stronghold
inline constexpr double PERIOD = 172800;     // how long a stronghold is held, in seconds

struct Stronghold {
  const char *nameKey, *titleKey;
  std::int32_t first, second;  // the nations that contest it

  bool admits(std::int32_t nation) const { return nation == first || nation == second; }
  std::int32_t barred() const { return 6 - first - second; }
  // Any nation but the first counts as the second.
  std::int32_t sideOf(std::int32_t nation) const { return nation == first ? first : second; }
  std::int32_t rivalOf(std::int32_t nation) const { return nation == first ? second : first; }
};
const Stronghold& strongholdOf(std::int32_t city);  // `city` is 1 to 3; any other gives the nearest

// How far the two nations have come, read from "nation,degree,nation,degree".
struct Degrees {
  explicit Degrees(std::string_view zld);
  bool decided() const { return own >= maxZLD || other >= maxZLD; }

  std::int32_t own = 0, other = 0;  // the degree of the player's nation, and of its rival
};

std::string nationName(std::int32_t nation);  // any nation but 1 and 2 is Wu
std::string emblemName(std::int32_t nation);  // any nation but 1 and 2 is Wu

double secondsLeft(double span, double start);  // in server time; below 0 once it is over

// Tells the whole server what `user` has done for the player's nation at that stronghold.
void proclaim(std::string_view key, std::int32_t city, std::string_view user);

}  // namespace nation::stronghold
