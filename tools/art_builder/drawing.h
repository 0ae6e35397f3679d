#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "art_builder/recipe.h"
#include "platform/bitmap.h"

namespace art {

// Only these fonts are used, under the names that the client gives them, whatever is installed.
// Their settings are kept in `notes`.
void useFonts(const std::filesystem::path& fonts, const std::filesystem::path& notes);

platform::Bitmap draw(const Picture& picture);
void writePicture(const Picture& picture, const std::filesystem::path& file);

// All pictures with their names, to look at.
void drawSheet(const std::vector<Picture>& pictures, const std::filesystem::path& file);

}  // namespace art
