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

// The description beside it is XML, a line a picture: the page (from 0) and the place on it in
// pixels. Where transparent borders were cut off, `left` and `top` say where the rest stands in the
// whole picture of `fullWidth` by `fullHeight` points; else these four are absent.
//   <atlas>
//     <picture name="start_btn" page="0" x="2" y="2" width="519" height="186" left="2" top="3"
//              fullWidth="523" fullHeight="192"/>
//   </atlas>

}  // namespace display
