#pragma once

#include "platform/network.h"

namespace tests {

// Runs the network's turns until something has happened, for at most ten seconds. Says whether it
// has.
template <class Condition>
bool until(platform::Network& network, Condition happened) {
  const platform::SystemClock clock;
  const auto end = clock.now() + std::chrono::seconds{10};
  while (!happened()) {
    if (clock.now() > end) return false;
    network.wait(end - clock.now());
    network.update();
  }
  return true;
}

}  // namespace tests
