#pragma once

// For a popup that only informs: its card unfolds from its middle, or from a fold that many points
// below its top, and then the widgets that follow the card in its panel appear. A tap closes the
// popup at any time.
//
//   ui::Unfolding unfolding_{*this, "card"};
//   unfolding_.start();  // in `setData`, once the card has its size

#include <optional>

#include "ui/blocks/block.h"

namespace ui {

class Unfolding : public Block {
 public:
  Unfolding(Window& owner, std::string card, std::optional<double> fold = {});

  void start(Duration time = 500ms);

 private:
  void showWords(bool shown);

  const std::optional<double> fold_;
  display::DisplayObject* card_ = nullptr;
  display::Watch<display::Tween> running_;
};

}  // namespace ui
