/*
 * The frame is copied through a quad of one point that lies on top of the scene and carries a
 * filter. That filter offers its own bitmap as the canvas and passes it to the callback after each
 * copy. dispose() takes the filter off before the quad leaves the scene.
 */
#include "display/filters/screenshot.h"

#include <utility>

#include "display/filter.h"
#include "platform/attempt.h"

namespace display {

class Screenshot::Copy final : public Filter {
 public:
  Copy(int width, int height, Callback callback)
      : Filter(UNCHANGED), width_(width), height_(height), callback_(std::move(callback)) {}

 private:
  platform::Bitmap* canvas() override {
    // Filled once with 255 and then kept, so later frames reuse it; 100 by 100 pixels take 40000
    // bytes.
    if (canvas_.rgba.empty()) {
      canvas_ = {width_, height_, {}};
      canvas_.rgba.assign(std::size_t(width_) * height_ * 4, 255);
    }
    return &canvas_;
  }
  void copied() override {
    if (callback_) platform::attempt(callback_, canvas_);
  }

  const int width_, height_;
  const Callback callback_;
  platform::Bitmap canvas_;
};

Screenshot::Screenshot(Container& scene, int width, int height, Callback callback) {
  dot_.setTouchable(false);
  dot_.setFilter(std::make_shared<Copy>(width, height, std::move(callback)));
  scene.put(dot_);
}

void Screenshot::dispose() {
  dot_.setFilter(nullptr);
  dot_.removeFromParent();
}

}  // namespace display
