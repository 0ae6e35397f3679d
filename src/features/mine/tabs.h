#pragma once

#include <memory>

#include "ui/game_window.h"

namespace mine {

std::unique_ptr<ui::GameNewWindow> digTab();  // unseen until its first level has come
std::unique_ptr<ui::GameNewWindow> synthesisTab();

}  // namespace mine
