#pragma once

#include <memory>
#include <string>

#include "resources/res_lib.h"

namespace tests {

// The game's own atlases never change, so a program reads and checks each of them once, however
// many tests it has. None where it isn't drawn yet.
std::shared_ptr<const display::Atlas> builtAtlas(const std::string& key);

// Brings the atlases that the game loads at its start.
void bringBuiltArt(resources::ResLib& library);

}  // namespace tests
