#pragma once

// What brings widgets of a layout to life. A block is a member of its window and names them by
// their ids; it can be used from `onInitUIComplete` on, and its listeners and timers are the
// window's.
//
//   ui::FillBar exp_{*this, "img_exp", "text_exp"};

#include "ui/window.h"

namespace ui {

class Block {
 public:
  Block(const Block&) = delete;
  Block& operator=(const Block&) = delete;

 protected:
  explicit Block(Window& owner) : owner_(owner) {}
  ~Block() = default;

  static void stop(const display::Watch<display::Tween>& tween) {  // where it is, and unfinished
    if (tween && tween->clock()) tween->clock()->detach(*tween);
  }

  Window& owner_;
};

}  // namespace ui
