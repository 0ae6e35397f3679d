#pragma once

#include <gtest/gtest.h>

#include "display/stage.h"
#include "display/toolkit.h"

// A stage on a clock that stands still until the test moves it.
struct TreeFixture : testing::Test {
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  display::Toolkit toolkit{clock, timers};
  display::Stage stage{clock};

  void touch(platform::TouchPhase phase, double x, double y, int finger = 0) {
    stage.touch({finger, phase, x, y});
  }
};
