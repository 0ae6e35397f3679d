#pragma once

#include <cstdint>
#include <vector>

#include "display/geometry.h"

namespace display {

// Where a sheet hides what lies below it, and where it shows anything at all, in its pixels. Both
// allow for the filter, which mixes each pixel with its neighbours.
struct Opacity {
  Rect solid;               // opaque throughout; may be empty
  std::vector<Rect> inked;  // transparent outside of these; none: the sheet must be drawn whole
};

// Finds that out from a sheet's rows, as they pass on their way to the graphics memory.
class OpacityScan {
 public:
  OpacityScan(int width, int height);
  void add(const std::uint8_t* rgba);  // takes the next row
  Opacity result() const;              // complete after the last row

 private:
  struct Run {
    int from, to;
  };
  Rect solid() const;
  std::vector<Rect> inked() const;

  const int width_, height_;
  const int columns_;        // tiles in a row; 0 for a sheet too small to be drawn in parts
  std::vector<Run> opaque_;  // for each row, the opaque pixels around its middle
  std::vector<bool> tiles_;  // row by row: whether anything shows there
};

}  // namespace display
