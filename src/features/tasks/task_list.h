#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "ui/game_window.h"

namespace tasks {

// The tab with the tasks of one type: "1" daily, "2" growth, "3" adventure.
std::unique_ptr<ui::GameNewWindow> taskListTab(std::string type);
bool rewardWaits(std::string_view type);  // true if a task of this type is done

}  // namespace tasks
