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

// Cuts off transparent borders, and gives each picture a page of its own. The renderer lays side by
// side those that are drawn: so one head doesn't bring a hundred others to the graphics memory.
Packed pack(const std::vector<Drawn>& drawn);

}  // namespace art
