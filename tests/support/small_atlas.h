/*
 * Writes small texture atlases to disk as two files, a page of pixels and the XML that describes
 * its pictures, so that a test can provide art of its own.
 */
#pragma once

#include <filesystem>
#include <fstream>

#include "display/texture_file.h"
#include "support/pixels.h"

inline void writeFile(const std::filesystem::path& path, std::string_view bytes) {
  std::filesystem::create_directories(path.parent_path());
  std::ofstream(path, std::ios::binary) << bytes;
}

// An atlas of small pictures, each `width` wide, so that a test can tell atlases apart.
inline void writeAtlas(const std::filesystem::path& folder, const std::string& key,
                       const std::vector<std::string>& names, int width = 4) {
  std::vector<display::PagePicture> pictures;
  for (const std::string& name : names)
    pictures.push_back(
        {.name = name, .width = width, .height = 4, .fullWidth = width, .fullHeight = 4});
  // For the key "town" this gives pro_res/town_etc.atf and pro_res/town.xml; a key with a slash
  // works too, as writeFile() makes the folders.
  const auto path = folder / "pro_res" / key;
  const platform::Bitmap page = noise(width, 4);
  writeFile(path.string() + "_etc.atf", display::packPages({&page, 1}));
  writeFile(path.string() + ".xml", display::describePictures(pictures));
}
