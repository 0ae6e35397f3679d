/*
 * Gives each drawn picture a page cut down to what is visible, and a record of where that part lay
 * and how large the whole was. `pack` starts the record at full size, `cutBorders` narrows it
 * unless the picture is a frame, and `cutOut` then copies that rectangle. A record and its page
 * have the same index. One fault ends the whole call.
 */
#include "art_builder/packing.h"

#include <algorithm>

#include "art_builder/expression.h"

namespace art {
namespace {

// One transparent pixel stays on each side, if there is one, so that the outline fades out.
void cutBorders(const Drawn& drawn, display::PagePicture& picture) {
  const platform::Bitmap& bitmap = drawn.bitmap;
  // The bounds start inside out, so that the first visible pixel sets them all.
  int left = bitmap.width, right = -1, top = bitmap.height, bottom = -1;
  for (int y = 0; y < bitmap.height; ++y) {
    for (int x = 0; x < bitmap.width; ++x) {
      if (!bitmap.rgba[(static_cast<std::size_t>(y) * bitmap.width + x) * 4 + 3]) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = y;
    }
  }
  if (right < 0) throw Fault(drawn.source + ": it is empty");
  // In a bitmap 10 wide with columns 3 to 6 visible, left becomes 2 and width min(8, 10) - 2 = 6.
  picture.left = std::max(left - 1, 0);
  picture.top = std::max(top - 1, 0);
  picture.width = std::min(right + 2, bitmap.width) - picture.left;
  picture.height = std::min(bottom + 2, bitmap.height) - picture.top;
}

platform::Bitmap cutOut(const platform::Bitmap& from, const display::PagePicture& picture) {
  platform::Bitmap page{picture.width, picture.height, {}};
  for (int y = picture.top; y < picture.top + picture.height; ++y) {
    const auto row = from.rgba.begin() + (std::ptrdiff_t(y) * from.width + picture.left) * 4;
    page.rgba.insert(page.rgba.end(), row, row + picture.width * 4);
  }
  return page;
}

}  // namespace

Packed pack(const std::vector<Drawn>& drawn) {
  Packed packed;
  for (const Drawn& one : drawn) {
    display::PagePicture picture;
    picture.name = one.name;
    picture.page = static_cast<int>(packed.pages.size());
    picture.width = picture.fullWidth = one.bitmap.width;
    picture.height = picture.fullHeight = one.bitmap.height;
    if (!one.frame) cutBorders(one, picture);
    // Checked after the cut, so the borders that fell away don't count.
    if (std::max(picture.width, picture.height) > display::Sheet::LARGEST)
      throw Fault(one.source + ": it is larger than a page");
    packed.pictures.push_back(picture);
    packed.pages.push_back(cutOut(one.bitmap, picture));
  }
  return packed;
}

}  // namespace art
