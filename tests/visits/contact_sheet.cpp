/*
 * Scales each added picture down at once and keeps only the small copy, then lays the copies out
 * in a grid when a sheet is asked for. Callers add every picture first, then draw the sheets
 * numbered from 0 to count() - 1. Drawing builds a throwaway tree of text and image cells and
 * paints it on a canvas that is just large enough for the cells in use.
 */
#include "visits/contact_sheet.h"

#include <algorithm>

#include "display/container.h"
#include "display/fonts.h"
#include "display/image.h"
#include "display/text.h"
#include "display/toolkit.h"
#include "support/canvas.h"
#include "support/folders.h"

namespace {

constexpr int ACROSS = 5, ON_A_SHEET = 10;
constexpr int WIDEST_COPY = 360, CAPTION = 36, GAP = 8;  // pixels

// Each pixel is the mean of a square of the original's.
platform::Bitmap shrunk(const platform::Bitmap& picture, int factor) {
  // Columns and rows that don't fill a whole square at the right and bottom edges are dropped: 800
  // pixels by a factor of 3 give 266, and the last 2 columns are not read.
  platform::Bitmap small{picture.width / factor, picture.height / factor, {}};
  small.rgba.resize(std::size_t(small.width) * small.height * 4);
  std::uint8_t* next = small.rgba.data();
  const int stride = picture.width * 4;
  for (int y = 0; y < small.height; ++y)
    for (int x = 0; x < small.width; ++x) {
      const std::uint8_t* corner = picture.rgba.data() + (y * stride + x * 4) * factor;
      for (int channel = 0; channel < 4; ++channel) {
        int sum = 0;
        for (int down = 0; down < factor; ++down)
          for (int across = 0; across < factor; ++across)
            sum += corner[down * stride + across * 4 + channel];
        *next++ = static_cast<std::uint8_t>(sum / (factor * factor));
      }
    }
  return small;
}

}  // namespace

void ContactSheets::add(std::string caption, const platform::Bitmap& picture) {
  // Rounded up, so that no copy is wider than WIDEST_COPY: a width of 360 gives 1 and keeps its
  // size, 361 gives 2.
  const int factor = (picture.width + WIDEST_COPY - 1) / WIDEST_COPY;
  copies_.push_back({std::move(caption), shrunk(picture, factor)});
}

std::size_t ContactSheets::count() const {
  return (copies_.size() + ON_A_SHEET - 1) / ON_A_SHEET;
}

platform::Bitmap ContactSheets::draw(std::size_t sheet) const {
  // The sheet must be below count(), since copies_[first] is read below without a check.
  const std::size_t first = sheet * ON_A_SHEET;
  const int shown = std::min<int>(ON_A_SHEET, copies_.size() - first);
  const int column = copies_[first].picture.width + GAP;
  const int row = copies_[first].picture.height + CAPTION;
  // Seven copies make 5 columns and 2 rows, while three make a sheet of only 3 columns.
  Canvas canvas(column * std::min(shown, ACROSS), row * ((shown + ACROSS - 1) / ACROSS));

  platform::VirtualClock clock;
  platform::Timers timers{clock};
  display::Toolkit toolkit{clock, timers};
  toolkit.fonts->add("text", tests::builtFolder() / "fonts/text.ttf");
  display::Container all;
  for (int place = 0; place < shown; ++place) {
    const Copy& copy = copies_[first + place];
    auto& cell = all.add<display::Container>();
    cell.moveTo(place % ACROSS * column, place / ACROSS * row);
    cell.add<display::Text>(column - GAP, CAPTION, copy.caption, display::TextStyle{.size = 24})
        .setAutoShrink(true);
    cell.add<display::Image>(display::Texture(display::Sheet::fromBitmap(copy.picture)))
        .setY(CAPTION);
  }
  return canvas.draw([&](display::Painter& painter) { all.drawInPlace(painter); });
}
