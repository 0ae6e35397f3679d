#pragma once

#include "ui/blocks/titled_dialog.h"
#include "ui/game_area.h"

namespace nation {

// A dialog that is higher than the lowest screens. There it shrinks as a whole, banner and all.
class TallDialog : public ui::TitledDialog {
 protected:
  explicit TallDialog(std::string_view titleKey) : TitledDialog(titleKey) {
    fitted.listen([this] {
      constexpr double BANNER = 90;  // what stands out above the frame
      ui::BrelPanel& frame = *ui<ui::BrelPanel>("rootWin");
      const double scale = ui::gameArea().height / (frame.area().height + BANNER);
      if (scale >= 1) return;
      frame.setScale(scale);
      frame.moveTo(frame.x() + frame.area().width * (1 - scale) / 2, BANNER * scale);
    });
  }
};

}  // namespace nation
