#pragma once

// A block gives behaviour to widgets of a layout. It is a member of its window and names the
// widgets by their ids. It can be used from `onInitUIComplete` on, and its listeners and timers end
// with the window.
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

  // Stops a tween where it is, without its `finished` signal.
  static void stop(const display::Watch<display::Tween>& tween) {
    if (tween && tween->clock()) tween->clock()->detach(*tween);
  }

  Window& owner_;
};

}  // namespace ui
