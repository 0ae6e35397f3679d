#pragma once

#include "platform/bitmap.h"

// An opaque picture in which every pixel differs from its neighbours.
inline platform::Bitmap noise(int width, int height, std::uint32_t seed = 1) {
  platform::Bitmap bitmap{width, height, {}};
  for (int i = 0; i < width * height; ++i) {
    seed = seed * 1664525 + 1013904223;
    bitmap.rgba.insert(bitmap.rgba.end(), {std::uint8_t(seed >> 24), std::uint8_t(seed >> 16),
                                           std::uint8_t(seed >> 8), 255});
  }
  return bitmap;
}

// An area of a picture, as a picture of its own.
inline platform::Bitmap cut(const platform::Bitmap& from, int x, int y, int width, int height) {
  platform::Bitmap to{width, height, {}};
  for (int row = y; row < y + height; ++row) {
    const auto begin = from.rgba.begin() + (std::size_t(row) * from.width + x) * 4;
    to.rgba.insert(to.rgba.end(), begin, begin + std::size_t(width) * 4);
  }
  return to;
}
