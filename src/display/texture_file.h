#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "display/texture.h"

namespace display {

// An atlas's texture file: one or more pages, each with its pixel format, so that a phone build can
// hold another one. Ours is lossless. The pages stay packed until they are drawn.
std::string packPages(std::span<const platform::Bitmap> pages);
// Empty, with the reason in `fault`, when the file is damaged.
std::vector<std::shared_ptr<const Sheet>> readPages(std::string file, std::string& fault);

}  // namespace display
