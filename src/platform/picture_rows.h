#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

namespace platform {

// A picture file that is decoded row by row, as its pixels are wanted. Room for a large picture at
// once would take the system longer to provide than the decoder takes to fill it.
class PictureRows {
 public:
  // PNG or JPEG, told apart by their first bytes; none for anything else, or for a picture of more
  // than 64 million pixels. The bytes must outlive it.
  static std::unique_ptr<PictureRows> begin(std::string_view bytes);
  virtual ~PictureRows() = default;
  int width() const { return width_; }
  int height() const { return height_; }
  // The next rows, in a bitmap's form; false if one of them is damaged.
  virtual bool read(int rows, std::uint8_t* rgba) = 0;

 protected:
  int width_ = 0;
  int height_ = 0;
};

}  // namespace platform
