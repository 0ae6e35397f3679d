/*
 * Lays out three kinds of older text. The one-line text refits its box to each new string, the
 * markup text keeps what was written so that it can be shown again as markup or raw, and the long
 * column measures its markup and takes its height from that.
 */
#include "ui/widgets/older_texts.h"

#include <algorithm>

#include "core/formatting.h"

namespace ui {

BrelText::BrelText(display::Rgb colour, int outline, double size, std::string_view text,
                   std::string font, bool bold, bool multiLine)
    : OutlinedText(0, 0, size, text, {std::move(font), size, colour, bold}, outline),
      multiLine(multiLine),
      size_(size),
      bold_(bold) {
  setAutoShrink(true);
}

void BrelText::text(std::string_view text) {
  setText(text);
  if (multiLine) return;
  // At least 1 wide, so an empty string doesn't leave a box of width 0.
  resize(std::max(lineWidth(text, size_), 1.0), size_);
  setAlign(display::HAlign::Center, display::VAlign::Center);
  setBold(bold_);
}

BrelHTMLText::BrelHTMLText(double width, double height, display::Rgb colour, int outline,
                           double size, std::string_view text, bool bold)
    : OutlinedText(width, height, size, text, {core::getGameFont(), size, colour, bold}, outline),
      written_(text) {
  present();
}

void BrelHTMLText::text(std::string_view text) {
  written_ = text;
  present();
}

void BrelHTMLText::html(bool on) {
  if (std::exchange(html_, on) != on) present();
}

void BrelHTMLText::present() {
  if (html_)
    setMarkup(written_);
  else
    setText(written_);
}

TarvGGTextField::TarvGGTextField(std::string text, double width, display::HAlign align)
    : GonggaoStr(std::move(text)) {
  constexpr double PAGE = 1024, FOOT = 50;
  auto& column = add<BrelNewText>();
  column.moveTo(10, 10);
  column.setWidth(width);
  column.setAlign(align, display::VAlign::Top);
  // Taken from the member, since `text` has been moved from.
  column.setMarkup(GonggaoStr);
  const double needed = column.textBounds().height;
  // A text 1000 high gets 1024, and one of 1100 gets 1150.
  column.setHeight(needed > PAGE ? needed + FOOT : PAGE);
}

}  // namespace ui
