#pragma once

#include <fstream>

#include "display/renderer.h"
#include "platform/window.h"

// Draws without a display and gives the picture: canvas.draw([&](auto& painter) { ... }).
class Canvas {
 public:
  Canvas(int width, int height) : window_({"", width, height, true}) {}

  template <class Draw>
  const platform::Bitmap& draw(const Draw& draw) {
    draw(renderer_.begin(window_.width(), window_.height()));
    renderer_.end();
    return picture_ = renderer_.capture();
  }

  // 0xRRGGBB of the picture last drawn.
  display::Rgb at(int x, int y) const {
    const std::uint8_t* pixel = &picture_.rgba[(std::size_t(y) * picture_.width + x) * 4];
    return display::Rgb(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
  }
  const platform::Bitmap& picture() const { return picture_; }
  const display::Renderer::Counts& counts() const { return renderer_.counts(); }

  // For looking at the picture.
  void save(const std::string& file) const {
    std::ofstream(file, std::ios::binary) << platform::encodePng(picture_);
  }

 private:
  platform::Window window_;
  display::Renderer renderer_;
  platform::Bitmap picture_;
};
