/*
 * Turns PNG or JPEG bytes into pixels by way of `PictureRows`, and pixels into PNG bytes by way of
 * libpng. Failure gives no bitmap, or an empty string when encoding.
 */
#include "platform/bitmap.h"

#include <algorithm>
#include <png.h>

#include "platform/picture_rows.h"

namespace platform {
namespace {

// PNG stores colours that aren't multiplied by the opacity. Half of it is added to round: 64 at
// opacity 128 gives (16320 + 64) / 128 = 128. A colour above its opacity would exceed 255, hence
// the limit.
void divideByOpacity(std::vector<std::uint8_t>& rgba) {
  for (std::size_t i = 0; i < rgba.size(); i += 4) {
    const unsigned opacity = rgba[i + 3];
    if (opacity == 0 || opacity == 255) continue;
    for (std::size_t c = i; c < i + 3; ++c)
      rgba[c] = static_cast<std::uint8_t>(std::min(255u, (rgba[c] * 255 + opacity / 2) / opacity));
  }
}

}  // namespace

std::optional<Bitmap> decodePicture(std::string_view bytes) {
  const auto rows = PictureRows::begin(bytes);
  if (!rows) return {};
  Bitmap bitmap{rows->width(), rows->height(), {}};
  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  if (!rows->read(bitmap.height, bitmap.rgba.data())) return {};
  return bitmap;
}

std::optional<Bitmap> measurePicture(std::string_view bytes) {
  const auto rows = PictureRows::begin(bytes);
  if (!rows) return {};
  return Bitmap{rows->width(), rows->height(), {}};
}

std::string encodePng(const Bitmap& bitmap) {
  if (bitmap.empty()) return {};
  auto rgba = bitmap.rgba;
  divideByOpacity(rgba);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(bitmap.width);
  image.height = static_cast<png_uint_32>(bitmap.height);
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;  // a third of the time, and drawn pictures get no larger
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  // The size is an upper bound at first; libpng replaces it with the true one, to which the string
  // is then cut.
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, rgba.data(), 0, nullptr)) size = 0;
  bytes.resize(size);
  return bytes;
}

}  // namespace platform
