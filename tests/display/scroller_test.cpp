/*
 * Moves fingers over lists, carousels and a map, and checks where the views come to rest, what the
 * rows hear of the touches and how often scrolled and rested are told. press(), moveTo() and
 * release() lead a finger by hand, swipe() makes a whole stroke in a given time, and frames() lets
 * time pass, in which a fling, a spring or scrollTo() goes on. Positions are in the scroller's own
 * points and grow as the content moves up or left.
 */
#include "display/scroller.h"

#include "display/image.h"
#include "support/finger_fixture.h"
#include "support/recording_painter.h"

namespace display {
namespace {

using namespace std::chrono_literals;

struct ScrollerTest : FingerFixture {
  // A list of rows, 100 points high each, in a view of 400 by 500.
  Scroller& list(int rows, Container* parent = nullptr) {
    auto& list = (parent ? parent : &stage)->add<Scroller>(400, 500);
    for (int i = 0; i < rows; ++i) list.content().add<Quad>(400, 100).setY(i * 100);
    return list;
  }
  // A carousel of pages as wide as its view of 400 by 500.
  Scroller& carousel(int pages) {
    auto& carousel = stage.add<Scroller>(400, 500, Scroller::Way::Horizontal);
    for (int i = 0; i < pages; ++i) carousel.content().add<Quad>(400, 500).setX(i * 400);
    carousel.setPage(400);
    return carousel;
  }
};

TEST_F(ScrollerTest, ATapGoesToTheRowAndADragTakesTheFingerFromIt) {
  auto& layer = stage.add<Container>();
  layer.setScale(0.5);
  // The new reference is already in scope in its own initializer and hides the method, hence
  // this->list().
  auto& list = this->list(20, &layer);
  std::string heard;
  list.content().children()[1]->touched.listen(
      [&](TouchEvent& event) { heard += "bmec"[static_cast<int>(event.touch.phase)]; });

  press(50, 75);
  // 3 pixels are 6 points in the halved layer, fewer than the 16 that make a drag, so it stays a
  // tap.
  moveTo(50, 72);
  release();
  EXPECT_EQ(heard, "bme");
  EXPECT_EQ(list.position().y, 0);

  // 100 pixels are 200 of the list's own points, of which the finger needed 16 to set out.
  press(50, 75);
  moveTo(50, 25);
  moveTo(50, -25);
  EXPECT_EQ(heard, "bmebmc");
  EXPECT_NEAR(list.position().y, 200 - 16, 0.01);
  frames(200ms);  // held still: no fling
  release();
  frames(1s);
  EXPECT_EQ(heard, "bmebmc");
  EXPECT_NEAR(list.position().y, 200 - 16, 0.01);
}

TEST_F(ScrollerTest, AButtonKeepsItsTouchesFromTheListAroundIt) {
  auto& list = this->list(0);
  auto& button = list.content().add<Quad>(400, 1000);
  std::string heard;
  button.touched.listen([&](TouchEvent& event) {
    heard += "bmec"[static_cast<int>(event.touch.phase)];
    // Stopped here, the touch doesn't scroll the list, though the button is 500 points higher than
    // the view and leaves it room to.
    event.stop();
  });
  press(50, 400);
  moveTo(50, 300);
  release();
  EXPECT_EQ(heard, "bme");
  EXPECT_EQ(list.position().y, 0);

  // But nobody means to press what flies by.
  list.scrollTo({0, 500}, 200ms);
  frames(100ms);
  const double stopped = list.position().y;
  // This touch stops the list and is used up by that: the button hears neither its beginning nor
  // its end.
  press(50, 400);
  frames(100ms);
  release();
  EXPECT_EQ(heard, "bme");
  EXPECT_EQ(list.position().y, stopped);
}

TEST_F(ScrollerTest, ADragIsNoTapEvenWhereNothingCanScroll) {
  for (const int rows : {2, 20}) {
    int taps = 0;
    for (DisplayObject* row : list(rows).content().children())
      row->touched.listen([&](TouchEvent& event) { taps += event.is(TouchPhase::Ended); });
    swipe({50, 150}, {250, 150}, 100ms);
    // Two rows are 200 high in a view of 500, so even a swipe along the list's way scrolls nothing
    // and must still not be a tap.
    if (rows == 2) swipe({50, 150}, {50, 50}, 100ms);
    EXPECT_EQ(taps, 0);
  }
}

TEST_F(ScrollerTest, AFlungListRunsOutTheSameWayOnAnyDeviceAndAFingerStopsIt) {
  double ran[2];
  for (const bool slow : {false, true}) {
    auto& list = this->list(500);
    int rests = 0;
    list.rested.listen([&] { ++rests; });
    swipe({200, 400}, {200, 100}, 100ms);
    const double left = list.position().y;
    // The same 400 ms in 4 steps or in 40; the ways may differ by half a point.
    frames(400ms, slow ? 100ms : 10ms);
    ran[slow] = list.position().y - left;
    EXPECT_GT(ran[slow], 500);

    int taps = 0;
    for (DisplayObject* row : list.content().children())
      row->touched.listen([&](TouchEvent& event) { taps += event.is(TouchPhase::Ended); });
    const double stopped = list.position().y;
    // Pressing and letting go on one spot would be a tap, had the finger not just stopped the
    // list. rested comes once for the fling and the stop together.
    press(200, 200);
    frames(300ms);
    EXPECT_EQ(list.position().y, stopped);
    release();
    frames(1s);
    EXPECT_EQ(list.position().y, stopped);
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(rests, 1);
    EXPECT_FALSE(toolkit.motion.moving());
    list.removeFromParent();
  }
  EXPECT_NEAR(ran[0], ran[1], 0.5);
}

TEST_F(ScrollerTest, AFlickThatTheDeviceSawOnlyOnceFlingsIt) {
  auto& list = this->list(100);
  press(200, 300);
  frames(48ms);
  // This one move has to do for the speed. The finger itself brings at most 150 points; the rest
  // is the fling.
  moveTo(200, 150);
  release();
  frames(2s);
  EXPECT_GT(list.position().y, 1000);
}

TEST_F(ScrollerTest, AnEdgeGivesWayAndSpringsBackUnlessItIsHard) {
  for (const bool elastic : {true, false}) {
    auto& list = this->list(10);
    list.setElastic(elastic);
    double least = 0, most = 0;
    list.scrolled.listen([&] {
      least = std::min(least, list.position().y);
      most = std::max(most, list.position().y);
    });
    press(200, 100);
    moveTo(200, 216);
    moveTo(200, 316);
    // 216 points less the 16 to set out are a pull of 200, to which the elastic edge yields by 50
    // to 100. At the hard edge least stays 0, and the comparison is false, as elastic is.
    EXPECT_EQ(least < -50 && least > -100, elastic);
    release();
    frames(1s);
    EXPECT_EQ(list.position().y, 0);

    swipe({200, 450}, {200, 50}, 60ms);
    frames(3s);
    EXPECT_EQ(list.position().y, 500);
    EXPECT_EQ(most > 550 && most < 900, elastic) << most;
    EXPECT_EQ(least < 0, elastic);
    EXPECT_FALSE(toolkit.motion.moving());
    list.removeFromParent();
  }
}

TEST_F(ScrollerTest, ACarouselRestsOnPages) {
  auto& carousel = this->carousel(4);
  carousel.setWidth(401);  // sizes from a layout are seldom exact
  int rests = 0;
  carousel.rested.listen([&] { ++rests; });
  // The swipes follow each other from page 0. A slow one turns the page with 250 points but not
  // with 100; a quick one needs just 60, turns a single page even with 380, and stays on the last.
  const struct {
    double way;
    Duration time;
    std::size_t page;
  } swipes[] = {
      {-100, 1s, 0},   {-250, 1s, 1},  {-60, 50ms, 2}, {60, 50ms, 1},
      {-380, 50ms, 2}, {-60, 50ms, 3}, {-60, 50ms, 3}, {250, 1s, 2},
  };
  for (const auto& each : swipes) {
    rests = 0;
    swipe({200, 250}, {200 + each.way, 250}, each.time);
    frames(1s);
    EXPECT_EQ(carousel.page(), each.page) << each.way;
    // In a view of 401 the content would end at 1600 - 401 = 1199, yet the last page must rest at
    // exactly 1200.
    EXPECT_EQ(carousel.position(), (Point{400.0 * static_cast<double>(each.page), 0}));
    EXPECT_EQ(rests, 1);
  }
}

TEST_F(ScrollerTest, AMapGoesWhereTheFingerGoes) {
  auto& map = stage.add<Scroller>(400, 500, Scroller::Way::Free);
  map.content().add<Quad>(2000, 1500);
  map.setElastic(false);
  map.setPosition({5000, 700});
  EXPECT_EQ(map.position(), (Point{1600, 700}));
  press(100, 100);
  moveTo(130, 140);
  moveTo(230, 40);
  // The first move, 30 by 40, is 50 long, and setting out takes 16 of that along its own
  // direction: 0.68 remains, or 20.4 and 27.2. The second counts whole, so the map ends at 1479.6,
  // 772.8.
  const double part = 1 - 16.0 / 50;
  EXPECT_NEAR(map.position().x, 1600 - 30 * part - 100, 0.01);
  EXPECT_NEAR(map.position().y, 700 - 40 * part + 100, 0.01);
}

TEST_F(ScrollerTest, GoesToAPlaceInAGivenTimeUnlessAFingerHoldsIt) {
  auto& list = this->list(50);
  int rests = 0, steps = 0;
  list.scrolled.listen([&] { ++steps; });
  list.rested.listen([&] { ++rests; });
  // 50 rows end at 4500. The aim is cut to that from the outset, so half the time gives 2250; on
  // the way to 9999 the list would already be at its end.
  list.scrollTo({0, 9999}, 500ms, curves::linear);
  frames(250ms, 10ms);
  EXPECT_NEAR(list.position().y, 2250, 1);
  frames(250ms, 10ms);
  EXPECT_EQ(list.position().y, 4500);
  EXPECT_EQ(steps, 50);
  EXPECT_EQ(rests, 1);

  press(200, 100);
  moveTo(200, 200);
  const double held = list.position().y;
  // While a finger holds the list this has no effect, nor is it made up for once the touch is
  // cancelled.
  list.scrollTo({}, 100ms);
  frames(200ms);
  EXPECT_EQ(list.position().y, held);
  stage.cancelTouches();
  frames(1s);
  EXPECT_EQ(list.position().y, held);
  EXPECT_EQ(rests, 2);
}

TEST_F(ScrollerTest, TheFirstDirectionChoosesBetweenACarouselAndItsLists) {
  const struct {
    Point way;
    int samples;
    bool turns;
  } fingers[] = {{{-200, -90}, 1, true},   {{-200, -90}, 40, true}, {{-90, -200}, 1, false},
                 {{-90, -200}, 40, false}, {{-200, 0}, 8, true},    {{0, -200}, 8, false}};
  for (const auto& each : fingers) {
    auto& carousel = this->carousel(3);
    auto& list = this->list(20, &carousel.content());
    press(300, 300);
    // One sample is a single leap, while 40 go in steps of about 5 points, so the direction must
    // be judged over several of them.
    for (int i = 1; i <= each.samples; ++i)
      moveTo(300 + each.way.x * i / each.samples, 300 + each.way.y * i / each.samples);
    moveTo(100, 100);  // the finger may go anywhere from there
    EXPECT_EQ(carousel.position().x != 0, each.turns) << each.way.x << " in " << each.samples;
    EXPECT_EQ(list.position().y != 0, !each.turns) << each.way.x << " in " << each.samples;
    release();
    frames(2s);
    EXPECT_EQ(std::fmod(carousel.position().x, 400), 0);
    carousel.removeFromParent();
  }
  // Nor does a carousel that is still settling keep the next finger from the list on its page.
  auto& carousel = this->carousel(3);
  auto& second = this->list(20, &carousel.content());
  second.setX(400);
  // This sends the carousel to page 1, where it is still settling after 320 ms. The next finger
  // goes up by 100, which leaves 84 for the list on that page.
  swipe({300, 300}, {200, 300}, 50ms);
  frames(320ms);
  EXPECT_TRUE(carousel.moving());
  swipe({300, 300}, {300, 200}, 100ms);
  frames(1s);
  EXPECT_EQ(carousel.page(), 1u);
  EXPECT_GT(second.position().y, 80);
  carousel.removeFromParent();

  // Where no carousel waits, a list also follows a finger that goes rather sideways.
  auto& list = this->list(20);
  swipe({300, 300}, {100, 200}, 100ms);
  EXPECT_GT(list.position().y, 50);
}

TEST_F(ScrollerTest, FingersThatComeAndGoDontMakeItJump) {
  auto& list = this->list(50);
  list.setPosition({0, 1000});
  press(100, 300, 1);
  moveTo(100, 250, 1);
  const double before = list.position().y;
  press(300, 50, 2);
  moveTo(100, 250, 1);
  EXPECT_EQ(list.position().y, before);
  moveTo(100, 200, 1);
  moveTo(300, 0, 2);
  // Both fingers went up by 50, and the list goes 50, not 100.
  EXPECT_NEAR(list.position().y, before + 50, 0.01);
  release(1);
  moveTo(300, 0, 2);
  EXPECT_NEAR(list.position().y, before + 50, 0.01);
  moveTo(300, 20, 2);
  EXPECT_NEAR(list.position().y, before + 30, 0.01);
  release(2);
}

TEST_F(ScrollerTest, MayBeRemovedOrFreedByWhoeverHearsIt) {
  enum { OnDrag, OnFling, OnCancel };
  for (const int moment : {OnDrag, OnFling, OnCancel}) {
    for (const bool freed : {false, true}) {
      SCOPED_TRACE(std::to_string(moment) + (freed ? " freed" : " removed"));
      Scroller* list = &this->list(100);
      // take() hands the list to window and put() shows it again without owning it, so reset() can
      // free it in the middle of its own call.
      std::unique_ptr<DisplayObject> window = stage.take(*list);
      stage.put(*window);
      int heard = 0;
      const auto end = [&] {
        ++heard;
        freed ? window.reset() : list->removeFromParent();
      };
      if (moment == OnDrag) list->scrolled.listen(end);
      list->content().children()[4]->touched.listen([&, end](const TouchEvent& event) {
        if (moment == OnCancel && event.is(TouchPhase::Cancelled)) end();
      });
      swipe({200, 450}, {200, 100}, 100ms);
      // Added after the release, so the first call comes from the fling and not from the drag.
      if (moment == OnFling) list->scrolled.listen(end);
      frames(1s);
      EXPECT_EQ(heard, 1);
      EXPECT_TRUE(stage.children().empty());
      EXPECT_FALSE(toolkit.motion.moving());
    }
  }
}

TEST_F(ScrollerTest, FollowsItsContent) {
  auto& list = this->list(20);
  // Rows that move on to the end while it is flung lengthen the way.
  list.scrolled.listen([&] {
    // Rows above the view go 2000 down, behind the last one. Left in place, the twenty would stop
    // the list at 2000 - 500 = 1500.
    for (DisplayObject* row : list.content().children())
      if (row->y() + 100 < list.position().y) row->setY(row->y() + 2000);
  });
  swipe({200, 490}, {200, 10}, 50ms);
  frames(5s);
  EXPECT_GT(list.position().y, 2500);

  // Rows that are gone leave no empty view behind.
  list.scrolled.clear();
  list.content().clear();
  list.content().add<Quad>(400, 700);
  RecordingPainter().record(stage);
  frames(1s);
  EXPECT_EQ(list.position().y, 200);
}

TEST_F(ScrollerTest, FadesTowardsAnEdgeOnlyWhileMoreLiesBeyondIt) {
  auto& list = this->list(8);
  // Gives the lowest alpha of the pieces drawn at exactly this height in the view, and 1 where
  // there is none.
  const auto faintest = [&](double row) {
    double alpha = 1;
    RecordingPainter painter;
    for (const RecordingPainter::Piece& piece : painter.record(list))
      if (piece.place.y == row) alpha = std::min(alpha, piece.look.alpha);
    return alpha;
  };
  EXPECT_EQ(faintest(400), 1) << "lists don't, unless they are told";
  list.setFade(100);
  const struct {
    double position, first, last;  // the opacity at the view's edges
  } CASES[] = {{0, 1, 0}, {100, 0, 0}, {200, 0, 0}, {300, 0, 1}};
  // Eight rows leave a way of 300: at 0 nothing lies above and at 300 nothing below, so that edge
  // stays opaque. In all four positions rows land on 0 and 400.
  for (const auto& each : CASES) {
    list.setPosition({0, each.position});
    EXPECT_NEAR(faintest(0), each.first, 0.05) << each.position;
    EXPECT_NEAR(faintest(400), each.last, 0.05) << each.position;
    EXPECT_EQ(faintest(200), 1);
  }
  // 10 points are left below, a tenth of the fade, so the edge loses a tenth. Row 7 is at 700 -
  // 290 = 410.
  list.setPosition({0, 290});
  EXPECT_NEAR(faintest(410), 0.9, 0.05) << "it goes little by little";
}

TEST_F(ScrollerTest, DrawsOnlyWhatIsInViewAndOnWholePixels) {
  auto& list = this->list(200);
  list.setScale(0.75);
  RecordingPainter painter;
  EXPECT_EQ(painter.record(stage).size(), 5u);
  // Rows 10 to 15 show, the first starting 50 points above the view: -37.5 pixels, which rounds to
  // -38.
  list.setPosition({0, 1050});
  EXPECT_EQ(painter.record(stage).size(), 6u);
  EXPECT_EQ(painter.pieces[0].place.y, std::round(-50 * 0.75));
}

}  // namespace
}  // namespace display
