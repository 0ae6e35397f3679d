/*
 * Moves tweens and motion clocks forward by hand and checks where the moved objects stand and
 * which events are heard. A tween does nothing until it is attached to a clock, and a clock may
 * itself be attached to another, so advancing the outer one carries everything below. Events are
 * logged as r for a repeat, l for leaving the clock and f for finishing. The last test does
 * drastic things from inside these events to show that the others carry on.
 */
#include <functional>
#include <string>

#include "display/image.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

using std::chrono_literals::operator""ms;

struct MotionTest : TreeFixture {
  // A clock of the test's own, so nothing moves except by its advance.
  MotionClock frames;
  Quad box{10, 10};
  std::string heard;

  void record(Tween& tween) {
    tween.repeated.listen([this] { heard += 'r'; });
    tween.left.listen([this] { heard += 'l'; });
    tween.finished.listen([this] { heard += 'f'; });
  }
};

TEST_F(MotionTest, CurvesLeadFromStartToEnd) {
  using namespace curves;
  // The cubic ones can be checked by hand: 0.25³ is 0.015625, 1 - 0.75³ is 0.578125, and 4 * 0.25³
  // is 0.0625. The negative value belongs to a curve that first goes back behind its start.
  const std::pair<Curve, double> curves[] = {
      // Each with the place where it stands at a quarter of the time.
      {linear, 0.25},
      {easeIn, 0.015625},
      {easeOut, 0.578125},
      {easeInOut, 0.0625},
      {easeInBack, -0.0641366},
      {easeOutBack, 0.8174097},
      {easeOutElastic, 0.9116117},
  };
  for (std::size_t i = 0; i < std::size(curves); ++i) {
    SCOPED_TRACE(i);
    const auto& [curve, quarter] = curves[i];
    EXPECT_NEAR(curve(0), 0, 1e-12);
    EXPECT_NEAR(curve(1), 1, 1e-12);
    EXPECT_NEAR(curve(0.25), quarter, 1e-6);
  }
}

// The same moments are reached in small steps, in uneven ones, and in one that spans several
// repeats.
TEST_F(MotionTest, WaitsRepeatsAndGoesBackAtTheRightMomentsWhateverTheSteps) {
  // All three ways add up to 430 ms, beyond the end at 50 + 3 * 100 + 2 * 20 = 390.
  const std::vector<platform::Duration> ways[] = {
      std::vector<platform::Duration>(43, 10ms), {90ms, 30ms, 130ms, 70ms, 110ms}, {430ms}};
  // The runs begin at 50, 170 and 290, the second one backwards. So at 160 the box waits at 100,
  // at 250 it is 80 into the way back and stands at 20, and at 320 it is 30 into the third run.
  const std::map<platform::Duration, double> places = {
      {50ms, 0}, {120ms, 70}, {160ms, 100}, {250ms, 20}, {320ms, 30}};
  for (const auto& steps : ways) {
    SCOPED_TRACE(steps.size());
    box.setX(0);
    heard.clear();
    Tween tween(100ms);
    record(tween);
    tween.moveTo(box, 100, 0).delay(50ms).repeat(3, 20ms).reverse();
    frames.attach(tween);
    platform::Duration now{0};
    for (const auto step : steps) {
      frames.advance(step);
      now += step;
      // Only the moments at which a way happens to stop are checked; the long single step tests
      // just the end.
      if (const auto at = places.find(now); at != places.end()) {
        EXPECT_DOUBLE_EQ(box.x(), at->second) << now.count();
      }
    }
    EXPECT_EQ(box.x(), 100);
    // Three runs have two repeats between them, and the third leads forwards, which is why the box
    // ends at 100.
    EXPECT_EQ(heard, "rrlf");
    EXPECT_FALSE(frames.moving());
  }
}

TEST_F(MotionTest, StartsFromWhereThingsStandAfterTheDelayAndAnewWithOtherValues) {
  Tween tween(100ms, [](double t) { return t < 1 ? 0.5 : 1; });
  record(tween);
  tween.change(box, &DisplayObject::width, &DisplayObject::setWidth, 30).delay(10ms);
  frames.attach(tween);
  // Set after the tween was attached but during its delay, and still taken as the start: halfway
  // from 20 to 30 is 25.
  box.setWidth(20);
  frames.advance(50ms);
  EXPECT_DOUBLE_EQ(box.width(), 25);
  // The tween stays on its clock through the restart, and nothing is announced for the run that
  // was cut short.
  tween.restart(100ms).turnTo(box, 20);
  frames.advance(50ms);
  // Halfway to 20 is 10, which the box reports with two full turns taken off.
  EXPECT_NEAR(box.rotation(), 10 - 4 * std::numbers::pi, 1e-9);
  EXPECT_EQ(heard, "");
  frames.advance(50ms);
  EXPECT_EQ(heard, "lf") << "who listened still does";
}

TEST_F(MotionTest, EndsQuietlyWithTheLastObjectThatItMoves) {
  auto first = std::make_unique<Quad>(10, 10), second = std::make_unique<Quad>(10, 10);
  Tween tween(100ms);
  record(tween);
  tween.fadeTo(*first, 0).fadeTo(*second, 0);
  frames.attach(tween);
  frames.advance(10ms);
  first.reset();
  frames.advance(40ms);
  // The loss of one object doesn't stop the tween for the other.
  EXPECT_DOUBLE_EQ(second->alpha(), 0.5);
  second.reset();
  frames.advance(100ms);
  // With nothing left to move it leaves the clock, but it doesn't count as finished.
  EXPECT_EQ(heard, "l");
  EXPECT_FALSE(frames.moving());
}

TEST_F(MotionTest, AClockThatIsTakenOffHoldsWhatItCarries) {
  MotionClock screen;
  frames.attach(screen);
  EXPECT_FALSE(frames.moving()) << "an empty clock needs no frames";
  auto tween = std::make_unique<Tween>(100ms);
  // Set up before the tween is given away, since the pointer is empty after the move.
  tween->moveTo(box, 100, 0);
  const Watch<Tween> watch(*tween);
  screen.attach(std::move(tween));
  frames.advance(30ms);
  frames.detach(screen);
  frames.advance(30ms);
  // The 30 ms that passed while the clock was off aren't made up for; 70 more complete the 100.
  EXPECT_DOUBLE_EQ(box.x(), 30);
  frames.attach(screen);
  EXPECT_TRUE(frames.moving());
  frames.advance(70ms);
  EXPECT_DOUBLE_EQ(box.x(), 100);
  EXPECT_FALSE(watch) << "it was the clock's, and has left it";
}

TEST_F(MotionTest, ARepeatWithoutLengthTakesAStep) {
  Tween tween;
  record(tween);
  // Zero means without end. As a run has no length, each step has to stop after one repeat, or the
  // first would never return.
  tween.repeat(0);
  frames.attach(tween);
  frames.advance(10ms);
  frames.advance(10ms);
  EXPECT_EQ(heard, "rr");
}

// Whatever is done from inside a motion, the others go on and nothing that has ended is touched.
TEST_F(MotionTest, AHandlerMayEndOrRestartAnything) {
  // Everything is held by pointers, so that a handler can free any of it in the middle of a step.
  struct Scene {
    std::unique_ptr<MotionClock> clock = std::make_unique<MotionClock>();
    std::unique_ptr<Quad> object = std::make_unique<Quad>(10, 10);
    std::unique_ptr<Tween> tween = std::make_unique<Tween>(20ms);
    int moved = 0;
  };
  const std::pair<std::string, std::function<void(Scene&)>> acts[] = {
      {"free the tween", [](Scene& scene) { scene.tween.reset(); }},
      {"free the object", [](Scene& scene) { scene.object.reset(); }},
      {"free the clock", [](Scene& scene) { scene.clock.reset(); }},
      {"take it off", [](Scene& scene) { scene.clock->detach(*scene.tween); }},
      {"start it anew",
       [](Scene& scene) {
         scene.clock->attach(scene.tween->restart(20ms).moveTo(*scene.object, 0, 0));
       }},
  };
  for (const auto& [name, act] : acts) {
    for (const std::string moment : {"set", "repeated", "left", "finished"}) {
      // Steps of 15 ms end within the runs of 20, while one of 150 spans the whole tween.
      for (const auto step : {15ms, 150ms}) {
        SCOPED_TRACE(name + " when " + moment + " in steps of " + std::to_string(step.count()));
        Scene scene;
        bool done = false;
        const auto handle = [&, act = &act] {
          // Acts once only: the listeners survive a restart, so a tween started anew at its end
          // would otherwise never stop.
          if (!std::exchange(done, true)) (*act)(scene);
        };
        scene.tween
            ->change([] { return 0.0; },
                     [&](double value) {
                       // No value may be set once the tween has been freed or taken off its clock.
                       EXPECT_TRUE(scene.tween && scene.tween->clock());
                       if (moment == "set" && value == 1) handle();
                     },
                     1)
            .moveTo(*scene.object, 100, 0)
            .repeat(2);
        if (moment == "repeated") scene.tween->repeated.listen(handle);
        if (moment == "left") scene.tween->left.listen(handle);
        if (moment == "finished") scene.tween->finished.listen(handle);
        // Declared after the scene and so destroyed before it, while the clock it is attached to
        // may still exist.
        Tween other(20ms);
        other.change([] { return 0.0; }, [&](double) { ++scene.moved; }, 1).repeat(0);
        scene.clock->attach(*scene.tween);
        scene.clock->attach(other);
        for (int i = 0; i < 10 && scene.clock; ++i) scene.clock->advance(step);
        EXPECT_TRUE(done);
        // If the clock was freed, the tween must know that it has none.
        EXPECT_EQ(other.clock(), scene.clock.get());
        // Ten steps move the endless tween at least ten times, whatever happened to its neighbour.
        EXPECT_TRUE(!scene.clock || scene.moved >= 10);
        // Even when started anew, 20 + 20 + 20 ms fit into the shortest total of 150, so the tween
        // must have left.
        EXPECT_TRUE(!scene.tween || !scene.tween->clock());
      }
    }
  }
}

}  // namespace
}  // namespace display
