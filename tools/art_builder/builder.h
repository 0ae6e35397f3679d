#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "art_builder/recipe.h"

namespace art {

// Builds every recipe in `recipes` whose pictures have changed since they were last written to
// `out`, and what follows from them: `makers` are folders with the fonts and the tool itself.
// Returns what is wrong, a line each; a recipe with a fault leaves its old files in place.
std::vector<std::string> build(const Studio& studio, const std::filesystem::path& recipes,
                               const std::vector<std::filesystem::path>& makers,
                               const std::filesystem::path& out);

}  // namespace art
