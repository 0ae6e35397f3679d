#include "features/gallery/town.h"

namespace gallery {

void fillTownWindows(Shelf& shelf) {
  shelf.heading("旧窗口");
}

}  // namespace gallery
