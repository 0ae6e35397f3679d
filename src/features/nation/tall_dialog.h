#pragma once

#include "ui/blocks/titled_dialog.h"
#include "ui/game_area.h"

namespace nation {

// A dialog that is higher than the lowest screens. There it shrinks as a whole, banner and all.
class TallDialog : public ui::TitledDialog {
 protected:
  explicit TallDialog(std::string_view titleKey, std::string_view banner = "AframeTiltezi")
      : TitledDialog(titleKey, "close_btn", banner) {
    fitted.listen([this] {
      constexpr double ABOVE = 90, BELOW = 10;  // the banner, and a strip that sets off the frame
      ui::BrelPanel& frame = *ui<ui::BrelPanel>("rootWin");
      const double scale = ui::gameArea().height / (ABOVE + frame.area().height + BELOW);
      if (scale >= 1) return;
      frame.setScale(scale);
      frame.moveTo(frame.x() + frame.area().width * (1 - scale) / 2, ABOVE * scale);
    });
  }
};

}  // namespace nation
