#pragma once

#include "display/geometry.h"

namespace app {

inline constexpr int DESIGN_WIDTH = 1080;
inline constexpr int DESIGN_HEIGHT = 1920;

// How the design of 1080 by 1920 points lies on a screen. A wide screen keeps bars at its sides, a
// tall one above and below; one a little too wide cuts the design's height instead.
struct ScreenFit {
  double scale = 1;    // device pixels for each point
  display::Rect game;  // the game's area, in device pixels
  int designHeight = DESIGN_HEIGHT;
};

ScreenFit fitScreen(int width, int height);

}  // namespace app
