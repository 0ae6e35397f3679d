/*
 * Reads the steady clock for intervals and the system clock for the date, both cut to whole
 * microseconds.
 */
#include "platform/clock.h"

namespace platform {

Duration SystemClock::now() const {
  return std::chrono::duration_cast<Duration>(std::chrono::steady_clock::now().time_since_epoch());
}

Duration SystemClock::wall() const {
  return std::chrono::duration_cast<Duration>(std::chrono::system_clock::now().time_since_epoch());
}

}  // namespace platform
