/*
 * Checks the tree of display objects: who hears that an object joined or left the stage, who owns
 * it, how far it reaches and which object a touch meets. What add() makes belongs to the tree,
 * while objects that a test holds itself are merely put there. An owned object that is taken off
 * lives until toolkit.emptyBin(), so the tests look at it before that call or give it a new place
 * first.
 */
#include <functional>
#include <numbers>
#include <string>

#include "display/image.h"
#include "support/tree_fixture.h"

namespace display {
namespace {

using std::numbers::pi;

struct TreeTest : TreeFixture {
  std::string heard;
  void record(DisplayObject& object, const std::string& name) {
    object.added.listen([this, name] { heard += '+' + name; });
    object.removed.listen([this, name] { heard += '-' + name; });
  }
};

TEST_F(TreeTest, AnObjectThatMovesOnItsStageHearsNothingAndOneThatLeavesTakesAllInsideAlong) {
  auto& first = stage.add<Container>();
  auto& second = stage.add<Container>();
  auto& box = first.add<Quad>(10, 10);
  record(box, "box");
  stage.put(first);
  EXPECT_EQ(stage.indexOf(first), 1u);
  second.put(box);
  EXPECT_EQ(heard, "");
  second.removeFromParent();
  EXPECT_EQ(heard, "-box");
  // Has to come before emptyBin(), which frees second and box with it.
  EXPECT_EQ(box.stage(), nullptr);
  toolkit.emptyBin();
}

TEST_F(TreeTest, WhoHearsANoticeMayFreeOrBringBackWhatStillWaitsForItsOwn) {
  auto& window = stage.add<Container>();
  auto held = std::make_unique<Quad>(10, 10);
  auto& back = window.add<Quad>(10, 10);
  auto& last = window.add<Quad>(10, 10);
  window.put(*held, 0);
  record(back, "back");
  record(last, "last");
  // The window hears first, while its children still wait for their notice. held is freed, back
  // moves to the stage without hearing that it left, and last alone is told.
  window.removed.listen([&] {
    held.reset();
    stage.put(back);
  });
  window.removeFromParent();
  toolkit.emptyBin();
  EXPECT_EQ(heard, "-last");
  EXPECT_EQ(back.stage(), &stage);
  EXPECT_EQ(stage.children().size(), 1u);
}

TEST_F(TreeTest, AnObjectThatWasTakenOffAndPutElsewhereInOneTurnLivesOn) {
  auto& from = stage.add<Container>();
  auto& to = stage.add<Container>();
  auto& box = from.add<Quad>(10, 10);
  auto& above = to.add<Quad>(10, 10);
  box.removeFromParent();
  to.put(box, 0);
  toolkit.emptyBin();
  ASSERT_EQ(to.children().size(), 2u);
  EXPECT_EQ(to.indexOf(above), 1u);
  EXPECT_TRUE(to.take(box)) << "the new parent owns it";
}

TEST_F(TreeTest, AContainerThatIsDestroyedLetsGoOfWhatOthersHold) {
  Quad held(10, 10);
  record(held, "held");
  auto panel = std::make_unique<Container>();
  auto& inner = panel->add<Container>();
  inner.put(held);
  stage.put(*panel);
  inner.put(*panel);
  EXPECT_EQ(panel->parent(), &stage) << "nothing can stand inside itself";
  const Watch<Container> watch(*panel);
  // A Watch is already empty when the contents of the dying panel are told, so a handler can't
  // reach the half-destroyed object through it.
  held.removed.listen([&] { EXPECT_FALSE(watch) << "it is coming apart"; });
  panel.reset();
  EXPECT_EQ(heard, "+held-held");
  EXPECT_EQ(held.parent(), nullptr);
  EXPECT_EQ(held.stage(), nullptr);
  EXPECT_TRUE(stage.children().empty());
}

TEST_F(TreeTest, ClearingRemovesWhatStoodThereAndNotWhatComesMeanwhile) {
  auto& panel = stage.add<Container>();
  for (int i = 0; i < 3; ++i) panel.add<Quad>(1, 1).removed.listen([&] { panel.add<Quad>(2, 2); });
  panel.clear();
  EXPECT_EQ(panel.children().size(), 3u);
  // A width of 2 shows that the three left are those added by the handlers, not the old ones of
  // width 1.
  EXPECT_EQ(panel.width(), 2);
}

TEST_F(TreeTest, ExtentsReachAroundTheContentAsItStands) {
  // Left alone, inner's two quads join to 110 by 60 at (10, 10). Mirroring turns 10 to 120 into
  // -120 to -10, and a clip counts as it stands, though no content lies in it. Turning by 1 and
  // back moves the corner to about (-3.0, 13.8) but mustn't widen the box, as wrapping one turned
  // box in another would.
  const struct {
    std::string name;
    std::function<void(Container& outer, Container& inner)> arrange;
    Rect expected;
  } cases[] = {
      {"plain", [](auto&, auto&) {}, {10, 10, 110, 60}},
      {"hidden parts count",
       [](auto&, auto& inner) { inner.setVisible(false); },
       {10, 10, 110, 60}},
      {"moved by its pivot", [](auto& outer, auto&) { outer.setPivot(10, 10); }, {0, 0, 110, 60}},
      {"mirrored", [](auto& outer, auto&) { outer.setScaleX(-1); }, {-120, 10, 110, 60}},
      {"resized deep inside",
       [](auto&, auto& inner) { inner.children()[1]->setWidth(200); },
       {10, 10, 200, 60}},
      {"clipped",
       [](auto& outer, auto&) {
         outer.setClip(Rect{0, 0, 5, 5});
       },
       {0, 0, 5, 5}},
      {"turned one way and back",
       [](auto& outer, auto& inner) {
         outer.setRotation(1);
         inner.setRotation(-1);
       },
       {10 * std::cos(1.0) - 10 * std::sin(1.0), 10 * std::cos(1.0) + 10 * std::sin(1.0), 110, 60}},
  };
  for (const auto& [name, arrange, expected] : cases) {
    SCOPED_TRACE(name);
    Container outer;
    auto& inner = outer.add<Container>();
    inner.moveTo(10, 10);
    inner.add<Quad>(10, 60);
    inner.add<Quad>(110, 10);
    outer.add<Container>();  // has no place
    outer.bounds();          // what it keeps of this mustn't outlive the next line
    arrange(outer, inner);
    const Rect bounds = outer.bounds();
    EXPECT_NEAR(bounds.x, expected.x, 1e-9);
    EXPECT_NEAR(bounds.y, expected.y, 1e-9);
    EXPECT_NEAR(bounds.width, expected.width, 1e-9);
    EXPECT_NEAR(bounds.height, expected.height, 1e-9);
  }
}

TEST_F(TreeTest, ABarThatWasEmptiedCanBeFilledAgainAndStaysMirrored) {
  Container bar;
  bar.add<Quad>(200, 10);
  bar.setScaleX(-1);
  // A width of 0 leaves no scale to multiply, so the natural width of 200 and the mirroring have
  // to survive it. 400 then gives 400 / 200 = 2, still negative.
  for (const double width : {0.0, 50.0, 400.0}) {
    bar.setWidth(width);
    EXPECT_DOUBLE_EQ(bar.width(), width);
  }
  EXPECT_EQ(bar.scaleX(), -2);
}

TEST_F(TreeTest, TouchesMeetTheTopmostObjectThatTakesThem) {
  auto& below = stage.add<Quad>(100, 100);
  auto& panel = stage.add<Container>();
  auto& button = panel.add<Quad>(50, 50);
  const auto met = [&] { return stage.hit({20, 20}); };
  EXPECT_EQ(met(), &button);
  button.setAlpha(0);
  EXPECT_EQ(met(), &button) << "the cover of a dialog is quite transparent";
  button.setWidth(0);
  EXPECT_EQ(met(), &below) << "an empty bar is nowhere";
  button.setWidth(50);
  panel.setClip(Rect{0, 0, 10, 10});
  EXPECT_EQ(met(), &below);
  panel.setClip(std::nullopt);
  // Turns off what is inside the panel too, and the touch goes through to the quad below instead
  // of stopping there.
  panel.setTouchable(false);
  EXPECT_EQ(met(), &below);
  panel.setTouchable(true);
  panel.moveTo(45, 45);
  // Half a turn around (45, 45) spreads the button from -5 to 45 on the stage, so the point at 20
  // lies 45 - 20 = 25 into it.
  panel.setRotation(pi);
  EXPECT_EQ(met(), &button);
  EXPECT_NEAR(button.fromStage({20, 20}).x, 25, 1e-9);
}

}  // namespace
}  // namespace display
