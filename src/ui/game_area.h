#pragma once

#include "core/game.h"
#include "display/geometry.h"

namespace ui {

// What the game's layers show, in the points of the design: lower than 1920 on some screens.
inline display::Rect gameArea() {
  const core::Game& game = core::Game::getInstance();
  return {0, 0, game.screenWidth / game.offsetScale, game.screenHeight / game.offsetScale};
}

}  // namespace ui
