#pragma once

#include <functional>

#include "display/container.h"
#include "display/image.h"

namespace display {

// Copies every frame of a scene into a picture: what the window shows from its upper left corner
// on, as far as it is drawn when this comes. So it belongs on top of the scene, where its
// constructor puts it.
class Screenshot {
 public:
  using Callback = std::function<void(const platform::Bitmap&)>;  // always the same bitmap
  explicit Screenshot(Container& scene, int width = 100, int height = 100, Callback callback = {});
  void dispose();  // ends it, as its destructor does

 private:
  class Copy;
  Quad dot_{1, 1, 0};  // the frame is copied when this is drawn
};

}  // namespace display
