/*
 * Works out the first box, letter size and rim of the kit's texts.
 */
#include "ui/widgets/text.h"

#include <algorithm>

#include "core/formatting.h"
#include "platform/utf8.h"

namespace ui {

// With no width given, "abc" at 20 gets a box of 60 by 20; an empty text still gets 20 by 20.
OutlinedText::OutlinedText(double width, double height, double nominal, std::string_view text,
                           display::TextStyle style, int outline)
    : Text(width > 0 ? width : std::max(lineWidth(text, nominal), nominal),
           height > 0 ? height : nominal, text, std::move(style)) {
  setAlign(display::HAlign::Center, display::VAlign::Center);
  outColor(outline);
}

void OutlinedText::outline(int colour, double reachX, double reachY) {
  // Black is 0 and passes this test; only NO_OUTLINE and numbers below it are ignored.
  if (colour > NO_OUTLINE) setRim({static_cast<display::Rgb>(colour), reachX, reachY});
}

double OutlinedText::lineWidth(std::string_view text, double size) {
  return static_cast<double>(platform::utf16Length(platform::fromUtf8(text))) * size;
}

// The box is reckoned from the full `size`, the letters from two less.
BrelNewText::BrelNewText(double width, double height, display::Rgb colour, int outline, double size,
                         std::string_view text)
    : OutlinedText(width, height, size, text, {core::getGameFont(), size - 2, colour}, outline) {
  setTouchable(false);
}

}  // namespace ui
