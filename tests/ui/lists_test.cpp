/*
 * Exercises the scrolling lists: the recycling one, which refills a few rows from a long data
 * list, and the plain one, which owns a fixed set of rows and shows those in view. NumberRow
 * counts its fills and remembers its number, so a test can tell which item a row carries and how
 * often rows were filled. Row records the calls it gets on entering and leaving the view. The
 * tests scroll by swipes, drags and setPosition(), then compare rows, positions and the events
 * sent.
 */
#include <numeric>
#include <random>

#include "support/screen_fixture.h"
#include "ui/lists/scroll_container_tarvo.h"

namespace ui {
namespace {

struct Counts {
  int fills = 0;
};

struct NumberRow final : GameItemWindowTarvo<int, Counts*> {
  // Heights differ so that a position can't be had by multiplying an index: numbers 1 to 4 are
  // 630, 660, 690 and 600 high.
  static int heightOf(int number) { return 600 + number % 4 * 30; }
  int setScrollData(const int& number, Counts* const& counts) override {
    ++counts->fills;
    // Sets shows and the face's height together, so the drawn row agrees with the height returned
    // to the list.
    face.setHeight(heightOf(shows = number));
    return heightOf(number);
  }
  display::Quad& face = add<display::Quad>(800, 0);
  int shows = 0;
};

struct RecyclingTest : ScreenFixture {
  static constexpr double VIEW = 1150;
  Counts counts;
  ScrollContainerTarvo<NumberRow>& list = stage.add<ScrollContainerTarvo<NumberRow>>(900, VIEW);

  void fill(int count) {
    std::vector<int> numbers(count);
    // The data are 1, 2, 3 and so on, so the item at index k is the number k + 1.
    std::iota(numbers.begin(), numbers.end(), 1);
    list.fill(std::move(numbers), &counts, {30, 4});
  }
  std::vector<NumberRow*> downwards() const {
    std::vector<NumberRow*> rows;
    for (ListItem* row : list.items()) rows.push_back(static_cast<NumberRow*>(row));
    // A recycled row moves to the other end, so the order of items() need not be the order on
    // screen.
    std::ranges::sort(rows, {}, &NumberRow::y);
    return rows;
  }
  // The rows follow each other, and only the ends of the data leave any of the view free.
  void expectWhole() const {
    const auto rows = downwards();
    for (std::size_t i = 0; i < rows.size(); ++i) {
      // indexqv counts from 1 here: the row that shows 7 has indexqv 7, and the last item's equals
      // datalist.size(). The list must have rows, as front() and back() are read below.
      EXPECT_EQ(rows[i]->shows, static_cast<int>(rows[0]->indexqv + i));
      if (i > 0) {
        EXPECT_EQ(rows[i]->y(), rows[i - 1]->bounds().bottom());
      }
    }
    const double top = list.position().y;
    EXPECT_TRUE(rows.front()->y() <= top || rows.front()->shows == 1);
    EXPECT_TRUE(rows.back()->bounds().bottom() >= top + VIEW ||
                rows.back()->indexqv == list.datalist.size());
  }
};

TEST_F(RecyclingTest, TenThousandItemsCostWhatComesIntoView) {
  fill(10'000);
  // Row 1 spans 4 to 634 and row 2 ends at 1294, which already covers the view of 1150; the third
  // row is the one in reserve.
  EXPECT_EQ(counts.fills, 3);
  swipe({400, 1000}, {400, 200}, 100ms);
  frames(5s);
  EXPECT_GT(list.position().y, 4500) << "a fling keeps its speed from row to row";
  // Numbers start at 1, so this holds only if each item down to the lowest row was filled exactly
  // once, without skips or refills.
  EXPECT_EQ(counts.fills, downwards().back()->shows);

  while (list.position().y < list.limit().y) list.setPosition(list.limit());
  EXPECT_EQ(counts.fills, 10'000);
  // Ten thousand items later the same three rows are still in use.
  EXPECT_EQ(list.content().children().size(), 3u);
  EXPECT_EQ(downwards().back()->shows, 10'000);
  EXPECT_EQ(placeOf(*downwards().back()).bottom(), VIEW);
}

TEST_F(RecyclingTest, NoWayOfScrollingLeavesAGap) {
  fill(30);
  list.scrolled.listen([&] { expectWhole(); });
  // The fixed seed gives the same scrolling in each run, so a failure can be repeated.
  std::mt19937 random(4);
  for (int round = 0; round < 200 && !HasFailure(); ++round) {
    // The cast comes before the subtraction because random() is unsigned: 0 - 500 would wrap to a
    // huge number instead of giving -500.
    const double way = static_cast<double>(random() % 1000) - 500;
    // Every fifth round jumps by up to 4000, several rows at once, where a swipe moves by at most
    // 500.
    if (round % 5 == 0) list.setPosition({0, list.position().y + 8 * way});
    swipe({400, 570}, {400, 570 + way}, 10ms * (3 + random() % 50));
    // Often stops before a fling has run out, so the next round begins in the middle of a
    // movement.
    frames(1ms * (random() % 800));
  }
}

TEST_F(RecyclingTest, ASlowDragLeadsBackToTheFirstItem) {
  fill(30);
  // Each call can bring in further rows and so move the limit; repeating it gets well away from
  // the first item.
  for (int i = 0; i < 4; ++i) list.setPosition(list.limit());
  ASSERT_GT(downwards().front()->shows, 5);
  press(400, 10);
  for (double y = 10; list.position().y > 0; y += 5) moveTo(400, y);
  EXPECT_EQ(downwards().front()->shows, 1);
  // The 4 is the one passed to fill(). Walking back over rows of unequal heights must end exactly
  // there, with no drift.
  EXPECT_EQ(downwards().front()->y(), 4);
  expectWhole();
}

TEST_F(RecyclingTest, ShortAndShrunkenListsEndWithTheirData) {
  for (const int count : {0, 1, 2, 3}) {
    counts = {};
    fill(count);
    swipe({400, 1000}, {400, 100}, 100ms);
    frames(3s);
    swipe({400, 100}, {400, 1000}, 100ms);
    frames(3s);
    EXPECT_EQ(list.getNum(), static_cast<std::size_t>(count));
    // Swiping beyond both ends must neither fill a row again nor ask for an item that isn't there.
    EXPECT_EQ(counts.fills, count);
  }
  fill(30);
  for (int i = 0; i < 4; ++i) list.setPosition(list.limit());
  // Empties the data behind the list's back while its rows still stand far down. Scrolling up must
  // then find nothing to fill, not read old indexes.
  list.datalist.clear();
  counts = {};
  list.setPosition({});
  EXPECT_EQ(counts.fills, 0);
}

TEST_F(RecyclingTest, ChangeItemsAskForFramesOnlyWhileThereAreAny) {
  struct Growing : ChangeItem {
    display::Quad* face = nullptr;
    void onFrame() override { face->setWidth(face->width() + 1); }
  };
  auto& strip = stage.add<ScrollContainerTarvo<NumberRow>>(2000, 100, true);
  auto &first = strip.addScrollContainerItem<NumberRow>(),
       &second = strip.addScrollContainerItem<NumberRow>();
  EXPECT_FALSE(toolkit.motion.moving());
  {
    Growing growing;
    growing.face = &first.face;
    strip.addChangeItem(growing);
    // Adding the same item twice must count once.
    strip.addChangeItem(growing);
    pass(100ms);
  }
  pass(10ms);
  // Ten calls of onFrame() widened the first row from 800 to 810, and the second row moved along.
  // The item went out of scope before the last pass(), which leaves nothing in motion.
  EXPECT_EQ(second.x(), 810);
  EXPECT_FALSE(toolkit.motion.moving());
  strip.resetHorizontalCenter();
  // The content is 810 + 800 = 1610 wide, so 195 stay free on either side of it.
  EXPECT_EQ(placeOf(first).x, (2000 - 1610) / 2);
}

struct Row final : GameItemWindow {
  std::string told;
  Row() { add<display::Quad>(300, 100); }
  void inView() override { told += "in "; }
  void outView() override { told += "out "; }
};

struct ListTest : ScreenFixture {
  ScrollContainer& list = stage.add<ScrollContainer>(300, 250);
  std::vector<Row*> rows;

  ListTest() {
    for (int i = 0; i < 6; ++i) {
      auto row = std::make_unique<Row>();
      row->setY(100 * i);
      rows.push_back(&list.addScrollContainerItem(std::move(row)));
    }
  }
  std::string visible() const {
    std::string marks;
    for (const ListItem* row : list.items()) marks += row->visible() ? '#' : '.';
    return marks;
  }
};

TEST_F(ListTest, TheViewDecidesWhichRowsAreVisible) {
  EXPECT_EQ(visible(), "###...");
  rows[2]->hideEx();
  rows[5]->show();
  // hideEx() and show() hold only until the list next scrolls and decides again.
  EXPECT_EQ(visible(), "##...#");
  list.setPosition({0, 150});
  // The view now spans 150 to 400. Row 4 begins at exactly 400 and still counts as visible, so
  // touching the edge is enough.
  EXPECT_EQ(visible(), ".####.");
  // Moved through its base class without a word to the list, which must notice all the same.
  static_cast<display::DisplayObject*>(rows[0])->setY(200);
  EXPECT_EQ(visible(), "#####.");
  EXPECT_EQ(rows[0]->told, "in out in ");
  // Hidden by hand and shown again by the scroll, but in view throughout, so it is told nothing
  // more. Row 5 likewise hears nothing, as show() did not bring it into view.
  EXPECT_EQ(rows[2]->told, "in ");
  EXPECT_EQ(rows[5]->told, "");
}

TEST_F(ListTest, RowsLeaveInEveryWayAndEndWithTheList) {
  // The row removes itself from within its own tap, so removal must bear being called while that
  // row is still handling the touch.
  rows[0]->onTap(*rows[0], [&] { list.removeScrollContainerItem(*rows[0]); });
  tap(*rows[0]);
  rows[1]->dispose();
  // Rows 0 and 1 have gone by now, so index 0 is rows[2].
  list.removeScrollContainerItemAt(0);
  pass(10ms);
  list.setPosition({0, 350});
  EXPECT_EQ(list.items(), (std::vector<ListItem*>{rows[3], rows[4], rows[5]}));
  // At 200 to 300 it lies above the view, yet the list no longer hides it because it no longer
  // manages it.
  EXPECT_TRUE(rows[2]->isShown());
  EXPECT_EQ(rows[3]->scrollContainer(), &list);

  // Holding the result keeps the list alive for the checks after it has left the stage.
  const auto taken = stage.take(list);
  EXPECT_TRUE(list.getNum() == 0 && rows[3]->disposed() && !rows[3]->scrollContainer());
}

TEST_F(ListTest, ShowingAndHidingARowTellTheScreen) {
  const auto sentBy = [&](Window& row, const char* name, void (Window::*act)()) {
    row.windowName = name;
    // Empties the record first, so that the second call returns only what the action itself sent.
    sent();
    (row.*act)();
    return sent();
  };
  Row row;
  EXPECT_EQ(sentBy(row, "", &Window::hide), "decoration_on ");
  EXPECT_EQ(sentBy(row, "", &Window::hideEx), "");
  EXPECT_EQ(sentBy(row, "", &Window::show), "decoration_off ");
  EXPECT_EQ(sentBy(row, "qvleveupwin", &Window::hide), "closewindow decoration_on ");
  EXPECT_EQ(sentBy(row, "qvleveupwin", &Window::hideEx), "closewindow ");
  EXPECT_EQ(sentBy(row, "sendmsgwin", &Window::hide) + sentBy(row, "sendmsgwin", &Window::show),
            "");
  EXPECT_EQ(sentBy(row, "warmonsterwin", &Window::show),
            "decoration_off ActivityHideHeaven hidewindow ");

  NumberRow recycled;
  EXPECT_EQ(sentBy(recycled, "", &Window::hide), "closewindow ");
  EXPECT_EQ(sentBy(recycled, "", &Window::show), "");
}

TEST_F(ListTest, ARowThatGrowsUnderTheFingerKeepsItsTouchesToItself) {
  struct Growing final : GameItemWindow {
    Growing() {
      add<display::Quad>(300, 100);
      growWhenPressed();
    }
  };
  int presses = 0, below = 0;
  auto& panel = stage.add<Component>();
  panel.addListener(panel.touched, [&] { ++below; });
  Growing& row = panel.add<Growing>();
  row.moveTo(50, 400);
  row.TouchOn.listen([&] { ++presses; });
  press(100, 450);
  // The row grows by a tenth to 330 by 110 and shifts by 5% of its new size: 50 - 16.5 = 33.5 and
  // 400 - 5.5 = 394.5.
  EXPECT_TRUE(near(placeOf(row), {33.5, 394.5, 330, 110}));
  moveTo(120, 460);
  release();
  EXPECT_TRUE(near(placeOf(row), {50, 400, 300, 100}));
  EXPECT_EQ(presses, 1);
  // The panel around the row hears neither the press, the move nor the release.
  EXPECT_EQ(below, 0);
}

TEST_F(ListTest, ATextInputKeepsItsPlaceAndItsChildrenInARow) {
  struct WithInput final : GameItemWindow {
    WithInput() {
      std::string fault;
      loadUIXml(platform::XmlDocument::parse(R"(<main ver="2">
        <textinput id="input" x="10" y="20" maxchars="5"><textarea id="hint" x="1" size="20"/></textinput>
      </main>)",
                                             fault)
                    ->root());
    }
  };
  const WithInput row;
  EXPECT_EQ(row.ui("hint")->parent(), row.ui<BrelTextInput>("input").widget);
  // The hint's x of 1 counts from the input at 10, 20, which gives 11, 20.
  EXPECT_EQ(row.ui("hint")->toStage({}), (display::Point{11, 20}));
}

}  // namespace
}  // namespace ui
