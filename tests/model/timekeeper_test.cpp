/*
 * Runs a Timekeeper on a virtual clock: pass() moves the clock and updates the timers, the ticks
 * reach the change callback, and that appends getNewTime() to elapsed for the tests to compare.
 */
#include "model/timekeeper.h"

#include <gtest/gtest.h>
#include <vector>

namespace model {
namespace {

using namespace std::chrono_literals;

class TimekeeperTest : public testing::Test {
 protected:
  // Moves in steps of 100 ms so that the timers are updated in between; 250ms takes three steps
  // and moves the clock by 300 ms.
  void pass(platform::Duration time) {
    for (; time > 0ms; time -= 100ms) {
      clock.advance(100ms);
      timers.update();
    }
  }

  // The order matters: timers is built from clock, and keeper from both.
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  Timekeeper keeper{timers, clock};
  std::vector<double> elapsed;
  TimekeeperTest() {
    keeper.setRealTimeValue();
    keeper.change = [this](double) { elapsed.push_back(keeper.getNewTime()); };
  }
};

TEST_F(TimekeeperTest, TicksOnceASecondFromTheSecondSecondOn) {
  pass(2s);
  EXPECT_TRUE(elapsed.empty()) << "it hasn't been started";
  keeper.startTicking();
  pass(3s);
  EXPECT_EQ(elapsed, (std::vector<double>{1, 1, 1}));
}

// The time away is worked off at once, what a stall has left over second by second.
TEST_F(TimekeeperTest, AMinuteAwayIsOneLongSecond) {
  keeper.startTicking();
  pass(3s);
  keeper.stopTicking();
  elapsed.clear();
  keeper.setValue(keeper.getValue() + 60'000);
  EXPECT_EQ(elapsed, std::vector<double>{61});
  keeper.startTicking();
  pass(2s);
  EXPECT_EQ(elapsed, (std::vector<double>{61, 1, 1}));
}

}  // namespace
}  // namespace model
