/*
 * Checks whom a touch reaches, from its beginning to its end or cancellation, and when it counts
 * as a tap. Two squares stand side by side in a panel, and record() makes an object write the
 * phases it hears into heard; take() returns that text and empties it, so an expectation covers
 * what came since the last one. An object hears a touch before its parent does. The double-tap
 * tests also depend on the time between touches, which they move by hand through the clock.
 */
#include <functional>
#include <string>

#include "display/image.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

using namespace std::chrono_literals;

struct TouchTest : TreeFixture {
  std::string heard;
  Container& panel = stage.add<Container>();
  Quad& left = panel.add<Quad>(100, 100);
  Quad& right = panel.add<Quad>(100, 100);

  void SetUp() override {
    right.moveTo(100, 0);
    record(left, "left");
    record(right, "right");
    record(panel, "panel");
  }
  void record(DisplayObject& object, const std::string& name) {
    object.touched.listen([this, name](const TouchEvent& event) {
      // The letters follow the order of the phases: b for Began, m for Moved, e for Ended and c
      // for Cancelled. Another order of the enumerators would give false letters.
      heard += name + "bmec"[static_cast<int>(event.touch.phase)] + ' ';
    });
  }
  std::string take() { return std::exchange(heard, {}); }
};

TEST_F(TouchTest, StaysWithTheObjectItBeganOnWhereverTheFingerGoes) {
  touch(TouchPhase::Began, 10, 10);
  touch(TouchPhase::Moved, 150, 10);
  touch(TouchPhase::Ended, 500, 500);
  EXPECT_EQ(take(), "leftb panelb leftm panelm lefte panele ");
  touch(TouchPhase::Began, 500, 500);
  touch(TouchPhase::Ended, 10, 10);
  EXPECT_EQ(take(), "");
}

TEST_F(TouchTest, MeetsWhatIsSeenThereWhenTheStageFitsAnotherWindow) {
  stage.setScale(2);
  stage.moveTo(100, 0);
  Point place;
  right.touched.listen([&](const TouchEvent& event) { place = event.in(right); });
  // In the stage's own units x is (310 - 100) / 2 = 105, which is 5 inside the right square, and y
  // is 20 / 2 = 10.
  touch(TouchPhase::Began, 310, 20);
  EXPECT_EQ(take(), "rightb panelb ");
  EXPECT_EQ(place, (Point{5, 10}));
}

TEST_F(TouchTest, AParentHearsNothingOfATouchWhoseBeginningWasStopped) {
  left.touched.listen([](TouchEvent& event) {
    // Stopped in the first phase alone, yet the panel misses the end as well: who hears a touch is
    // settled when it begins.
    if (event.is(TouchPhase::Began)) event.stop();
  });
  touch(TouchPhase::Began, 10, 10);
  touch(TouchPhase::Ended, 10, 10);
  EXPECT_EQ(take(), "leftb lefte ");
}

TEST_F(TouchTest, FingersGoTheirOwnWaysAndAreCancelledTogether) {
  touch(TouchPhase::Began, 10, 10, 1);
  touch(TouchPhase::Began, 110, 10, 2);
  touch(TouchPhase::Ended, 10, 10, 1);
  EXPECT_EQ(stage.touches(), 1u);
  touch(TouchPhase::Began, 20, 10, 1);
  take();
  // Finger 2 is cancelled first, as finger 1 was lifted and began anew after it.
  stage.cancelTouches();
  EXPECT_EQ(take(), "rightc panelc leftc panelc ");
  touch(TouchPhase::Ended, 10, 10, 1);
  EXPECT_EQ(take(), "") << "the device reports the end of a touch that is over";
}

TEST_F(TouchTest, ANewTouchCancelsOneWhoseEndWasLost) {
  touch(TouchPhase::Began, 10, 10);
  touch(TouchPhase::Began, 110, 10);
  EXPECT_EQ(take(), "leftb panelb leftc panelc rightb panelb ");
}

TEST_F(TouchTest, OnlyAFingerThatStaysAndIsLiftedAloneTaps) {
  std::string taps;
  panel.touched.listen([&](const TouchEvent& event) {
    if (event.is(TouchPhase::Ended)) taps += event.taps(left) ? 'y' : 'n';
  });
  stage.point = 2;  // on a screen with two pixels to a point, 32 are the most
  // The finger passes through by on its way to end. From (10, 10) to (40, 20) is 31.6 pixels, just
  // within the 32, while (10, 43) is 33 away and spoils the tap for good.
  const struct {
    Point start, by, end;
    const char* taps;
  } CASES[] = {{{10, 10}, {10, 10}, {10, 10}, "y"},
               {{10, 10}, {40, 20}, {30, 20}, "y"},
               {{10, 10}, {10, 43}, {10, 10}, "n"},   // it has come back
               {{90, 10}, {90, 10}, {101, 10}, "n"},  // beside the object
               {{10, 10}, {10, 10}, {90, 90}, "n"}};
  for (const auto& [start, by, end, expected] : CASES) {
    touch(TouchPhase::Began, start.x, start.y);
    touch(TouchPhase::Moved, by.x, by.y);
    touch(TouchPhase::Ended, end.x, end.y);
    EXPECT_EQ(std::exchange(taps, ""), expected) << by.x << "," << by.y << " " << end.x;
  }

  // Lifting finger 3 while two others rest still taps. Those two end in a single call of
  // stage.touch(), which counts as lifting them together, so neither does.
  for (const int finger : {1, 2, 3}) touch(TouchPhase::Began, 10, 10, finger);
  touch(TouchPhase::Ended, 10, 10, 3);
  const platform::TouchInput turn[] = {{1, TouchPhase::Ended, 10, 10},
                                       {2, TouchPhase::Ended, 10, 10}};
  stage.touch(turn);
  EXPECT_EQ(taps, "ynn");
}

// Else two fingers on a button would buy twice, although the first purchase turned it off.
TEST_F(TouchTest, WhatWasHiddenOrTurnedOffUnderAFingerIsNotTapped) {
  const std::function<void(bool)> switches[] = {
      [&](bool on) { left.setTouchable(on); },
      [&](bool on) { panel.setVisible(on); },
  };
  for (const auto& turn : switches) {
    touch(TouchPhase::Began, 10, 10);
    // With the object or its parent switched off, the square and the panel hear a cancellation
    // where the end would have been. Both are switched on again for the next round.
    turn(false);
    touch(TouchPhase::Ended, 10, 10);
    turn(true);
    EXPECT_EQ(take(), "leftb panelb leftc panelc ");
  }
}

TEST_F(TouchTest, WhatLeavesTheStageHearsNoMoreAndItsParentsGoOn) {
  touch(TouchPhase::Began, 10, 10);
  left.removeFromParent();
  toolkit.emptyBin();
  take();
  // Starts as something other than null, so that the null expected later shows that the handler
  // ran. left has been freed by now and mustn't be used.
  const DisplayObject* target = &panel;
  panel.touched.listen([&](const TouchEvent& event) { target = event.touch.target; });
  touch(TouchPhase::Ended, 10, 10);
  EXPECT_EQ(take(), "panele ");
  EXPECT_EQ(target, nullptr);
}

// The second touch of a double tap presses nothing that the player hasn't seen yet.
TEST_F(TouchTest, ADoubleTapIsMeantForWhatLayThereFirst) {
  const auto tap = [this](Point place, platform::Duration rests, double strays) {
    touch(TouchPhase::Began, place.x, place.y);
    clock.advance(rests);
    touch(TouchPhase::Ended, place.x + strays, place.y);
    return take();
  };
  Quad window(300, 300);
  record(window, "window");
  // heard is what the taps after the first one wrote, joined over the pauses. With a new window,
  // three taps 200ms apart are swallowed, and the fourth, 800ms after the first, gets through. A
  // pause of 500ms is enough by itself, and so is one of 200ms when the finger rested for 300ms. A
  // first touch that strays too far for a tap still shields the window, but a second one 100 away
  // gets through.
  const struct {
    std::string name;
    Point first, second;
    bool opensWindow;
    std::vector<platform::Duration> pauses;
    std::string heard;
    platform::Duration rests = 0ms;  // the finger, in each tap
    double strays = 0;               // the first time
  } CASES[] = {
      {"nothing new", {10, 10}, {15, 10}, false, {200ms}, "leftb panelb lefte panele "},
      {"its neighbour", {95, 10}, {105, 10}, false, {200ms}, "rightb panelb righte panele "},
      {"a new window", {10, 10}, {15, 10}, true, {200ms}, ""},
      {"more touches", {10, 10}, {15, 10}, true, {200ms, 200ms, 200ms}, ""},
      {"a whole row of them",
       {10, 10},
       {15, 10},
       true,
       {200ms, 200ms, 200ms, 200ms},
       "windowb windowe "},
      {"a steady tap", {10, 10}, {15, 10}, true, {500ms}, "windowb windowe "},
      {"a steady one that rests", {10, 10}, {15, 10}, true, {200ms}, "windowb windowe ", 300ms},
      {"a hasty one", {10, 10}, {15, 10}, true, {200ms}, "", 50ms, STRAY + 5},
      {"another spot", {10, 10}, {110, 10}, true, {200ms}, "windowb windowe "},
  };
  for (const auto& [name, first, second, opensWindow, pauses, heard, rests, strays] : CASES) {
    SCOPED_TRACE(name);
    // Long enough that the taps of the previous case have no hold on this one.
    clock.advance(1s);
    EXPECT_EQ(tap(first, rests, strays), "leftb panelb lefte panele ");
    if (opensWindow) stage.put(window);
    std::string all;
    for (const auto pause : pauses) {
      clock.advance(pause);
      all += tap(second, rests, 0);
    }
    EXPECT_EQ(all, heard);
    window.removeFromParent();
  }
}

TEST_F(TouchTest, ADoubleTapIsMeantForWhatThatWasAboutAtFirst) {
  struct Offer : Quad {
    using Quad::Quad;
    std::string subject() const override { return terms; }
    std::string terms = "free";
  };
  // Soon after a tap, a change of subject() works like a new object. Changed before the second
  // touch, the offer hears nothing; changed while the finger is down, it hears the beginning and
  // then a cancellation.
  for (const bool changesWhileTheFingerIsDown : {false, true}) {
    Offer offer(300, 300);
    record(offer, "offer");
    stage.put(offer);
    clock.advance(1s);
    for (const auto phase : {TouchPhase::Began, TouchPhase::Ended}) touch(phase, 10, 10);
    EXPECT_EQ(take(), "offerb offere ");
    clock.advance(200ms);
    if (!changesWhileTheFingerIsDown) offer.terms = "500";
    touch(TouchPhase::Began, 10, 10);
    offer.terms = "500";
    touch(TouchPhase::Ended, 10, 10);
    EXPECT_EQ(take(), changesWhileTheFingerIsDown ? "offerb offerc " : "");
    clock.advance(DOUBLE_TAP);
    for (const auto phase : {TouchPhase::Began, TouchPhase::Ended}) touch(phase, 10, 10);
    EXPECT_EQ(take(), "offerb offere ") << "he has seen it by now";
  }
}

// Whatever a handler does, in whichever phase, every touch comes to its end once and the stage goes
// on as before.
TEST_F(TouchTest, AHandlerMayDoAnythingToTheTouchAndTheTree) {
  using Act = std::function<void(std::unique_ptr<Container> & window, Quad & button)>;
  const std::pair<std::string, Act> acts[] = {
      {"remove itself", [](auto&, auto& button) { button.removeFromParent(); }},
      {"free its window", [](auto& window, auto&) { window.reset(); }},
      {"clear the stage", [&](auto&, auto&) { stage.clear(); }},
      {"cancel all touches", [&](auto&, auto&) { stage.cancelTouches(); }},
      {"end the other finger", [&](auto&, auto&) { touch(TouchPhase::Ended, 0, 0, 2); }},
      {"bring another finger", [&](auto&, auto&) { touch(TouchPhase::Began, 10, 10, 3); }},
      {"raise its window", [&](auto& window, auto&) { stage.put(*window); }},
  };
  for (const auto& [name, act] : acts) {
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended}) {
      SCOPED_TRACE(name + " in phase " + std::to_string(static_cast<int>(phase)));
      auto window = std::make_unique<Container>();
      auto& button = window->add<Quad>(100, 100);
      stage.put(*window);
      // Those that stay hear one end for each beginning.
      int open[] = {0, 0};
      DisplayObject* const hearers[] = {&button, window.get()};
      for (int i = 0; i < 2; ++i)
        hearers[i]->touched.listen([count = &open[i]](const TouchEvent& event) {
          if (event.is(TouchPhase::Began)) ++*count;
          if (event.is(TouchPhase::Ended) || event.is(TouchPhase::Cancelled)) --*count;
        });
      button.touched.listen([&, act = &act, phase](const TouchEvent& event) {
        // Limited to finger 1, or in the first phase the act that brings finger 3 to the same
        // button would call itself without end.
        if (event.touch.finger == 1 && event.is(phase)) (*act)(window, button);
      });
      // Finger 2 is already on the button, so a second touch is under way when finger 1 sets off
      // the act. Ending finger 3 below does nothing unless an act brought it.
      touch(TouchPhase::Began, 10, 10, 2);
      for (const auto each : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended})
        touch(each, 10, 10, 1);
      touch(TouchPhase::Ended, 10, 10, 2);
      touch(TouchPhase::Ended, 10, 10, 3);
      toolkit.emptyBin();
      // A count may stay open for an object that was freed or taken off, since it hears no more.
      // window is tested for null before it is used, because one of the acts resets it.
      EXPECT_TRUE(open[0] == 0 || !window || window->children().empty() || !window->stage());
      EXPECT_TRUE(open[1] == 0 || !window || !window->stage());
      EXPECT_EQ(stage.touches(), 0u);
    }
  }
}

}  // namespace
}  // namespace display
