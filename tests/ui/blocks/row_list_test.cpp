/*
 * Exercises RowList, which shows many records with few row windows. Listing puts a list into a
 * panel, passes records to show and notes which number a tapped row reports, so the taps prove
 * where each record stands. Row counts how many windows were made and how often they were filled,
 * which shows whether rows are reused while scrolling.
 */
#include "ui/blocks/row_list.h"

#include <numeric>

#include "support/written_window.h"
#include "ui/item_window.h"

namespace ui {
namespace {

struct Row : Written<GameItemWindow> {
  // Shared by all rows of all tests, so a test that reads them must set them to zero first.
  static inline int made = 0, filled = 0;

  Row() {
    build(
        R"(<panel id="stripe" width="400" height="90" scalegrid="true" background="AframeBox21"/>)");
    // Reads number at the time of the tap, so a reused row reports its present record.
    onTap("stripe", [this] { picked(number); });
    ++made;
  }
  void setData(int record) {
    number = record;
    ++filled;
  }

  platform::Signal<int> picked;
  int number = 0;
};

// A row that is as high as its record says.
struct UnevenRow : Row {
  static double heightOf(int record) { return record; }
};

template <class RowKind>
struct ListingOf : Written<> {
  explicit ListingOf(int width, ListStyle style = {})
      : list{*this, "scalingWin", "cailiao", style} {
    build(R"(<cover id="cover" display="stretch"/><panel id="rootWin">
               <panel id="scalingWin" height="300" scalegrid="true" background="AframeBox10" width=")" +
          std::to_string(width) + R"("/></panel>)");
    // The member belongs to Row, so for a derived row kind its pointer has to be converted to the
    // type that onRows expects.
    list.onRows(static_cast<platform::Signal<int> RowKind::*>(&Row::picked),
                [this](int number) { picks.push_back(number); });
  }
  RowList<RowKind, int> list;
  std::vector<int> picks;
};
using Listing = ListingOf<Row>;

std::vector<int> numbers(int count) {
  std::vector<int> all(count);
  std::iota(all.begin(), all.end(), 0);
  return all;
}

using RowListTest = ScreenFixture;

TEST_F(RowListTest, TenThousandRowsCostThoseInViewOfTheStretchedPanel) {
  Row::made = Row::filled = 0;
  auto& window = stage.add<Listing>(440);
  window.list.show(numbers(10'000));
  // Taps at 60 and 1860 hit records 0 and 18, about 100 apart, so 19 rows fill the view.
  EXPECT_EQ(Row::filled, 19);
  tap(540, 60);
  tap(540, 1860);
  window.list.scrollTo(9'000);
  tap(540, 60);
  EXPECT_EQ(window.picks, (std::vector{0, 18, 9'000}));
  // Jumping to 9,000 refills the existing rows. The limits leave two spare: 19 + 2 windows, and 19
  // + 19 + 2 fillings.
  EXPECT_LE(Row::made, 21);
  EXPECT_LE(Row::filled, 40);

  window.list.show(numbers(2));  // far fewer than it was scrolled past
  tap(540, 160);
  EXPECT_EQ(window.picks.back(), 1);
}

TEST_F(RowListTest, NarrowRowsStandSideBySide) {
  auto& window = stage.add<Listing>(900);
  window.list.show(numbers(3));
  tap(150, 60);
  tap(930, 60);
  tap(150, 160);
  // There is no fourth record, so this tap must add nothing to the picks.
  tap(930, 160);
  EXPECT_EQ(window.picks, (std::vector{0, 1, 2}));
}

TEST_F(RowListTest, RowsOfSeveralHeightsFollowEachOtherAndMoveUpWhenOneShrinks) {
  auto& window = stage.add<ListingOf<UnevenRow>>(900);
  window.list.show({500, 100, 300});
  for (const double y : {60, 570, 680}) tap(540, y);
  EXPECT_EQ(window.picks, (std::vector{500, 100, 300}));

  window.picks.clear();
  window.list.show({200, 100, 300});
  // The first row is 300 shorter, so the others move up by as much. The third was hit at 680
  // before; now that spot is empty and only two picks follow.
  for (const double y : {270, 380, 680}) tap(540, y);
  EXPECT_EQ(window.picks, (std::vector{100, 300}));
}

TEST_F(RowListTest, RowsThatJustFillTheViewMoveTogetherIfThereAreMore) {
  auto& window = stage.add<Listing>(440, ListStyle{.gap = 30, .leastGap = 10});
  // With rows 90 high, 16 need 16 * 90 + 15 * 30 = 1890 at the full gap, and 17 would need 2010.
  // At the least gap 17 need only 1690, so the gap shrinks just enough and the last row stays
  // under the same tap.
  for (const int count : {16, 17}) {
    window.list.show(numbers(count));
    clock.advance(display::DOUBLE_TAP);
    tap(540, 1900);
  }
  EXPECT_EQ(window.picks, (std::vector{15, 16}));
}

TEST_F(RowListTest, ItSaysThatItIsEmptyOnlyOnceThatIsKnown) {
  auto& window = stage.add<Listing>(440);
  const auto& words = *window.ui<BrelPanel>("scalingWin")->find("empty_text");
  // Before the first show nobody knows yet whether there are records, so the words must stay
  // hidden.
  EXPECT_FALSE(words.visible());
  window.list.show({});
  EXPECT_TRUE(words.visible());
  window.list.show({7});
  EXPECT_FALSE(words.visible());
}

}  // namespace
}  // namespace ui
