/*
 * Runs frame timers against a clock that moves only when a test says so. Each frame moves the
 * clock and then the toolkit's motion, from which the timers fire. Their events are written into
 * one string, a number for a firing and a letter for the others, so that a single comparison
 * checks both which events came and in what order.
 */
#include "display/frame_timers.h"

#include <string>

#include "support/tree_fixture.h"

namespace display {
namespace {

using std::chrono::milliseconds;

struct FrameTimersTest : TreeFixture {
  std::string heard;

  // Frames that come evenly.
  void frames(int count, int apart = 16) {
    for (int i = 0; i < count; ++i) {
      // The clock goes first, so whatever runs in the frame finds it at the frame's time.
      clock.advance(milliseconds{apart});
      toolkit.motion.advance(milliseconds{apart});
    }
  }
  void record(Timer2D& timer) {
    timer.addEventListener(TimerEvent2D::TIMER, [this](const TimerEvent2D& event) {
      heard += std::to_string(event.targetRepeatCount);
    });
    for (const auto& [kind, letter] : {std::pair(TimerEvent2D::TIMER_END, 'e'),
                                       {TimerEvent2D::TIMER_RESET, 'r'},
                                       {TimerEvent2D::TIMER_SRATR, 's'},
                                       {TimerEvent2D::TIMER_STOP, 'p'}})
      timer.addEventListener(kind, [this, letter](const TimerEvent2D&) { heard += letter; });
  }
  // Empties the log as it reads it, so each comparison covers only what came since the last.
  std::string take() { return std::exchange(heard, {}); }
};

TEST_F(FrameTimersTest, FiresAtMostOnceAFrameUpToItsLimit) {
  Timer2D timer;
  record(timer);
  timer.addEventListener("EVENT2D_OTHER", [this](const TimerEvent2D&) { heard += '?'; });
  EXPECT_FALSE(toolkit.motion.moving()) << "it needs no frames yet";
  timer.stop();
  timer.repeatCount = 3;
  timer.start();
  timer.start();
  EXPECT_TRUE(toolkit.motion.moving());
  frames(2);
  // Stopping an idle timer is still announced, while the second start isn't.
  EXPECT_EQ(take(), "ps12");
  frames(2, 100);
  // However long the frame, it brings one firing; the third is the last, and the end follows at
  // once.
  EXPECT_EQ(take(), "3e") << "in one frame";
  EXPECT_FALSE(toolkit.motion.moving() || toolkit.motion.hurrying());

  timer.delay = 40;
  timer.repeatCount = Timer2D::WITHOUT_END;
  timer.start();
  timer.reset();
  frames(9);
  // With frames of 16 and a delay of 40 it fires at 48, 96 and 144. The reset started the count
  // anew and left the timer running.
  EXPECT_EQ(take(), "sr123") << "each third frame, since lateness isn't caught up";
  timer.reset();
  // Without a listener named, all those of the kind go, so the stop below isn't heard.
  timer.removeEventListener(TimerEvent2D::TIMER_STOP);
  frames(3);
  timer.stop();
  frames(3);
  EXPECT_EQ(take(), "r1");
}

TEST_F(FrameTimersTest, APauseLongerThanTheDelayEndsWithAFiring) {
  Timer2D timer(30), resting(30);
  record(timer);
  record(resting);
  resting.suspend(1000);
  timer.start();
  TimerLists::target().suspend(100);
  frames(5, 20);
  EXPECT_EQ(take(), "s1");
  timer.suspend(1000);
  // A pause of 0 replaces the long one, so the timer may fire again at once.
  timer.suspend(0);
  resting.start();
  frames(2, 20);
  EXPECT_EQ(take(), "s21") << "a timer that doesn't run isn't paused";
}

TEST_F(FrameTimersTest, ACallbackMayDisposeOfAnyTimerAndMakeOthers) {
  auto first = std::make_unique<Timer2D>();
  Timer2D second, third;
  std::unique_ptr<Timer2D> late;
  first->addEventListener(TimerEvent2D::TIMER, [&](const TimerEvent2D& event) {
    EXPECT_EQ(event.target, first.get());
    heard += '1';
    second.dispose();
    second.dispose();
    late = std::make_unique<Timer2D>(0);
    record(*late);
    late->start();
    // Frees the timer whose callback is running, and this function with it, so it has to be the
    // last step.
    first.reset();
  });
  record(second);
  record(third);
  for (Timer2D* timer : {first.get(), &second, &third}) timer->start();
  take();
  frames(1);
  EXPECT_EQ(take(), "1s1") << "the third timer isn't skipped, and the new one waits";
  frames(1);
  // The third timer started earlier and fires first, for the second time; the new one follows with
  // its first.
  EXPECT_EQ(take(), "21");
}

}  // namespace
}  // namespace display
