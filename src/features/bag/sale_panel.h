#pragma once

#include "ui/game_window.h"

namespace bag {

// An older panel for selling gear by its colour. Its buttons do nothing, and the bag has no control
// that shows it: gear is sold in the dialog "qvsallequipwin".
class QVchushouEx final : public ui::GameWindow {
 public:
  QVchushouEx() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    onTap("close_btn", [this] { hide(); });
  }
};

}  // namespace bag
