#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Pixels in rows from the top, four bytes each: red, green, blue, opacity, the colours already
// multiplied by the opacity.
struct Bitmap {
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> rgba;

  bool empty() const { return width <= 0 || height <= 0; }
};

// PNG or JPEG, told apart by their first bytes; none for anything else, or for a picture of more
// than 64 million pixels.
std::optional<Bitmap> decodePicture(std::string_view bytes);
// Reads only the size, and leaves `rgba` empty. That is quick, but doesn't notice damaged pixels.
std::optional<Bitmap> measurePicture(std::string_view bytes);
std::string encodePng(const Bitmap& bitmap);

}  // namespace platform
