/*
 * Checks when timers tick, using a virtual clock so that no test really waits. Each step moves the
 * clock and then updates the timers once, so a single update may have several ticks to catch up on
 * or drop.
 */
#include "platform/timers.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

struct TimersTest : testing::Test {
  VirtualClock clock;
  Timers timers{clock};
  void pass(Duration step) {
    clock.advance(step);
    timers.update();
  }
};

TEST_F(TimersTest, TicksAsOftenAsItsIntervalFitsAndDropsWhatAStallMissed) {
  int ticks = 0;
  Timer timer(timers, 5ms, [&] { ++ticks; });
  timer.start();
  // 16 ms hold three intervals of 5 ms; the spare 1 ms counts, so 4 ms more bring the fourth tick.
  pass(16ms);
  EXPECT_EQ(ticks, 3);
  pass(4ms);
  EXPECT_EQ(ticks, 4);
  pass(60s);
  EXPECT_EQ(ticks, 5);
  pass(5ms);
  EXPECT_EQ(ticks, 6);
}

TEST_F(TimersTest, ATickThatComesLateDoesNotPutOffTheNext) {
  int ticks = 0;
  Timer timer(timers, 1s, [&] { ++ticks; });
  timer.start();
  // The tick due at 1000 ms runs at 1400 ms, yet the next stays due at 2000 ms, not 2400 ms.
  pass(1400ms);
  EXPECT_EQ(ticks, 1);
  pass(600ms);
  EXPECT_EQ(ticks, 2);
}

TEST_F(TimersTest, MayOutliveWhatRunsIt) {
  auto brief = std::make_unique<Timers>(clock);
  Timer timer(*brief, 5ms, [] {});
  timer.start();
  brief.reset();
  EXPECT_FALSE(timer.running());
}

TEST_F(TimersTest, TicksOfSeveralTimersComeInTheOrderOfTheirMoments) {
  std::string order;
  Timer slow(timers, 30ms, [&] { order += 's'; });
  Timer quick(timers, 20ms, [&] { order += 'q'; });
  slow.start();
  quick.start();
  // Ticks fall at 20, 30, 40 and 60 ms; at 60 ms both are due, and the timer started first goes
  // first.
  pass(60ms);
  EXPECT_EQ(order, "qsqsq");
}

TEST_F(TimersTest, ATickMayEndItsOwnTimerOrAnother) {
  int others = 0;
  auto other = std::make_unique<Timer>(timers, 10ms, [&] { ++others; });
  std::unique_ptr<Timer> self;
  self = std::make_unique<Timer>(timers, 5ms, [&] {
    self.reset();
    other.reset();
  });
  self->start();
  other->start();
  pass(50ms);
  EXPECT_EQ(self, nullptr);
  EXPECT_EQ(others, 0);
}

}  // namespace
}  // namespace platform
