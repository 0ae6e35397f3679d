#pragma once

// Pieces of markup that the welcomes and the game help are put together from.

#include <string>
#include <string_view>

#include "display/geometry.h"

namespace guidance {

inline constexpr display::Rgb GREETING_RED = 0xCD1E0B, GREETING_BLUE = 0x2171C3;
inline constexpr display::Rgb WELCOME_BROWN = 0x6B3829;

// Line breaks. The empty lines between them are low ones, so that paragraphs stay in sight of each
// other.
std::string breaks(int count);
std::string blanks(int count);  // spaces at which no line is broken
std::string boldly(std::string_view markup, display::Rgb colour, int size);

}  // namespace guidance
