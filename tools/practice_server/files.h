#pragma once

#include <filesystem>

#include "practice_server/world.h"

// The files that describe the world. Both functions throw for a fault, and name the file.
namespace practice {

Json readJson(const std::filesystem::path& file);

// Puts a player together from the files in his folder, one for each feature. Lists of rows are
// joined, the stacks of `packdata` and `gems` add up, and objects are joined member by member. Any
// other value may stand in one file only, and so may the `id` of a row.
Player readPlayer(const std::filesystem::path& folder);

}  // namespace practice
