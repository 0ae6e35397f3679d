/*
 * Turns presses, moves and releases into touches of the stage and lets animations run between
 * them. The last place of each finger is remembered, so that `release` happens where the finger
 * was.
 */
#pragma once

#include <map>

#include "support/tree_fixture.h"

// Fingers that go over the stage while time goes by.
struct FingerFixture : TreeFixture {
  void press(double x, double y, int finger = 0) {
    go(platform::TouchPhase::Began, {x, y}, finger);
  }
  void moveTo(double x, double y, int finger = 0) {
    go(platform::TouchPhase::Moved, {x, y}, finger);
  }
  void release(int finger = 0) { go(platform::TouchPhase::Ended, places_[finger], finger); }

  void swipe(display::Point from, display::Point to, platform::Duration time) {
    press(from.x, from.y);
    const int steps = 10;
    for (int i = 1; i <= steps; ++i) {
      // One turn for each move: a swipe over 100 in 200 ms goes on by 10 every 20 ms.
      frames(time / steps, time / steps);
      moveTo(from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps);
    }
    release();
  }

  // Turns of the loop, for this long.
  void frames(platform::Duration time, platform::Duration step = std::chrono::milliseconds{16}) {
    // Only whole steps are taken, so 40 ms in steps of 16 become three turns, or 48 ms.
    for (platform::Duration gone{0}; gone < time; gone += step) {
      clock.advance(step);
      toolkit.motion.advance(step);
      toolkit.emptyBin();
    }
  }

 private:
  void go(platform::TouchPhase phase, display::Point place, int finger) {
    places_[finger] = place;
    touch(phase, place.x, place.y, finger);
  }
  std::map<int, display::Point> places_;
};
