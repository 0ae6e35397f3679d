/*
 * Builds the sheet of role data and fills in its figures whenever it is handed a record. The add
 * methods draw at bottom_, and headings, basic attributes and group lines each move it down by
 * their height, so the order of calls is the order on the sheet. Labels are written at once; a
 * figure starts empty and leaves a reader in figures_, which fill() runs on the record.
 */
#include "features/role/record_sheet.h"

#include <algorithm>

#include "core/convert.h"
#include "core/language.h"
#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace role {
namespace {

using display::HAlign;

constexpr double HEADING_HEIGHT = 68, LINE_HEIGHT = 50, BASIC_HEIGHT = 100;
constexpr double CELL_PADDING = 16;
constexpr std::size_t COLUMNS = 3;  // the usual number; a line with more entries has more
constexpr display::Rgb CINNABAR = 0x8E2016, FIGURE_INK = 0x24140A, GAIN_INK = 0x1F6048;
constexpr display::Rgb RULE_INK = 0xC4A673;

}  // namespace

void RecordSheet::addBasicAttributes() {
  addHeading("role_jichushuxing");
  for (const BasicAttribute& basic : BASIC_ATTRIBUTES) addBasicAttribute(basic);
}

void RecordSheet::addGroups(const std::vector<RecordGroup>& groups) {
  for (const RecordGroup& group : groups) {
    addHeading(group.headingKey);
    bool banded = true;
    for (const auto& line : group.lines) {
      if (std::exchange(banded, !banded)) addBand(LINE_HEIGHT);
      // On a sheet 960 wide, one to three entries get cells of 320, and four get 240.
      display::Rect cell{0, bottom_, width_ / double(std::max(COLUMNS, line.size())), LINE_HEIGHT};
      for (const RecordEntry& entry : line) {
        addEntry(entry, cell);
        cell.x += cell.width;
      }
      bottom_ += LINE_HEIGHT;
    }
  }
}

void RecordSheet::fill(const model::UserInfo& info) {
  for (const Figure& figure : figures_) figure.text->setText(figure.read(info));
}

void RecordSheet::addHeading(const char* key) {
  add<display::Image>(ui::picture("role_heading_rule")).moveTo(0, bottom_ + 8);
  ui::addSingleLine(*this, {44, bottom_ + 8, 200, 56}, 48, CINNABAR, core::Language::getstr(key),
                    HAlign::Left)
      .setFont("title");
  bottom_ += HEADING_HEIGHT;
}

void RecordSheet::addBand(double height) {
  auto& band = add<display::Quad>(width_, height, 0xA47A3C);
  band.setAlpha(0.13);
  band.setY(bottom_);
}

// The attribute stands large at the left; to its right each gain has its figure below its name.
void RecordSheet::addBasicAttribute(const BasicAttribute& basic) {
  // The 8 left out of the band is the gap to the next row, as bottom_ moves on by the full 100.
  const double height = BASIC_HEIGHT - 8, half = height / 2;
  // Copied, because the readers that capture it stay in figures_ after this call.
  const RecordEntry entry = basic.entry;
  addBand(height);
  ui::addSingleLine(*this, {CELL_PADDING, bottom_, 100, height}, 48, ui::INK,
                    core::Language::getstr(entry.key), HAlign::Left)
      .setFont("title");
  addFigure(entry.key, {120, bottom_, width_ / COLUMNS - CELL_PADDING - 120, height}, 48,
            HAlign::Right, [entry](const auto& info) { return entry.text(info); });
  ui::addSingleLine(*this, {width_ / COLUMNS + CELL_PADDING, bottom_, 70, height}, 32, ui::PALE_INK,
                    core::Language::getstr("role_zengjia"), HAlign::Left);

  // At width 960 the cells begin at 416, 576 and 736, so three gains end at 896.
  display::Rect cell{width_ / COLUMNS + 96, bottom_ + 2, 160, half};
  for (const Gain& gain : basic.gains) {
    ui::addSingleLine(*this, cell, 32, ui::INK, core::Language::getstr(gain.key));
    // The two boxes overlap by 4: the name runs from 2 to 48 and the figure from 44 to 90, inside
    // the band's 92.
    addFigure(gain.key, {cell.x, cell.y + half - 4, cell.width, half}, 38, HAlign::Center,
              [entry, gain](const auto& info) { return core::toText(gain.of(entry.value(info))); })
        .setColour(GAIN_INK);
    cell.x += cell.width;
  }
  bottom_ += BASIC_HEIGHT;
}

void RecordSheet::addEntry(const RecordEntry& entry, const display::Rect& cell) {
  // A cell of 320 leaves 288 inside the padding, about 156 for the label and 132 for the figure.
  const double inner = cell.width - 2 * CELL_PADDING, labelWidth = inner * 0.54;
  const double left = cell.x + CELL_PADDING;
  // A rule between the columns keeps a figure from being read with the label to its right.
  if (cell.x > 0) add<display::Quad>(2, cell.height, RULE_INK).moveTo(cell.x - 1, cell.y);
  ui::addSingleLine(*this, {left, cell.y, labelWidth, cell.height}, 34, ui::INK,
                    core::Language::getstr(entry.key), HAlign::Left);
  addFigure(entry.key, {left + labelWidth, cell.y, inner - labelWidth, cell.height}, 36,
            HAlign::Right, [entry](const auto& info) { return entry.text(info); });
}

ui::BrelNewText& RecordSheet::addFigure(const char* key, const display::Rect& box, double size,
                                        HAlign align, Reading read) {
  ui::BrelNewText& text = ui::addSingleLine(*this, box, size, FIGURE_INK, "", align);
  text.setName(key);
  text.setFont("figures");
  // The pointer is only borrowed from the sheet's own child, so a figure must not be removed while
  // figures_ still lists it.
  figures_.push_back({&text, std::move(read)});
  return text;
}

}  // namespace role
