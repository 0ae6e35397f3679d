#pragma once

#include <string>

#include "ui/blocks/block.h"

namespace draw {

// The words on the button of a single draw or spin, and the gold icon behind them. Both lie over
// the button and let touches through.
class PriceLabel : public ui::Block {
 public:
  PriceLabel(ui::Window& owner, std::string text, std::string icon);

  void showPrice(const std::string& words);  // writes the words at the left, and shows the icon
  void showFree(const std::string& words);   // writes the words in the middle, and hides the icon

 private:
  ui::BrelNewText* text_ = nullptr;
  display::DisplayObject* icon_ = nullptr;
  double besideTheIcon_ = 0;  // the text's width in the layout
};

}  // namespace draw
