/*
 * Holds pixels as a bitmap, an encoded picture or letter coverage, and builds textures and lookups
 * by name upon them. The factories check the size and choose the kind of sheet; later unpack()
 * writes its RGBA rows, in pieces or, for pixels(), all at once. Bitmaps and coverage can be read
 * from any row, but a picture keeps its decoder between calls and so needs the rows in order.
 * Textures share ownership of their sheet.
 */
#include "display/texture.h"

#include <algorithm>

#include "display/texture_file.h"
#include "platform/log.h"
#include "platform/picture_rows.h"

namespace display {
namespace {

class BitmapSheet final : public Sheet {
 public:
  // The base is set up before bitmap_, so the sizes are read before the bitmap is moved from.
  BitmapSheet(platform::Bitmap bitmap, Point points)
      : Sheet(bitmap.width, bitmap.height, points), bitmap_(std::move(bitmap)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    const std::size_t row = std::size_t(width()) * 4;
    std::copy_n(&bitmap_.rgba[row * firstRow], row * rows, rgba);
  }
  const platform::Bitmap bitmap_;
};

class PictureSheet final : public Sheet {
 public:
  PictureSheet(int width, int height, std::shared_ptr<const std::string> file)
      : Sheet(width, height), file_(std::move(file)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    // Row 0 starts a new decoder, even if an earlier pass stopped halfway; later calls carry on
    // where the last one ended.
    if (firstRow == 0) rows_ = platform::PictureRows::begin(*file_);
    if (rows_ && !rows_->read(rows, rgba)) {
      platform::log("A damaged picture stays transparent from its row ", firstRow);
      rows_.reset();
    }
    // Also reached when the file couldn't be begun. Once the decoder is gone, the failed piece and
    // the rows after it become zeros, while earlier pieces stay.
    if (!rows_) std::fill_n(rgba, std::size_t(width()) * rows * 4, std::uint8_t(0));
    if (firstRow + rows == height()) rows_.reset();
  }
  const std::shared_ptr<const std::string> file_;
  mutable std::unique_ptr<platform::PictureRows> rows_;  // from the first row to the last
};

class CoverageSheet final : public Sheet {
 public:
  CoverageSheet(int width, int height, std::vector<std::uint8_t> coverage)
      : Sheet(width, height), coverage_(std::move(coverage)) {}

 private:
  void unpack(int firstRow, int rows, std::uint8_t* rgba) const override {
    const std::uint8_t* from = &coverage_[std::size_t(width()) * firstRow];
    // One byte fills all four channels: 128 becomes 128, 128, 128, 128, which is white already
    // multiplied by its opacity.
    for (int i = 0; i < width() * rows; ++i) rgba = std::fill_n(rgba, 4, from[i]);
  }
  const std::vector<std::uint8_t> coverage_;
};

// Each new pixel is the mean of those that it takes the place of.
platform::Bitmap scaledDown(const platform::Bitmap& from, int width, int height) {
  platform::Bitmap to{width, height, {}};
  to.rgba.reserve(std::size_t(width) * height * 4);
  for (int y = 0; y < height; ++y) {
    // Five rows brought down to two: the first takes rows 0 and 1, the second rows 2 to 4. The
    // ranges meet without gaps, and max keeps at least one row in each, so the count below is
    // never 0. The products are 64 bits wide so that they don't overflow.
    const int top = int(std::int64_t(y) * from.height / height);
    const int bottom = std::max(top + 1, int(std::int64_t(y + 1) * from.height / height));
    for (int x = 0; x < width; ++x) {
      const int left = int(std::int64_t(x) * from.width / width);
      const int right = std::max(left + 1, int(std::int64_t(x + 1) * from.width / width));
      std::uint64_t sums[4] = {};
      for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column)
          for (int i = 0; i < 4; ++i)
            sums[i] += from.rgba[(std::size_t(row) * from.width + column) * 4 + i];
      const std::uint64_t count = std::uint64_t(bottom - top) * (right - left);
      for (const std::uint64_t sum : sums) to.rgba.push_back(std::uint8_t(sum / count));
    }
  }
  return to;
}

}  // namespace

platform::Bitmap Sheet::pixels() const {
  platform::Bitmap bitmap{width_, height_, {}};
  bitmap.rgba.resize(std::size_t(width_) * height_ * 4);
  unpack(0, height_, bitmap.rgba.data());
  return bitmap;
}

std::shared_ptr<const Sheet> Sheet::fromBitmap(platform::Bitmap bitmap, int longest) {
  if (bitmap.empty()) return nullptr;
  // Missing pixels are filled with zeros and extra ones cut off, so that reading by rows stays
  // within the vector.
  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  // Taken before scaling: with the usual limit, 4096 by 1024 becomes 2048 by 512 pixels but keeps
  // its points.
  const Point points(bitmap.width, bitmap.height);
  if (const int side = std::max(bitmap.width, bitmap.height); side > longest) {
    const auto fit = [&](int length) {
      return std::max(1, int(std::int64_t(length) * longest / side));
    };
    bitmap = scaledDown(bitmap, fit(bitmap.width), fit(bitmap.height));
  }
  return std::make_shared<BitmapSheet>(std::move(bitmap), points);
}

std::shared_ptr<const Sheet> Sheet::fromPicture(std::shared_ptr<const std::string> file) {
  if (isTextureFile(*file)) {
    std::string fault;
    const auto pages = readPages(std::move(file), fault);
    return pages.size() == 1 ? pages[0] : nullptr;
  }
  const auto size = platform::measurePicture(*file);
  if (!size) return nullptr;
  // Only the measured size is checked here, so damage further in shows when the rows are unpacked.
  // A larger picture is decoded once and kept as a scaled bitmap.
  if (std::max(size->width, size->height) <= LARGEST)
    return std::make_shared<PictureSheet>(size->width, size->height, std::move(file));
  auto bitmap = platform::decodePicture(*file);
  return bitmap ? fromBitmap(*std::move(bitmap)) : nullptr;
}

std::shared_ptr<const Sheet> Sheet::fromCoverage(int width, int height,
                                                 std::vector<std::uint8_t> coverage) {
  // Unlike a bitmap, coverage that is too large is refused, not scaled.
  if (width <= 0 || height <= 0 || std::max(width, height) > LARGEST) return nullptr;
  coverage.resize(std::size_t(width) * height);
  return std::make_shared<CoverageSheet>(width, height, std::move(coverage));
}

Texture::Texture(std::shared_ptr<const Sheet> whole) : sheet(std::move(whole)) {
  if (!sheet) return;
  // The area counts pixels and the rest points, so a sheet that was scaled down still has its
  // first size.
  area = {0, 0, double(sheet->width()), double(sheet->height())};
  width = sheet->points_.x;
  height = sheet->points_.y;
  content = {0, 0, width, height};
}

// Slanted stripes with a border: plainly no picture of the game's, and quiet enough to play on.
const Texture& placeholder() {
  static const Texture texture = [] {
    constexpr int SIDE = 64;
    platform::Bitmap bitmap{SIDE, SIDE, {}};
    for (int y = 0; y < SIDE; ++y)
      for (int x = 0; x < SIDE; ++x) {
        const bool border = std::min({x, y, SIDE - 1 - x, SIDE - 1 - y}) < 2;
        const std::uint8_t grey = border ? 0x8C : (x + y) / 8 % 2 ? 0x58 : 0x4A;
        bitmap.rgba.insert(bitmap.rgba.end(), {grey, grey, grey, 0xFF});
      }
    return Texture(Sheet::fromBitmap(std::move(bitmap)));
  }();
  return texture;
}

Texture Atlas::find(std::string_view name) const {
  const auto at = pictures_.find(name);
  return at == pictures_.end() ? Texture() : at->second;
}

std::vector<Texture> Atlas::startingWith(std::string_view prefix) const {
  std::vector<Texture> found;
  // Names with a common prefix lie side by side in the map: "ab" finds "ab" and "abc" and stops at
  // "ac". An empty prefix finds every picture.
  for (auto at = pictures_.lower_bound(prefix);
       at != pictures_.end() && at->first.starts_with(prefix); ++at)
    found.push_back(at->second);
  return found;
}

}  // namespace display
