#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "display/geometry.h"
#include "display/opacity.h"
#include "platform/bitmap.h"

namespace display {

// Pixels that the renderer brings to the graphics memory when they are first drawn, and brings
// again after they had to make room. They are freed with the last texture that refers to them.
class Sheet {
 public:
  static constexpr int LARGEST = 2048;  // pixels a side

  virtual ~Sheet() { --held_; }
  static std::size_t held() { return held_; }  // counts all sheets, letters included
  int width() const { return width_; }
  int height() const { return height_; }
  platform::Bitmap pixels() const;
  const Opacity& opacity() const { return opacity_; }  // known once the sheet has been drawn

  // A bitmap with a longer side is scaled down; textures of it keep its size in points.
  static std::shared_ptr<const Sheet> fromBitmap(platform::Bitmap bitmap, int longest = LARGEST);
  // A PNG or JPEG file or a texture file of one page, unpacked whenever it is brought to the
  // graphics memory; none where it is damaged.
  static std::shared_ptr<const Sheet> fromPicture(std::shared_ptr<const std::string> file);
  // White of this opacity, a byte a pixel: what letters are made of.
  static std::shared_ptr<const Sheet> fromCoverage(int width, int height,
                                                   std::vector<std::uint8_t> coverage);

 protected:
  Sheet(int width, int height, std::optional<Point> points = {})
      : width_(width), height_(height), points_(points.value_or(Point(width, height))) {
    ++held_;
  }
  // Writes the next rows, in a bitmap's form. Row 0 comes first, and none is left out: so a large
  // sheet needs little room on its way.
  virtual void unpack(int firstRow, int rows, std::uint8_t* rgba) const = 0;

 private:
  friend class Layers;
  friend struct Texture;
  inline static std::size_t held_ = 0;
  int width_;
  int height_;
  Point points_;  // its size in points, which differs where it was scaled down
  mutable Opacity opacity_;
  mutable std::uint64_t neededIn_ = 0;  // the last frame that drew it
  // Where the renderer has put it: valid for as long as that layer has this filling. 0: never yet.
  mutable std::uint64_t filling_ = 0;
  mutable int layer_ = 0;
  mutable int x_ = 0;
  mutable int y_ = 0;
};

// A picture: a piece of a sheet. The packer cuts off transparent borders; `content` says where the
// rest stands in the whole picture of `width` by `height` points. Cheap to copy.
struct Texture {
  std::shared_ptr<const Sheet> sheet;
  Rect area;  // in pixels of the sheet
  Rect content;
  double width = 0;
  double height = 0;

  Texture() = default;
  explicit Texture(std::shared_ptr<const Sheet> whole);
  explicit operator bool() const { return sheet != nullptr; }
};

// What stands where a picture is missing, so that the fault is seen and the client goes on.
const Texture& placeholder();

// Named pictures on common sheets.
class Atlas {
 public:
  // Reads the two files that the art builder writes; none, with the reason in `fault`, when either
  // is damaged. With `reread`, which fills a piece of memory from the texture file again and tells
  // how much there was, the atlas keeps none of that file: each picture is fetched when it is
  // drawn.
  using Reread = std::function<std::size_t(std::size_t at, std::span<char> to)>;
  static std::shared_ptr<const Atlas> read(std::string texture, std::string_view description,
                                           std::string& fault, Reread reread = {});

  Texture find(std::string_view name) const;  // an empty texture when there is none
  std::vector<Texture> startingWith(std::string_view prefix) const;  // ordered by name
  const std::map<std::string, Texture, std::less<>>& all() const { return pictures_; }

 private:
  std::map<std::string, Texture, std::less<>> pictures_;
};

}  // namespace display
