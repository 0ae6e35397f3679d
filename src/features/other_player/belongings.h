#pragma once

#include "model/my_game_data.h"
#include "ui/window.h"

// What the page shows of the viewed player. Each function fills widgets of the page's layout.
namespace other_player {

// The slots "icon_1" to "icon_10". A tap on a piece opens its card, which can only be looked at.
void showGear(ui::Window& page, const model::PackItemLibQV& bag);

// The panels "skill_1" to "skill_8" and the names below them. `face` is from 1 to 8.
void showTactics(ui::Window& page, std::int32_t face);

void showAttributes(ui::Window& page, const model::UserInfo& player);

}  // namespace other_player
