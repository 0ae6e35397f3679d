/*
 * Keeps the upper outline of what has been placed as steps; `put` tries the left end of each step,
 * takes the lowest place that fits and raises the outline there.
 */
#include "display/skyline.h"

#include <algorithm>

namespace display {

void Skyline::clear() {
  steps_.assign(1, {0, 0, side_});
}

bool Skyline::put(int width, int height, int& x, int& y) {
  std::size_t best = steps_.size();
  y = side_;
  for (std::size_t i = 0; i < steps_.size() && steps_[i].x + width <= side_; ++i) {
    int top = 0;
    for (std::size_t j = i; j < steps_.size() && steps_[j].x < steps_[i].x + width; ++j)
      top = std::max(top, steps_[j].y);
    // An equal height doesn't replace the best, so the leftmost of the lowest places wins.
    if (top >= y || top + height > side_) continue;
    best = i;
    y = top;
  }
  if (best == steps_.size()) return false;

  x = steps_[best].x;
  std::size_t end = best;  // goes past the steps that the rectangle covers whole
  while (end < steps_.size() && steps_[end].x + steps_[end].width <= x + width) ++end;
  // A step covered in part keeps its right end: x 0, width 10 under a rectangle reaching to 4
  // becomes x 4, width 6.
  if (end < steps_.size() && steps_[end].x < x + width) {
    steps_[end].width -= x + width - steps_[end].x;
    steps_[end].x = x + width;
  }
  const Step step{x, y + height, width};
  if (end == best) {
    steps_.insert(steps_.begin() + best, step);
  } else {
    steps_[best] = step;
    steps_.erase(steps_.begin() + best + 1, steps_.begin() + end);
  }
  return true;
}

}  // namespace display
