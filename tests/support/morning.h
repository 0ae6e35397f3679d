#pragma once

#include <ctime>
#include <string>

// An order that moves the practice server's clock on to five in the morning in China. A test that
// lets hours pass begins with it, so that no new day breaks at a moment that it doesn't expect.
inline std::string nextMorning() {
  constexpr std::time_t DAY = 24 * 3600, MORNING_IN_UTC = 21 * 3600;
  return "later " + std::to_string(DAY - (std::time(nullptr) - MORNING_IN_UTC) % DAY);
}
