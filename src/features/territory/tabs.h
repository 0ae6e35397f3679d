/*
 * Declares a shared count and the makers of two tab windows.
 */
#pragma once

#include <memory>

#include "ui/game_window.h"

namespace territory {

inline constexpr std::int32_t DOMAINS = 3;

std::unique_ptr<ui::GameNewWindow> domainTab();
std::unique_ptr<ui::GameNewWindow> rankingTab();

}  // namespace territory
