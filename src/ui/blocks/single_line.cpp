/*
 * Adds a text to the parent that shrinks instead of wrapping; the parent keeps it, and the caller
 * gets a reference for later changes.
 */
#include "ui/blocks/single_line.h"

namespace ui {

BrelNewText& addSingleLine(display::Container& parent, const display::Rect& box, double size,
                           display::Rgb colour, std::string_view text, display::HAlign align) {
  auto& line = parent.add<BrelNewText>(box.width, box.height, colour, NO_OUTLINE, size, text);
  line.fSize(size);
  line.setAlign(align);
  line.setWrap(false);
  line.setAutoShrink(true);
  line.moveTo(box.x, box.y);
  return line;
}

}  // namespace ui
