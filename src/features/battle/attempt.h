#pragma once

#include <cstdint>

namespace battle {

// What the player agrees to when he takes on the boss.
struct Attempt {
  std::int32_t stage = 0;    // whose boss that is
  bool takesTicket = false;  // in place of one of the day's tries

  static Attempt now();
  bool holds() const;  // still, or on better terms: a try in place of the ticket
};

}  // namespace battle
