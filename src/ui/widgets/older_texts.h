#pragma once

#include <string>
#include <string_view>

#include "ui/widgets/text.h"

namespace ui {

// A text that shrinks to fit its box. While it is one line, the box follows what it is given.
class BrelText : public OutlinedText {
 public:
  explicit BrelText(display::Rgb colour = 0x663300, int outline = NO_OUTLINE, double size = 20,
                    std::string_view text = "", std::string font = "Sans", bool bold = true,
                    bool multiLine = false);

  using Text::text;
  void text(std::string_view text);
  void fSize(double size) { size_ = size; }  // for the box of the next text; the letters stay
  void Multiline(bool on) { multiLine = on; }

  bool multiLine;

 private:
  double size_;
  const bool bold_;
};

// A text with markup, at the very size that it is given.
class BrelHTMLText : public OutlinedText {
 public:
  explicit BrelHTMLText(double width = 0, double height = 0, display::Rgb colour = 0x663300,
                        int outline = NO_OUTLINE, double size = 20, std::string_view text = "",
                        bool bold = false);

  using Text::text;
  void text(std::string_view text);
  void html(bool on);  // false shows the tags as they are written
  void fSize(double size) { setSize(size); }

 private:
  void present();

  std::string written_;
  bool html_ = true;
};

// Markup of any length, for a scroll container. It is never lower than a page of 1024.
class TarvGGTextField : public display::Container {
 public:
  explicit TarvGGTextField(std::string text, double width = 0,
                           display::HAlign align = display::HAlign::Left);

  const std::string GonggaoStr;
};

}  // namespace ui
