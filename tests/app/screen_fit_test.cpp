/*
 * Checks how the design, 1080 wide and at most 1920 high, is scaled and centred on screens of many
 * shapes.
 */
#include "app/screen_fit.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(ScreenFitTest, LaysTheDesignOnEveryScreen) {
  const struct {
    int width, height;
    double scale;
    display::Rect game;
    // Shrinks where the screen is too wide for the full design but still filled in width: 1920 /
    // (1200 / 1080) = 1728. At 750 x 1334 it stays 1920, the game is 1333 high, and half the spare
    // pixel lies above it.
    int designHeight;
  } screens[] = {
      {1080, 1920, 1, {0, 0, 1080, 1920}, 1920},
      {720, 1280, 2.0 / 3, {0, 0, 720, 1280}, 1920},
      {750, 1334, 750 / 1080.0, {0, 0.5, 750, 1333}, 1920},
      {1080, 2340, 1, {0, 210, 1080, 1920}, 1920},
      {1200, 1920, 1200 / 1080.0, {0, 0, 1200, 1920}, 1728},
      {1536, 2048, 2048 / 1920.0, {192, 0, 1152, 2048}, 1920},
      {1440, 1920, 1, {180, 0, 1080, 1920}, 1920},
      {2048, 1536, 0.8, {592, 0, 864, 1536}, 1920},
      {700, 960, 700 / 1080.0, {0, 0, 700, 960}, 1481},
  };
  for (const auto& screen : screens) {
    SCOPED_TRACE(testing::Message() << screen.width << " x " << screen.height);
    const ScreenFit fit = fitScreen(screen.width, screen.height);
    EXPECT_NEAR(fit.scale, screen.scale, 1e-9);
    EXPECT_EQ(fit.game, screen.game);
    EXPECT_EQ(fit.designHeight, screen.designHeight);
  }
}

}  // namespace
}  // namespace app
