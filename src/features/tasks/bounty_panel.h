#pragma once

#include <memory>

#include "ui/game_window.h"

namespace tasks {

// The tab with the bounties. It asks the server for them, and gives up if it gets none.
std::unique_ptr<ui::GameNewWindow> bountyTab();

}  // namespace tasks
