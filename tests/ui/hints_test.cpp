/*
 * Drives the arrow hint and the badge through simulated time and checks where they stand, which
 * frame shows and when they let the loop rest. The tests put a widget on the fixture's stage,
 * advance the clock with pass() and then read positions, children and the next timer. Hiding a
 * widget or taking it off the stage must end its motion and its timers, which still() confirms.
 */
#include "ui/widgets/hints.h"

#include "support/recording_painter.h"
#include "support/screen_fixture.h"

namespace ui {
namespace {

using display::Point;

struct HintsTest : ScreenFixture {
  // Nothing wakes the loop but the session's slow tick.
  bool still() {
    // Allows up to 50 steps of 10 ms for things to settle. Once the next timer is more than 200 ms
    // away, the answer rests on the motion alone; if that never happens, it is false.
    for (int i = 0; i < 50; ++i, pass(10ms))
      if (timers.untilNext(1h) > 200ms) return !toolkit.motion.moving();
    return false;
  }
  static std::ptrdiff_t frameOf(const HintEffect& hint) {
    const auto frames = static_cast<MultiImage*>(hint.children()[0])->children();
    // Index of the first visible frame; with none visible it equals the number of frames.
    return std::ranges::find_if(frames, &display::DisplayObject::visible) - frames.begin();
  }
};

TEST_F(HintsTest, TheArrowPointsItsWayAndBounces) {
  const struct {
    const char* direction;
    Point points, bounce;
  } CASES[] = {{"down", {0, 1}, {0, -25}},      {"nowhere", {0, 1}, {0, -25}},
               {"up", {0, -1}, {0, 25}},        {"left", {-1, 0}, {25, 0}},
               {"right", {1, 0}, {-25, 0}},     {"leftup", {-1, -1}, {-25, -25}},
               {"rightup", {1, -1}, {25, -25}}, {"rightdown", {1, 1}, {25, 25}}};
  for (const auto& [direction, points, bounce] : CASES) {
    SCOPED_TRACE(direction);
    const display::DisplayObject& arrow = *stage.add<HintEffect>(direction).children()[0];
    // One unit below the pivot, in the arrow's own axes, shows where it points. Rounding turns the
    // 0.7 of a diagonal into 1.
    const Point tip = arrow.toStage({arrow.pivot().x, arrow.pivot().y + 1});
    EXPECT_EQ((Point{std::round(tip.x), std::round(tip.y)}), points);
    EXPECT_EQ(stage.hit({1, 1}), nullptr);
    pass(800ms);
    EXPECT_EQ((Point{arrow.x(), arrow.y()}), bounce);
    pass(800ms);
    EXPECT_EQ((Point{arrow.x(), arrow.y()}), Point{});
  }
}

TEST_F(HintsTest, TheArrowRestsWhileItIsHiddenAndIsSpentOnceItHasLeft) {
  HintEffect hint;
  stage.put(hint);
  pass(300ms);
  hint.play(false);
  EXPECT_TRUE(still() && !hint.visible());
  hint.play(true);
  pass(150ms);
  EXPECT_EQ(frameOf(hint), 3);
  EXPECT_TRUE(toolkit.motion.moving());

  hint.removeFromParent();
  stage.put(hint);
  // Leaving the stage spent the hint, so even play(true) brings no arrow back.
  hint.play(true);
  EXPECT_TRUE(still() && hint.children().empty());
}

TEST_F(HintsTest, TheBadgeTwinklesOnlyOnTheStageAndMayComeBack) {
  QVGameTip badge("新");
  for (int visit = 0; visit < 2; ++visit) {
    stage.put(badge);
    // Still two on the second visit: coming back must not add the parts again.
    ASSERT_EQ(badge.children().size(), 2u);
    for (int frame = 0; frame < 10; ++frame) {
      pass(50ms);
      RecordingPainter().record(stage);  // a movie that is never drawn would rest
      EXPECT_LE(timers.untilNext(1h), 50ms);
    }
    EXPECT_GT(badge.children()[0]->width(), 0);
    badge.removeFromParent();
    EXPECT_TRUE(still());
  }
}

}  // namespace
}  // namespace ui
