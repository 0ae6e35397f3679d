#pragma once

#include <algorithm>
#include <initializer_list>

#include "ui/game_area.h"
#include "ui/window.h"

namespace challenge {

// Makes a dialog's frame that high, or as high as the screen allows, and changes the heights of
// these panels inside it by as much. Returns the change.
inline double setFrameHeight(ui::Window& dialog, double height,
                             std::initializer_list<std::string_view> panels) {
  constexpr double ROOM_FOR_TITLE = 90;  // left free above the frame, and as much below it
  const double change = std::min(height, ui::gameArea().height - 2 * ROOM_FOR_TITLE) -
                        dialog.ui<ui::BrelPanel>("rootWin")->area().height;
  dialog.ui<ui::BrelPanel>("rootWin")->lengthen(change);
  for (const std::string_view id : panels) dialog.ui<ui::BrelPanel>(id)->lengthen(change);
  return change;
}

}  // namespace challenge
