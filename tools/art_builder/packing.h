#pragma once

#include <string>
#include <vector>

#include "display/texture_file.h"
#include "platform/bitmap.h"

namespace art {

struct Drawn {
  std::string name;
  std::string source;  // for messages
  platform::Bitmap bitmap;
  bool frame = false;  // keeps its transparent borders
};

struct Packed {
  std::vector<platform::Bitmap> pages;
  std::vector<display::PagePicture> pictures;  // in the order they were given
};

// Cuts off transparent borders and lays the pictures on pages of at most 2048 pixels a side.
Packed pack(const std::vector<Drawn>& drawn);

}  // namespace art
