#pragma once

#include <memory>
#include <string>

#include "ui/game_window.h"

namespace tasks {

// The tab with the tasks of one type: "1" daily, "2" growth, "3" adventure.
std::unique_ptr<ui::GameNewWindow> taskListTab(std::string type);

}  // namespace tasks
