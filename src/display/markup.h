#pragma once

#include <string_view>
#include <vector>

#include "display/letters.h"

namespace display {

// What markup says about a character. What it leaves open follows the text's own style.
struct Accent {
  Rgb colour = 0;
  int size = 0;  // 0: the text's own
  FaceId face = TEXT_FACE;
  bool coloured = false;
  bool faced = false;
  bool bold = false;
};

struct Character {
  char32_t code = 0;
  Accent accent;
};

// Adds the characters of a plain text, or of one with markup. Its tags are <font> with colour, size
// and face, <b>, <p> and <br>. Whatever is no tag and no reference shows as it stands.
void readPlain(std::string_view text, std::vector<Character>& into);
void readMarkup(std::string_view markup, const Fonts::Faces& faces, std::vector<Character>& into);

}  // namespace display
