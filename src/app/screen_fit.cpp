/*
 * Scales the game's area to the window and centres it.
 */
#include "app/screen_fit.h"

namespace app {

ScreenFit fitScreen(int width, int height) {
  // 1080x1920 gives 0.5625, below 0.729, so the width sets the scale.
  const bool wide = static_cast<double>(width) / height > 700.0 / 960;
  ScreenFit fit;
  fit.scale = wide ? static_cast<double>(height) / DESIGN_HEIGHT
                   : static_cast<double>(width) / DESIGN_WIDTH;
  const int gameWidth = static_cast<int>(DESIGN_WIDTH * fit.scale);
  int gameHeight = static_cast<int>(DESIGN_HEIGHT * fit.scale);
  // Scaled by width, the area may be taller than the window; `designHeight` then becomes what
  // still fits.
  if (gameHeight > height) {
    gameHeight = height;
    fit.designHeight = static_cast<int>(height / fit.scale);
  }
  fit.game = {(width - gameWidth) / 2.0, (height - gameHeight) / 2.0,
              static_cast<double>(gameWidth), static_cast<double>(gameHeight)};
  return fit;
}

}  // namespace app
