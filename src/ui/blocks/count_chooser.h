#pragma once

// How many: a figure between a minus and a plus button, each of which greys at its bound.
//
//   ui::CountChooser count_{*this, "down_btn", "num_text", "up_btn"};
//   addListener(count_.changed, [this] { showCost(PRICE * count_.count()); });
//   count_.range(1, gem->itemcount);

#include "ui/blocks/block.h"

namespace ui {

class CountChooser : public Block {
 public:
  CountChooser(Window& owner, std::string minus, std::string figure, std::string plus);

  platform::Signal<std::int32_t> changed;  // the player has changed the count

  // The count starts at the first range's `least`, and is clamped to every later range. If `most`
  // is below `least`, `least` wins.
  void range(std::int32_t least, std::int32_t most);
  std::int32_t count() const { return count_; }
  void count(std::int32_t count);

 private:
  void step(std::int32_t by);

  BrelNewButton *minus_ = nullptr, *plus_ = nullptr;
  display::Text* figure_ = nullptr;
  std::int32_t least_ = 0, most_ = 0, count_ = 0;
};

}  // namespace ui
