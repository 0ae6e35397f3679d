/*
 * Turns frames and pictures from the resource manager into bitmaps with offsets, and keeps the
 * finished sets in made_ by a text key. getBDData finds a sequence and hands it to addSWFBDData,
 * which renders it; cutBD splits one picture into cells. The sets are shared and constant, so
 * clearing the cache leaves those alone that callers still hold. The static functions scale and
 * crop without the cache. Pixels are four bytes each, row after row, with alpha as the fourth.
 */
#include "resources/picture_data.h"

#include <algorithm>
#include <cmath>

#include "resources/library_file.h"
#include "resources/res_manager.h"

namespace resources {
namespace {

using platform::Bitmap;

Bitmap transparent(int width, int height) {
  // The vector starts out as zeros, so alpha is 0 everywhere. The cast comes first to keep the
  // product from being computed as an int.
  return {width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4)};
}

// What lies outside the picture is transparent.
Bitmap cut(const Bitmap& from, int x, int y, int width, int height) {
  Bitmap to = transparent(width, height);
  // Clips to the source. With x = -2, a width of 5 and a source 10 wide, columns 0 to 2 are
  // copied, and they land in columns 2 to 4 of the result.
  const int left = std::max(x, 0), right = std::min(x + width, from.width);
  const int top = std::max(y, 0), bottom = std::min(y + height, from.height);
  // Without the check of left and right, a cut wholly beside the picture would turn a negative
  // width into a huge count.
  for (int row = top; row < bottom && left < right; ++row)
    std::copy_n(&from.rgba[(std::size_t(row) * from.width + left) * 4],
                std::size_t(right - left) * 4,
                &to.rgba[(std::size_t(row - y) * width + left - x) * 4]);
  return to;
}

// Where a new pixel's middle falls between two old ones, and how near it is to the second.
struct Between {
  int first, second;
  double share;
};
// Stretching 2 pixels to 4, place 1 gives 1.5 * 2 / 4 - 0.5 = 0.25: a quarter of the way from
// pixel 0 to pixel 1. Places 0 and 3 fall beyond the outer middles and are clamped to the edge
// pixels. `from` must be at least 1, or the bounds of the clamp would be reversed.
Between between(int place, int length, int from) {
  const double middle =
      std::clamp((place + 0.5) * from / length - 0.5, 0.0, static_cast<double>(from - 1));
  const int first = static_cast<int>(middle);
  return {first, std::min(first + 1, from - 1), middle - first};
}

}  // namespace

// Null stands both for an index out of range and for a frame that shows nothing. The pointer is
// good only as long as the set itself.
const BDUnit* BDData::getBDUnit(int index) const {
  if (index < 0 || index >= static_cast<int>(units.size()) || !units[index]) return nullptr;
  return &*units[index];
}

// The main sequence has no class name, so the two are the same.
BDUtil::Frames BDUtil::getRESSWFBDData(const AssetData& asset) {
  return getBDData({"", asset.libId});
}

BDUtil::Frames BDUtil::getSWFBDData(const std::string& key) const {
  const auto made = made_.find("_" + key);
  return made == made_.end() ? nullptr : made->second;
}

BDUtil::Frames BDUtil::getBDData(const AssetData& asset) {
  const FrameSequence* sequence = RESManager::getInstance().getMC(asset);
  // A failed search leaves no entry behind, so a later call searches again.
  return sequence ? addSWFBDData(asset.key(), *sequence) : nullptr;
}

BDUtil::Frames BDUtil::addSWFBDData(const std::string& key, const FrameSequence& sequence) {
  // A new key gets an empty entry that is filled at the end; for a known key, the sequence isn't
  // looked at.
  Frames& made = made_[key];
  if (made) return made;
  BDData frames;
  for (const Drawing& frame : sequence) {
    const display::Rect bounds = frame.bounds();
    // The unit is added before the size is checked, so that indexes still match frame numbers when
    // a frame is too small to render.
    auto& unit = frames.units.emplace_back();
    if (bounds.width >= 1 && bounds.height >= 1)
      unit = BDUnit{{bounds.x, bounds.y}, frame.render(bounds)};
  }
  return made = std::make_shared<const BDData>(std::move(frames));
}

BDUtil::Frames BDUtil::cutBD(const AssetData& asset, int width, int height, int x, int y,
                             bool downwards) {
  // The direction isn't part of the cache's key: a strip of cells is only ever cut one way.
  std::string key = asset.key();
  // The key is completed before x and y move along the strip. A 40 by 30 cell from the corner adds
  // "_40_30_0_0_cut".
  for (const int number : {width, height, x, y}) key += "_" + std::to_string(number);
  key += "_cut";
  if (const auto made = made_.find(key); made != made_.end()) return made->second;

  const Bitmap* picture = RESManager::getInstance().getBD(asset);
  // The sizes are checked before the division below, and a failure isn't cached.
  if (!picture || width < 1 || height < 1) return nullptr;
  // A last cell that lacks one column counts as well.
  const int count =
      downwards ? (picture->height + 1 - y) / height : (picture->width + 1 - x) / width;
  BDData cells;
  // A strip 99 wide with cells of 20 gives (99 + 1) / 20 = 5 cells; cut leaves the last one's
  // missing column transparent.
  for (int i = 0; i < count; ++i) {
    cells.units.push_back(BDUnit{{}, cut(*picture, x, y, width, height)});
    (downwards ? y : x) += downwards ? height : width;
  }
  return made_[key] = std::make_shared<const BDData>(std::move(cells));
}

Bitmap BDUtil::getResizeBD(const Bitmap& source, int width, int height) {
  if (source.empty() || width < 1 || height < 1) return {};
  Bitmap to{width, height, {}};
  to.rgba.reserve(std::size_t(width) * height * 4);
  for (int row = 0; row < height; ++row) {
    const Between y = between(row, height, source.height);
    for (int column = 0; column < width; ++column) {
      const Between x = between(column, width, source.width);
      for (int i = 0; i < 4; ++i) {
        // Blends two neighbours within one source row. The results for the two rows are then
        // blended by y.share, for each of the four bytes separately.
        const auto mix = [&](int line) {
          const std::uint8_t* pixels = &source.rgba[std::size_t(line) * source.width * 4 + i];
          return std::lerp(double(pixels[x.first * 4]), double(pixels[x.second * 4]), x.share);
        };
        to.rgba.push_back(
            std::uint8_t(std::lround(std::lerp(mix(y.first), mix(y.second), y.share))));
      }
    }
  }
  return to;
}

display::Rect BDUtil::getCutRect(const Bitmap& picture) {
  // The bounds start out reversed, so the first visible pixel sets all four. Right and bottom lie
  // one past the last visible pixel: visible columns 3 to 5 give left 3, right 6 and a width of 3.
  int left = picture.width, top = picture.height, right = 0, bottom = 0;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      if (picture.rgba[(std::size_t(y) * picture.width + x) * 4 + 3] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = std::max(bottom, y + 1);
    }
  if (right == 0) return {};
  return {double(left), double(top), double(right - left), double(bottom - top)};
}

std::optional<BDUnit> BDUtil::getResizeCutBD(const Bitmap& picture, double factor) {
  // Rounding up keeps a tiny result at one pixel or more: 3 * 0.1 gives 1.
  const int width = int(std::ceil(picture.width * factor));
  const int height = int(std::ceil(picture.height * factor));
  const Bitmap scaled = getResizeBD(picture, width, height);
  const display::Rect seen = getCutRect(scaled);
  if (seen.width < 1) return {};
  // Width and height are those of the scaled picture before cropping. At 10 by 8, with the first
  // visible pixel at column 2 and row 1, the offset is -3, -7.
  return BDUnit{{std::trunc(seen.x - width * 0.5), std::trunc(seen.y - height)},
                cut(scaled, int(seen.x), int(seen.y), int(seen.width), int(seen.height))};
}

}  // namespace resources
