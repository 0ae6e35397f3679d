#pragma once

// For a popup that only informs: its card unfolds from the middle, and then the widgets that follow
// the card in its panel appear. A tap closes the popup at any time.
//
//   ui::Unfolding unfolding_{*this, "card"};
//   unfolding_.start();  // in `setData`, once the card has its size

#include "ui/blocks/block.h"

namespace ui {

class Unfolding : public Block {
 public:
  Unfolding(Window& owner, std::string card);

  void start(Duration time = 500ms);

 private:
  void showWords(bool shown);

  display::DisplayObject* card_ = nullptr;
  display::Watch<display::Tween> running_;
};

}  // namespace ui
