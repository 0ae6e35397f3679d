#include "art_builder/packing.h"

#include <algorithm>
#include <cstring>
#include <numeric>

#include "art_builder/expression.h"
#include "display/skyline.h"

namespace art {
namespace {

constexpr int PAGE = display::Sheet::LARGEST;
constexpr int EDGE = 2;  // repeated pixels around each picture

// One transparent pixel stays on each side, if there is one, so that the outline fades out.
void cutBorders(const Drawn& drawn, display::PagePicture& picture) {
  const platform::Bitmap& bitmap = drawn.bitmap;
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
  picture.left = std::max(left - 1, 0);
  picture.top = std::max(top - 1, 0);
  picture.width = std::min(right + 2, bitmap.width) - picture.left;
  picture.height = std::min(bottom + 2, bitmap.height) - picture.top;
}

void copyWithEdges(const platform::Bitmap& from, const display::PagePicture& picture,
                   platform::Bitmap& page) {
  for (int y = -EDGE; y < picture.height + EDGE; ++y) {
    int row = picture.top + std::clamp(y, 0, picture.height - 1);
    for (int x = -EDGE; x < picture.width + EDGE; ++x) {
      int column = picture.left + std::clamp(x, 0, picture.width - 1);
      std::memcpy(
          &page.rgba[(static_cast<std::size_t>(picture.y + y) * page.width + picture.x + x) * 4],
          &from.rgba[(static_cast<std::size_t>(row) * from.width + column) * 4], 4);
    }
  }
}

}  // namespace

Packed pack(const std::vector<Drawn>& drawn) {
  Packed packed;
  for (const Drawn& one : drawn) {
    display::PagePicture picture;
    picture.name = one.name;
    picture.width = picture.fullWidth = one.bitmap.width;
    picture.height = picture.fullHeight = one.bitmap.height;
    if (!one.frame) cutBorders(one, picture);
    if (std::max(picture.width, picture.height) + 2 * EDGE > PAGE)
      throw Fault(one.source + ": it is larger than a page");
    packed.pictures.push_back(picture);
  }

  std::vector<std::size_t> order(drawn.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, std::greater(),
                           [&](std::size_t at) { return packed.pictures[at].height; });
  std::vector<display::Skyline> rooms;
  for (std::size_t at : order) {
    display::PagePicture& picture = packed.pictures[at];
    for (picture.page = 0;; ++picture.page) {
      if (picture.page == static_cast<int>(rooms.size())) rooms.emplace_back(PAGE);
      if (rooms[picture.page].put(picture.width + 2 * EDGE, picture.height + 2 * EDGE, picture.x,
                                  picture.y)) {
        break;
      }
    }
    picture.x += EDGE;
    picture.y += EDGE;
  }

  packed.pages.resize(rooms.size());
  for (const display::PagePicture& picture : packed.pictures) {
    platform::Bitmap& page = packed.pages[picture.page];
    page.width = std::max(page.width, picture.x + picture.width + EDGE);
    page.height = std::max(page.height, picture.y + picture.height + EDGE);
  }
  for (platform::Bitmap& page : packed.pages)
    page.rgba.resize(static_cast<std::size_t>(page.width) * page.height * 4);
  for (std::size_t at = 0; at < drawn.size(); ++at) {
    const display::PagePicture& picture = packed.pictures[at];
    copyWithEdges(drawn[at].bitmap, picture, packed.pages[picture.page]);
  }
  return packed;
}

}  // namespace art
