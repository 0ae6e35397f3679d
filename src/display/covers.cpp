/*
 * Cuts the collected covers out of an area one after another, so that what is left ends up as a
 * list of smaller rectangles.
 */
#include "display/covers.h"

namespace display {

std::span<const Rect> Covers::uncovered(const Rect& area) {
  left_.clear();
  if (!area.empty()) left_.push_back(area);
  for (const Rect& cover : covers_) {
    if (area.intersected(cover).empty()) continue;
    next_.clear();
    for (const Rect& piece : left_) {
      const Rect hole = piece.intersected(cover);
      if (hole.empty()) {
        next_.push_back(piece);
        continue;
      }
      // The strips above and below take the piece's full width, those beside only the hole's
      // height, so no two of them overlap.
      const Rect around[] = {
          {piece.x, piece.y, piece.width, cover.y - piece.y},
          {piece.x, cover.bottom(), piece.width, piece.bottom() - cover.bottom()},
          {piece.x, hole.y, cover.x - piece.x, hole.height},
          {cover.right(), hole.y, piece.right() - cover.right(), hole.height}};
      for (const Rect& rest : around)
        if (!rest.empty()) next_.push_back(rest);
    }
    left_.assign(next_.begin(), next_.end());
  }
  return left_;
}

}  // namespace display
