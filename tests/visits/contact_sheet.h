#pragma once

#include <string>
#include <vector>

#include "platform/bitmap.h"

// Small copies of pictures of one size, ten to a sheet, each under its caption.
class ContactSheets {
 public:
  void add(std::string caption, const platform::Bitmap& picture);
  std::size_t count() const;
  platform::Bitmap draw(std::size_t sheet) const;  // while no client runs: it needs the display

 private:
  struct Copy {
    std::string caption;
    platform::Bitmap picture;
  };
  std::vector<Copy> copies_;
};
