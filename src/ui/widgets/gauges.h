#pragma once

#include <algorithm>

#include "display/image.h"

namespace ui {

// A picture of which only a part shows: the rest is cut off, not squeezed in.
template <bool ACROSS>
class CutImage : public display::Image {
 public:
  using Image::Image;

  double ratio() const { return ratio_; }
  void ratio(double part) {
    part = part > 0 ? std::min(part, 1.0) : 0;  // also turns the NaN of 0 / 0 into 0
    if (std::exchange(ratio_, part) != part) ACROSS ? setShown(part, 1) : setShown(1, part);
  }

 private:
  double ratio_ = 1;
};

using Gauge = CutImage<true>;    // shows the left part
using HGauge = CutImage<false>;  // shows the upper part

}  // namespace ui
