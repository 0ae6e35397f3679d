#pragma once

#include <memory>

#include "ui/game_window.h"

namespace arena {

// A ladder's panel "scene" stands on the bottom bar. A low screen hides its top, where only roofs
// and flags are, behind the page's header.
class LadderTab : public ui::GameNewWindow {
 private:
  void reSetScalingWin() final { ui("scene")->setY(-getup); }
};

std::unique_ptr<ui::GameNewWindow> personalLadder();
std::unique_ptr<ui::GameNewWindow> teamLadder();
std::unique_ptr<ui::GameNewWindow> nationLadder();
std::unique_ptr<ui::GameNewWindow> exchangeShop();

}  // namespace arena
