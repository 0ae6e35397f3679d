#pragma once

#include "app/client.h"
#include "net/jconnector.h"

// Lives through that much of the game's time as fast as the machine can: the clock leaps to
// whatever is due next, and stands still while the server is asked. `look` is called after each
// turn.
inline void hurry(
    app::Client& client, platform::VirtualClock& clock, platform::Duration time,
    platform::Duration frame, const std::function<void()>& look = [] {}) {
  using namespace std::chrono_literals;
  for (const auto end = clock.now() + time; clock.now() < end;) {
    if (net::JConnector::getInstance().busy())
      client.network.wait(100ms);
    else
      clock.advance(client.timers.untilNext(client.toolkit.motion.moving() ? frame : 1s));
    client.turn(0ms);
    look();
  }
}
