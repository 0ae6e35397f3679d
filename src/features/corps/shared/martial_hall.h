#pragma once

#include <memory>

#include "ui/game_window.h"

namespace corps {

// The residence's second tab, for ui::TabPages. It is laid out as a whole page and begins at y 524.
std::unique_ptr<ui::GameNewWindow> martialHall();

}  // namespace corps
