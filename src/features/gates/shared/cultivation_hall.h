#pragma once

#include <memory>

#include "ui/game_window.h"

namespace gates {

// The residence's third tab, for ui::TabPages. Its pictures are in that page's atlas.
std::unique_ptr<ui::GameNewWindow> cultivationHall();

}  // namespace gates
