#pragma once

#include <memory>

#include "ui/game_window.h"

namespace residence {

inline constexpr const char* ATLAS = "qv_zizhai";  // the atlas lives as long as the page

std::unique_ptr<ui::GameNewWindow> frontHall();  // the page's first tab

}  // namespace residence
