#include "platform/bitmap.h"

#include <algorithm>
#include <memory>
#include <png.h>
#include <turbojpeg.h>

namespace platform {
namespace {

constexpr std::uint64_t MOST_PIXELS = 64'000'000;

enum class Wanted { Size, Pixels };

// An empty bitmap of that size. A small file can claim any size, so one beyond MOST_PIXELS is
// refused before memory is taken.
std::optional<Bitmap> blank(std::uint64_t width, std::uint64_t height, Wanted wanted) {
  if (width == 0 || height == 0 || width * height > MOST_PIXELS) return {};
  Bitmap bitmap{static_cast<int>(width), static_cast<int>(height), {}};
  if (wanted == Wanted::Pixels) bitmap.rgba.resize(width * height * 4);
  return bitmap;
}

void multiplyByOpacity(std::vector<std::uint8_t>& rgba) {
  for (std::size_t i = 0; i < rgba.size(); i += 4) {
    const unsigned opacity = rgba[i + 3];
    for (std::size_t c = i; c < i + 3; ++c)
      rgba[c] = static_cast<std::uint8_t>((rgba[c] * opacity + 127) / 255);
  }
}

void divideByOpacity(std::vector<std::uint8_t>& rgba) {
  for (std::size_t i = 0; i < rgba.size(); i += 4) {
    const unsigned opacity = rgba[i + 3];
    if (opacity == 0 || opacity == 255) continue;
    for (std::size_t c = i; c < i + 3; ++c)
      rgba[c] = static_cast<std::uint8_t>(std::min(255u, (rgba[c] * 255 + opacity / 2) / opacity));
  }
}

std::optional<Bitmap> readPng(std::string_view bytes, Wanted wanted) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  std::optional<Bitmap> bitmap;
  if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
    image.format = PNG_FORMAT_RGBA;
    bitmap = blank(image.width, image.height, wanted);
    if (bitmap && wanted == Wanted::Pixels &&
        !png_image_finish_read(&image, nullptr, bitmap->rgba.data(), 0, nullptr))
      bitmap.reset();
  }
  png_image_free(&image);
  if (bitmap) multiplyByOpacity(bitmap->rgba);
  return bitmap;
}

std::optional<Bitmap> readJpeg(std::string_view bytes, Wanted wanted) {
  const std::unique_ptr<void, int (*)(tjhandle)> decoder(tjInitDecompress(), tjDestroy);
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  int width = 0, height = 0, subsampling = 0, colours = 0;
  if (!decoder || tjDecompressHeader3(decoder.get(), data, bytes.size(), &width, &height,
                                      &subsampling, &colours) != 0)
    return {};
  auto bitmap = blank(width, height, wanted);
  // By default the decoder only warns of missing data and fills the rest with grey, so warnings are
  // made errors. The limit on scans keeps a crafted file from blocking it for minutes.
  if (bitmap && wanted == Wanted::Pixels &&
      tjDecompress2(decoder.get(), data, bytes.size(), bitmap->rgba.data(), width, 0, height,
                    TJPF_RGBA, TJFLAG_STOPONWARNING | TJFLAG_LIMITSCANS) != 0)
    bitmap.reset();
  return bitmap;
}

std::optional<Bitmap> read(std::string_view bytes, Wanted wanted) {
  const auto whole = [&](std::string_view end) { return bytes.rfind(end) != std::string::npos; };
  if (bytes.starts_with("\x89PNG") && whole("IEND")) return readPng(bytes, wanted);
  if (bytes.starts_with("\xFF\xD8") && whole("\xFF\xD9")) return readJpeg(bytes, wanted);
  return {};
}

}  // namespace

std::optional<Bitmap> decodePicture(std::string_view bytes) {
  return read(bytes, Wanted::Pixels);
}

std::optional<Bitmap> measurePicture(std::string_view bytes) {
  return read(bytes, Wanted::Size);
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
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, rgba.data(), 0, nullptr)) size = 0;
  bytes.resize(size);
  return bytes;
}

}  // namespace platform
