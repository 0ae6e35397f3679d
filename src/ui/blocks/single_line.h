#pragma once

// Words that stay on one line, and shrink where their box is too narrow for that.
//
//   addSingleLine(row, {340, 20, 300, 60}, 42, INK, name, display::HAlign::Left);

#include "ui/widgets/text.h"

namespace ui {

inline constexpr display::Rgb INK = 0x4A2F1A;       // for paper
inline constexpr display::Rgb PALE_INK = 0x755A3C;  // for what matters less on paper

BrelNewText& addSingleLine(display::Container& parent, const display::Rect& box, double size,
                           display::Rgb colour, std::string_view text = "",
                           display::HAlign align = display::HAlign::Center);

}  // namespace ui
