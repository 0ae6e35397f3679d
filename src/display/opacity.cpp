#include "display/opacity.h"

#include <algorithm>
#include <cstring>

namespace display {
namespace {

constexpr int INK_TILE = 32;  // pixels a side
// A smaller picture would cost more in quads than it saves in pixels.
constexpr int LEAST_TILED_PIXELS = 400 * 400;

int tilesAlong(int length) {
  return (length + INK_TILE - 1) / INK_TILE;
}

// Whole backdrops are looked through, so it takes several pixels in one step.
constexpr int STEP = 8;
bool opaque(const std::uint8_t* rgba) {
  static constexpr std::uint8_t OPACITY[8] = {0, 0, 0, 255, 0, 0, 0, 255};  // opacity of two pixels
  std::uint64_t mask, pairs[STEP / 2];
  std::memcpy(&mask, OPACITY, sizeof mask);
  std::memcpy(pairs, rgba, sizeof pairs);
  return (pairs[0] & pairs[1] & pairs[2] & pairs[3] & mask) == mask;
}

}  // namespace

OpacityScan::OpacityScan(int width, int height)
    : width_(width),
      height_(height),
      columns_(width * height >= LEAST_TILED_PIXELS ? tilesAlong(width) : 0),
      tiles_(std::size_t(columns_) * tilesAlong(height)) {
  opaque_.reserve(height);
}

void OpacityScan::add(const std::uint8_t* rgba) {
  const int y = int(opaque_.size());
  Run run{width_ / 2, width_ / 2};
  while (run.to + STEP <= width_ && opaque(rgba + run.to * 4)) run.to += STEP;
  while (run.to < width_ && rgba[run.to * 4 + 3] == 255) ++run.to;
  while (run.from >= STEP && opaque(rgba + (run.from - STEP) * 4)) run.from -= STEP;
  while (run.from > 0 && rgba[run.from * 4 - 1] == 255) --run.from;
  opaque_.push_back(run);

  // The filter carries a pixel one step further, so a tile counts the pixels beside it too.
  static constexpr std::uint8_t CLEAR[(INK_TILE + 2) * 4] = {};
  const int above = std::max(0, y - 1) / INK_TILE, below = std::min(height_ - 1, y + 1) / INK_TILE;
  for (int column = 0; column < columns_; ++column) {
    if (tiles_[above * columns_ + column] && tiles_[below * columns_ + column]) continue;
    const int from = std::max(0, column * INK_TILE - 1);
    const int to = std::min(width_, (column + 1) * INK_TILE + 1);
    if (std::memcmp(rgba + from * 4, CLEAR, std::size_t(to - from) * 4) == 0) continue;
    for (const int row : {above, below}) tiles_[row * columns_ + column] = true;
  }
}

Opacity OpacityScan::result() const {
  return {solid(), inked()};
}

// Grows a rectangle from the middle row, each time by the neighbouring row that narrows it least,
// and keeps the largest one on the way. Backdrops and frames are opaque around their middle.
Rect OpacityScan::solid() const {
  int top = height_ / 2, bottom = top;
  Run common{0, width_};
  Rect best;
  while (top > 0 || bottom < height_) {
    const auto with = [&](int row) {
      if (row < 0 || row >= height_) return Run{0, 0};
      return Run{std::max(common.from, opaque_[row].from), std::min(common.to, opaque_[row].to)};
    };
    const Run above = with(top - 1), below = with(bottom);
    if (above.to - above.from > below.to - below.from) {
      common = above;
      --top;
    } else {
      common = below;
      ++bottom;
    }
    if (common.to <= common.from) break;
    const Rect area(common.from, top, common.to - common.from, bottom - top);
    if (area.width * area.height > best.width * best.height) best = area;
  }
  // The filter mixes in what lies beside the rectangle, except at the sheet's edges.
  const double left = best.x > 0 ? best.x + 1 : 0, upper = best.y > 0 ? best.y + 1 : 0;
  const double right = best.right() < width_ ? best.right() - 1 : width_;
  const double lower = best.bottom() < height_ ? best.bottom() - 1 : height_;
  return {left, upper, std::max(0.0, right - left), std::max(0.0, lower - upper)};
}

std::vector<Rect> OpacityScan::inked() const {
  std::vector<Rect> runs;
  const auto clear = std::count(tiles_.begin(), tiles_.end(), false);
  if (std::size_t(clear) * 8 <= tiles_.size()) return runs;  // too little to gain
  for (std::size_t i = 0; i < tiles_.size(); ++i) {
    if (!tiles_[i]) continue;
    const int column = int(i) % columns_, row = int(i) / columns_;
    if (column > 0 && tiles_[i - 1])
      runs.back().width += INK_TILE;
    else
      runs.push_back(Rect(column * INK_TILE, row * INK_TILE, INK_TILE, INK_TILE));
  }
  return runs;
}

}  // namespace display
