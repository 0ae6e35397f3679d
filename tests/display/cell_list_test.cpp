/*
 * Checks a scrolling list that uses a few cells again and again for many items. The fixture counts
 * in made how often a cell is created and in filled how often one is given an item, which shows
 * the work saved. seen() tells which item stands where in the view, so the layout can be compared
 * with numbers worked out by hand.
 */
#include "display/cell_list.h"

#include "display/image.h"
#include "support/finger_fixture.h"

namespace display {
namespace {

using namespace std::chrono_literals;

struct Cell : Quad {
  Cell(double width, double height) : Quad(width, height) {}
  std::size_t item = 0;
};

struct CellListTest : FingerFixture {
  // The layout is captured by value, as the list goes on making cells after this call has
  // returned.
  CellList& list(CellLayout layout, std::size_t count,
                 Scroller::Way way = Scroller::Way::Vertical) {
    auto& list = stage.add<CellList>(
        400, 500, layout,
        [this, layout] {
          ++made;
          return std::make_unique<Cell>(layout.width, layout.height);
        },
        [this](Cell& cell, std::size_t index) {
          ++filled;
          cell.item = index;
        },
        way);
    list.setCount(count);
    return list;
  }

  // What stands where in the view: item and place, the items in order.
  static std::map<std::size_t, Point> seen(CellList& list) {
    std::map<std::size_t, Point> seen;
    // Hidden children are passed over; a visible one must overlap the view, or it would be work
    // for nothing.
    for (DisplayObject* child : list.content().children())
      if (child->visible()) {
        const Rect place = child->boundsIn(list);
        EXPECT_FALSE(place.intersected(*list.clip()).empty());
        seen[static_cast<Cell*>(child)->item] = {place.x, place.y};
      }
    return seen;
  }

  int made = 0, filled = 0;
};

TEST_F(CellListTest, TenThousandRowsCostThoseInView) {
  auto& list = this->list({.width = 400, .height = 95, .gap = 5}, 10'000);
  // A row takes 95 + 5 = 100 and the view is 500 high, which makes five.
  EXPECT_EQ(made, 5);
  EXPECT_EQ(filled, 5);
  double way = 0;
  for (int i = 0; i < 20; ++i) {
    const double from = list.position().y;
    swipe({200, 450}, {200, 50}, 50ms);
    frames(3s);
    way += list.position().y - from;
  }
  EXPECT_GT(way, 20'000);
  EXPECT_LE(made, 7);
  // Five rows at the start and one more for every 100 scrolled; the margin covers rows partly in
  // view.
  EXPECT_NEAR(filled, way / 100 + 5, 2);  // each row was filled once

  list.scrollToIndex(9'999);
  // No gap follows the last row, so the content ends at 10,000 * 100 - 5 = 999,995 and scrolling
  // at 999,495. The last row starts at 999,900, hence at 405 in the view.
  EXPECT_EQ(seen(list), (std::map<std::size_t, Point>{{9'995, {0, 5}},
                                                      {9'996, {0, 105}},
                                                      {9'997, {0, 205}},
                                                      {9'998, {0, 305}},
                                                      {9'999, {0, 405}}}));
  EXPECT_LE(made, 7);
}

TEST_F(CellListTest, StandsInLinesWithGapsAndFreeSpace) {
  CellLayout layout{.width = 100,
                    .height = 200,
                    .across = 3,
                    .gap = 10,
                    .left = 20,
                    .top = 30,
                    .right = 40,
                    .bottom = 50};
  auto& grid = this->list(layout, 8);
  // Eight items in threes make three lines: 30 + 600 + 20 + 50 - 500 = 200. The 999 set below is
  // held to that.
  EXPECT_EQ(grid.limit().y, 30 + 3 * 200 + 2 * 10 + 50 - 500);
  grid.setPosition({0, 999});
  // Item 4 is second in the second line: 20 + 100 + 10 = 130 across and 30 + 200 + 10 = 240 down,
  // less the 200 scrolled.
  EXPECT_EQ(seen(grid)[4], (Point{130, 240 - 200}));
  EXPECT_EQ(seen(grid)[7], (Point{130, 450 - 200}));
  // The first cell ends at 120 and the second begins at 130, so the finger is down between them.
  press(125, 100);
  moveTo(125, 200);
  EXPECT_LT(grid.position().y, 200) << "a finger may also drag by the gaps";
  release();

  auto& strip = this->list(layout, 8, Scroller::Way::Horizontal);
  // Lines are now columns: 20 + 3 * 100 + 2 * 10 + 40 = 380 fits into 400, so there is nothing to
  // scroll. Item 6 starts the third column.
  EXPECT_EQ(strip.limit().x, 0);
  EXPECT_EQ(seen(strip)[4], (Point{130, 240}));
  EXPECT_EQ(seen(strip)[6], (Point{240, 30}));

  layout.across = 1;
  layout.length = [](std::size_t line) { return line % 2 ? 300 : 100; };
  auto& uneven = this->list(layout, 100);
  // A short and a long line with their gaps take 100 + 10 + 300 + 10 = 420; the last gap is taken
  // off again.
  EXPECT_EQ(uneven.limit().y, 30 + 50 * 420 - 10 + 50 - 500);
  uneven.scrollToIndex(51);
  EXPECT_EQ(seen(uneven), (std::map<std::size_t, Point>{
                              {50, {20, -80}}, {51, {20, 30}}, {52, {20, 340}}, {53, {20, 450}}}));
}

TEST_F(CellListTest, ARefreshKeepsThePositionAndTheCellUnderTheFinger) {
  auto& list = this->list({.width = 400, .height = 100}, 50);
  list.setPosition({0, 1000});
  const auto before = seen(list);
  filled = 0;
  list.refresh(12);
  list.refresh(40);  // row 40 is out of view
  // Row 12 is in view and is filled again; row 40 has no cell to fill.
  EXPECT_EQ(filled, 1);

  // The finger is on the second row, whose item changes places meanwhile.
  std::size_t tapped = 0;
  for (DisplayObject* cell : list.content().children())
    cell->touched.listen([&, cell](TouchEvent& event) {
      if (event.is(TouchPhase::Ended)) tapped = static_cast<Cell*>(cell)->item;
      event.stop();
    });
  press(200, 150);
  filled = 0;
  list.refresh();
  // Five rows are in view, but the cell under the finger is left as it is.
  EXPECT_EQ(filled, 4);
  EXPECT_EQ(list.position().y, 1000);
  // Far away and back: the pressed cell must not be given to another row meanwhile, or the release
  // would tap the wrong item.
  list.scrollToIndex(30);
  list.scrollToIndex(10);
  release();
  EXPECT_EQ(tapped, 11u);
  EXPECT_EQ(seen(list), before);
  filled = 0;
  press(200, 150);
  release();
  // With no refresh in between, a tap fills nothing.
  EXPECT_EQ(filled, 0);

  list.setCount(3);
  // Three rows take 300 of 500, so the old position of 1000 is out of range and goes back to 0.
  EXPECT_EQ(list.position().y, 0);
  EXPECT_EQ(seen(list).size(), 3u);
  list.setCount(0);
  EXPECT_TRUE(seen(list).empty());
}

}  // namespace
}  // namespace display
