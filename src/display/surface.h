#pragma once

#include <cstddef>

#include "display/texture.h"

namespace display {

// A texture of its own in the graphics memory, where the sheets share theirs: it ends, or begins
// anew, at its own edge. Needs the renderer's context to be made, used and freed.
class Surface {
 public:
  enum class Reading { Smooth, Repeating, Nearest };

  Surface(int width, int height, Reading reading);   // to be drawn onto
  Surface(const Texture& picture, Reading reading);  // a copy of the whole picture
  ~Surface();
  Surface(const Surface&) = delete;
  Surface& operator=(const Surface&) = delete;
  static std::size_t held() { return held_; }

  int width() const { return width_; }
  int height() const { return height_; }
  void select();  // what is drawn from now on goes there; it is transparent at first
  void clear();   // only once it is selected
  void bind(int unit, int sampler) const;  // for the program in use

 private:
  Surface(const platform::Bitmap& bitmap, Reading reading);

  inline static std::size_t held_ = 0;
  const int width_, height_;
  unsigned texture_ = 0, framebuffer_ = 0;
};

}  // namespace display
