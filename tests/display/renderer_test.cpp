#include <gtest/gtest.h>

#include "support/canvas.h"

namespace display {
namespace {

platform::Bitmap noise(int width, int height, std::uint32_t seed = 1) {
  platform::Bitmap bitmap{width, height, {}};
  for (int i = 0; i < width * height; ++i) {
    seed = seed * 1664525 + 1013904223;
    bitmap.rgba.insert(bitmap.rgba.end(), {std::uint8_t(seed >> 24), std::uint8_t(seed >> 16),
                                           std::uint8_t(seed >> 8), 255});
  }
  return bitmap;
}

TEST(RendererTest, APictureOnWholePixelsIsCopiedExactly) {
  Canvas canvas(300, 200);
  const platform::Bitmap bitmap = noise(200, 150);
  const Texture filler(Sheet::fromBitmap(noise(31, 17)));
  const Texture texture(Sheet::fromBitmap(bitmap));
  const platform::Bitmap& drawn = canvas.draw([&](Painter& painter) {
    painter.picture(filler, {0, 0, 31, 17});
    painter.picture(texture, {40, 30, 200, 150});
  });
  int wrong = 0, most = 0;
  for (int y = 0; y < 150; ++y)
    for (int x = 0; x < 200; ++x)
      for (int i = 0; i < 4; ++i) {
        const int off = std::abs(drawn.rgba[((y + 30) * 300 + x + 40) * 4 + i] -
                                 bitmap.rgba[(y * 200 + x) * 4 + i]);
        wrong += off != 0;
        most = std::max(most, off);
      }
  EXPECT_EQ(wrong, 0) << "by up to " << most;
}

}  // namespace
}  // namespace display
