#pragma once

#include <string_view>

#include "display/container.h"
#include "display/text.h"

namespace ui {

inline constexpr int NO_OUTLINE = -1;

// For texts on a dark ground in which some words are red, since pure red is hard to read there.
inline constexpr display::Rim RED_WORDS_RIM{.colour = 0xFFE9C0, .onlyFaint = true};

// What the kit's texts share: their colours, and the middle of their box as their place.
class OutlinedText : public display::Text {
 public:
  void inColor(display::Rgb colour) { setColour(colour); }
  void outColor(int colour) { outline(colour, 2, 2); }  // NO_OUTLINE changes nothing
  void BlackColor() { setColour(0); }
  void YellowColor() {
    setColour(0xFFFFFF);
    outColor(0x663300);
  }
  void onlyYellow() {
    setColour(0xEBD7BD);
    outColor(0x663300);
  }

 protected:
  // A width or height of 0 stands for what one line of the text needs at the `nominal` size.
  OutlinedText(double width, double height, double nominal, std::string_view text,
               display::TextStyle style, int outline);
  void outline(int colour, double reachX, double reachY);
  static double lineWidth(std::string_view text, double size);  // counted in UTF-16 units
};

// The text of nearly every screen. It begins two points smaller than its `size`, and takes no
// touches.
class BrelNewText : public OutlinedText {
 public:
  explicit BrelNewText(double width = 0, double height = 0, display::Rgb colour = 0x663300,
                       int outline = NO_OUTLINE, double size = 20, std::string_view text = "");

  void fSize(double size) { setSize(size); }  // nothing is taken off this size
  void BoolColor(int colour) { outline(colour, 1, 2); }
  void outColorone(int colour) { outline(colour, 1, 1); }
  void setlineFilter(double reachY = 4) { outline(0x793E2C, 2, reachY); }
};

// Keeps the place of a field in a row's layout, and shows nothing: typing is QVChatWindow's.
class BrelTextInput : public display::Container {};

}  // namespace ui
