#pragma once

#include <span>
#include <vector>

#include "display/geometry.h"

namespace display {

// The parts of the window that opaque pictures hide, collected while a frame is gone through from
// its top to its bottom.
class Covers {
 public:
  void clear() { covers_.clear(); }
  void add(const Rect& cover) { covers_.push_back(cover); }
  // What is left of the area, in pieces that don't overlap. Valid until the next call.
  std::span<const Rect> uncovered(const Rect& area);

 private:
  std::vector<Rect> covers_;
  std::vector<Rect> left_, next_;  // members, so that a frame allocates nothing
};

}  // namespace display
