#pragma once

#include <memory>

#include "ui/game_window.h"

namespace mine {

// Calls it once the player's mine fields have been asked for: at once if they are known. After a
// refusal they still aren't.
void onceMineIsKnown(ui::Window& window, std::function<void()> go);

std::unique_ptr<ui::GameNewWindow> digTab();  // unseen until its first level has come
std::unique_ptr<ui::GameNewWindow> synthesisTab();

}  // namespace mine
