#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "display/texture.h"

namespace display {

// An atlas is two files. The texture file holds one or more pages, each with its pixel format, so
// that a phone build can hold another one. Ours is lossless. The pages stay packed until they are
// drawn. A PNG file does as well: it is one page.
std::string packPages(std::span<const platform::Bitmap> pages);
// Empty, with the reason in `fault`, when the file is damaged. `file` itself may be left out if it
// can be read by pieces.
std::vector<std::shared_ptr<const Sheet>> readPages(std::shared_ptr<const std::string> file,
                                                    std::string& fault, Atlas::Reread reread = {});

// Not a PNG file, which can't be read by pieces.
bool isTextureFile(std::string_view file);
bool isTextureFile(const Atlas::Reread& file);

// The description names the pictures on the pages:
//
//   <atlas>
//     <picture name="start_btn" page="0" x="2" y="2" width="523" height="192"
//              left="4" top="0" fullWidth="530" fullHeight="192"/>
//   </atlas>
//
// `x` to `height` are the picture's pixels on its page. Transparent borders are cut off: `left` and
// `top` say where the rest stands in the whole picture of `fullWidth` by `fullHeight`. Without
// these four nothing was cut off; `page` is 0 when it is left out. A page has at most 2048 pixels a
// side. Pictures are stretched and filtered, so one that shares its page needs its edge pixels
// repeated once around it, and no other picture nearer than that.
struct PagePicture {
  std::string name;
  int page = 0;
  int x = 0, y = 0, width = 0, height = 0;
  int left = 0, top = 0, fullWidth = 0, fullHeight = 0;
};
std::string describePictures(std::span<const PagePicture> pictures);
// Empty, with the reason in `fault`, when the description is damaged.
std::vector<PagePicture> readDescription(std::string_view description, std::string& fault);

}  // namespace display
