#pragma once

// The three tabs of the strengthen page. Each is laid out as a whole page.

#include <memory>

#include "features/generals/commands.h"
#include "ui/game_window.h"

namespace generals {

std::unique_ptr<ui::GameNewWindow> starUpTab(const General& general);
std::unique_ptr<ui::GameNewWindow> advancementTab(const General& general);
std::unique_ptr<ui::GameNewWindow> officeTab(const General& general);

}  // namespace generals
