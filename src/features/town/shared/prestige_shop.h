#pragma once

#include <memory>

#include "ui/game_window.h"

namespace town {

// The dialog in which the older town sold items for prestige. It lists the offers whose items have
// an older definition. No name opens it in the game.
std::unique_ptr<ui::GameNewWindow> makePrestigeShop();

}  // namespace town
