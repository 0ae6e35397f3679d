/*
 * Exercises the blocks that draw the player's eye or hold him until something is done: red dots
 * and badges, the pointing hand, the guide overlay and the prize wheel. The tests put them on a
 * shared page next to real buttons, move the clock on and then look at what is drawn, which button
 * fired and whether the stage is at rest. Buttons add to one counter, fired, so a test that needs
 * a fresh count resets it.
 */
#include <numbers>

#include "support/block_fixture.h"
#include "ui/blocks/guide_overlay.h"
#include "ui/blocks/marks.h"
#include "ui/blocks/pointing_hand.h"
#include "ui/blocks/wheel.h"

namespace ui {
namespace {

struct GuidesTest : BlockFixture {
  display::Container& page = stage.add<display::Container>();
  int fired = 0;

  // Every button gets a container of its own, so a test can move or hide the parent without
  // touching the other buttons.
  BrelNewButton& button(double x, double y) {
    auto& made = page.add<display::Container>().add<BrelNewButton>("AbuttonCommonRed");
    made.parent()->moveTo(x, y);
    made.triggered.listen([this] { ++fired; });
    return made;
  }
};

TEST_F(GuidesTest, AMarkFollowsItsFlagAndItsEventsAndIsThereOnlyOnce) {
  button(0, 100);
  const display::Rect size = page.bounds();
  bool waiting = true;
  auto& dot = page.add<RedDot>().follow(core::LEVEL_UP, [&] { return waiting; });
  core::send(core::LEVEL_UP);
  EXPECT_EQ(drawn(page, {"red_image"}).size(), 1u);
  // A mark may stick out of its owner, but it must not enlarge the bounds that layout relies on.
  EXPECT_EQ(page.bounds(), size);
  waiting = false;
  core::send(core::LEVEL_UP);
  EXPECT_FALSE(dot.shown());

  auto& badge = page.add<Badge>("新");
  badge.showOn(model::PACK_FULL).hideOn(model::PACK_HAS_ROOM);
  core::send(model::PACK_FULL);
  badge.word("满");
  EXPECT_EQ(wordsOf(page), Words{"满"});
  core::send(model::PACK_HAS_ROOM);
  // New words for a hidden badge must not bring it back.
  badge.word("升");
  EXPECT_TRUE(wordsOf(page).empty() && atRest());
}

TEST_F(GuidesTest, TheHandSplashesAtEveryOtherBeatLetsTapsThroughAndRestsUnseen) {
  auto& target = button(300, 500);
  auto& hand = page.add<PointingHand>();
  hand.pointAt(target);
  EXPECT_EQ((display::Point{hand.x(), hand.y()}), (display::Point{430, 555}));
  // This point lies under the hand, which stands at 430, 555, and the button has to get the tap
  // all the same.
  tap(450, 580);
  EXPECT_EQ(fired, 1);

  // Beats end at 1.3 s, 1.8 s, 2.3 s; a splash lasts 0.66 s.
  const auto splashesAfter = [&](Duration time) {
    watch(time);
    // The hand alone is one picture; anything beyond that is the splash.
    return RecordingPainter().record(hand).size() > 1;
  };
  // The checks fall at 1.25, 1.5, 2.1 and 2.5 s. The splash begun at 1.3 s is over by 1.96 s, so
  // an empty picture at 2.1 s proves that the beat at 1.8 s made none.
  EXPECT_FALSE(splashesAfter(1250ms));
  EXPECT_TRUE(splashesAfter(250ms));
  EXPECT_FALSE(splashesAfter(600ms));
  EXPECT_TRUE(splashesAfter(400ms));

  page.setVisible(false);
  watch(600ms);
  EXPECT_TRUE(atRest());
  page.setVisible(true);
  watch(20ms);
  EXPECT_FALSE(atRest());
  hand.dispose();
  EXPECT_TRUE(atRest());
}

TEST_F(GuidesTest, OnlyTheGuidedButtonCanBeTappedAndThatEndsTheGuide) {
  setScreen(720, 1280);
  // Without this scale the first place, 820, 1800, would lie outside the 720 by 1280 screen.
  page.setScale(game.offsetScale);
  auto& other = button(0, 0);
  // One place is near the far corner and one at the left edge, so the words must choose their
  // side: wholly on the screen and clear of the button.
  for (const display::Point place : {display::Point{820, 1800}, {0, 150}}) {
    fired = 0;
    auto& guided = button(place.x, place.y);
    auto& overlay = page.add<GuideOverlay>(guided, "点此出征");
    const display::Rect words = placeOf(*textsOf(overlay).at(0));
    EXPECT_TRUE(near(words.intersected({0, 0, 720, 1280}), words));
    EXPECT_TRUE(words.intersected(placeOf(guided)).empty());
    tap(other);
    EXPECT_TRUE(fired == 0 && !overlay.disposed());
    tap(guided);
    EXPECT_TRUE(fired == 1 && overlay.disposed());
  }
}

TEST_F(GuidesTest, AGuideWhoseButtonIsGoneDoesNotHoldThePlayer) {
  const std::function<void(BrelNewButton&)> losses[] = {
      [](BrelNewButton& lost) { lost.enabledEx(false); },
      [](BrelNewButton& lost) { lost.parent()->setVisible(false); },
      [](BrelNewButton& lost) { lost.removeFromParent(); },
  };
  for (const auto& lose : losses) {
    auto& guided = button(400, 900);
    // The overlay is expected to vanish by itself, so it is held by a Watch, which turns false
    // then, and not by a reference.
    const display::Watch overlay(page.add<GuideOverlay>(guided, "点此出征"));
    lose(guided);
    watch(20ms);
    tap(10, 10);
    pass(10ms);
    EXPECT_FALSE(overlay);
  }
  EXPECT_EQ(fired, 0);
}

TEST_F(GuidesTest, TheWheelTurnsClockwiseFromWhereItStoodAndIsBusyMeanwhile) {
  constexpr double DEGREE = std::numbers::pi / 180;
  auto& wheel = page.add<Wheel>(display::placeholder());
  int stops = 0;
  // Sectors lie 40 degrees apart. From 0, a sweep of 1280 is three turns and 200 degrees, which is
  // sector 5; the next 1280 ends at 40, then 1200 at 160, and 920 brings the pointer back to 0.
  for (const auto& [sector, sweep] : {std::pair{5, 1280}, {1, 1280}, {4, 1200}, {0, 920}}) {
    stops = 0;
    ASSERT_TRUE(wheel.engage());
    EXPECT_FALSE(wheel.engage());
    // A callback that came while the wheel was still busy would add 100, so a count of 1 proves
    // both that it came once and that the wheel was free by then.
    wheel.spinTo(sector, [&] { stops += wheel.busy() ? 100 : 1; });
    double swept = 0;
    for (int step = 0; step < 200; ++step) {
      EXPECT_TRUE(wheel.busy() && stops == 0);
      const double before = wheel.pointer().rotation();
      pass(10ms);
      // The remainder takes the short way round, so the sum stays right when the rotation wraps
      // past a full turn.
      swept += std::remainder(wheel.pointer().rotation() - before, 360 * DEGREE);
    }
    EXPECT_NEAR(swept / DEGREE, sweep, 0.01);
    EXPECT_EQ(stops, 1);
  }

  EXPECT_TRUE(wheel.engage());
  // An engaged wheel that is never told where to stop must free itself within 15 s.
  pass(15s, 1s);
  EXPECT_TRUE(wheel.engage()) << "the reply never came";
  wheel.spinTo(3, [&] { ++stops; });
  // Disposing in mid-spin drops the callback, which is why stops still holds the 1 of the last
  // full spin.
  wheel.dispose();
  EXPECT_TRUE(atRest());
  pass(3s);
  EXPECT_EQ(stops, 1);
}

}  // namespace
}  // namespace ui
