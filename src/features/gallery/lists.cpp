/*
 * Shows a recycling list of ten thousand numbers, a plain list with a widget for each row, an
 * empty list, and a single cell that grows when pressed. Both row types draw through addStrip, and
 * onPaper puts each list on a paper panel with a margin above and below.
 */
#include <numeric>

#include "features/gallery/shelf.h"
#include "ui/blocks/item_icons.h"
#include "ui/lists/scroll_container_tarvo.h"

namespace gallery {
namespace {

constexpr double MARGIN = 22, ROW_WIDTH = Shelf::WIDTH - 2 * MARGIN;
constexpr display::Rgb INK = 0x4A2F1A;
constexpr const char* NAMES[] = {"青釭剑", "百炼玄铁盔", "虎贲锁甲", "踏云靴", "同心佩"};

// A name on a strip of paper, with a button at its end.
void addStrip(display::Container& row, int number, double height, const std::string& words) {
  row.add<ui::BrelPanel>(number % 2 ? "AframeBox21" : "AframeBox22", ROW_WIDTH, height);
  auto& text = row.add<ui::BrelNewText>(640, height, INK, ui::NO_OUTLINE, 38);
  text.setX(36);
  text.setAlign(display::HAlign::Left);
  text.setMarkup(words);
  auto& button = row.add<ui::BrelNewButton>("AbuttonCommonRed", "更换");
  button.resize(200, 88);
  button.fontSize(40);
  // Leaves 30 to the right of the 200-wide button and centres it vertically: in a strip of 120 it
  // sits 16 down.
  button.moveTo(ROW_WIDTH - 230, (height - 88) / 2);
}

struct PlainRow final : ui::GameItemWindow {
  explicit PlainRow(int number) { addStrip(*this, number, 120, NAMES[number % 5]); }
};

struct GearRow final : ui::GameItemWindowTarvo<int> {
  // Draws the row for a number and returns the height it takes, with a gap of 8. Number 3 is
  // divisible by three, so it has the extra line and returns 208; number 4 returns 158.
  int setScrollData(const int& number, const Context&) override {
    std::string words = "<font color='#a05f14' size='44'>" + std::to_string(number) + "　" +
                        NAMES[number % 5] + "</font><br>攻击 " + std::to_string(number * 12 + 480);
    const bool ofSet = number % 3 == 0;
    if (ofSet) words += "<br><font color='#6b3fa0'>套装：集齐三件，暴击提升一成</font>";
    const int height = ofSet ? 200 : 150;
    // The row may already show another number, so the old strip has to go first.
    staticBg().clear();
    addStrip(staticBg(), number, height, words);
    return height + 8;
  }
};

struct GrowingCell final : ui::GameItemWindow {
  GrowingCell() {
    add<ui::IconQVShopItem>(21100);
    growWhenPressed();
  }
};

template <class List>
List& onPaper(Shelf& shelf, const char* caption, double height) {
  auto& paper = shelf.place<ui::BrelPanel>(caption, "AframeBox10", Shelf::WIDTH, height);
  auto& list = paper.add<List>(Shelf::WIDTH, height - 2 * MARGIN);
  list.setY(MARGIN);
  return list;
}

void fillLists(Shelf& shelf) {
  shelf.heading("循环列表");
  std::vector<int> numbers(10'000);
  std::iota(numbers.begin(), numbers.end(), 1);
  onPaper<ui::ScrollContainerTarvo<GearRow>>(shelf, "一万项，只用五行", 600)
      .fill(std::move(numbers), {}, {MARGIN, 0}, 5);

  shelf.heading("普通列表");
  auto& plain = onPaper<ui::ScrollContainer>(shelf, "二十行", 360);
  // 128 is the strip's 120 plus a gap of 8. Twenty rows reach down to 2,552, far more than the 316
  // the list shows.
  for (int i = 0; i < 20; ++i)
    plain.addScrollContainerItem<PlainRow>(i + 1).moveTo(MARGIN, 128 * i);
  onPaper<ui::ScrollContainer>(shelf, "空", 110);

  shelf.heading("单格");
  shelf.place<GrowingCell>("按下放大").setName("growing");
}

const Section listsSection{30, "lists", "列表", fillLists};

}  // namespace
}  // namespace gallery
