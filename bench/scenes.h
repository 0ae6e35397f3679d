#pragma once

#include <functional>

#include "display/stage.h"

inline constexpr int WIDTH = 1080, HEIGHT = 1920;

// Screens as full as the game's fullest ones. Each is put on the stage, and gives what happens on
// it from frame to frame.
using Step = std::function<void()>;
Step homePage(display::Stage& stage);
Step listOf200(display::Stage& stage);
Step textOf500Lines(display::Stage& stage);
