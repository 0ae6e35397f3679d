/*
 * Breaks characters into lines and gives each character its place in the line and each line its
 * place from the top. set() takes the characters, and arrange() wraps them and keeps the lines for
 * as long as neither characters nor rules change. lines(), width() and height() speak of the last
 * arrangement, so arrange() must follow set() before they are read.
 */
#include "display/layout.h"

#include <algorithm>
#include <utility>

#include "platform/utf8.h"

namespace display {
namespace {

constexpr double LEADING = 0.25;  // the gap above a line, as a part of its size

bool isBlank(char32_t c) {
  return c == ' ' || c == '\t' || c == '\n' || c == 0x3000;
}

// Chinese parts between any two characters, words and numbers of other scripts only at blanks.
bool isWide(char32_t c) {
  return c >= 0x2010;
}

bool mayEndLine(char32_t c) {
  return std::u32string_view(U"([{<（［｛〔【《〈「『“‘￥$").find(c) == std::u32string_view::npos;
}

bool mayBeginLine(char32_t c) {
  return std::u32string_view(U")]}>,.!?;:%。，、．！？；：）］｝〕】》〉」』”’…—～·％").find(c) ==
         std::u32string_view::npos;
}

bool mayPart(char32_t before, char32_t after) {
  // In 好，好 a line may end after the comma but not before it, since mayBeginLine() refuses it.
  if (isBlank(before)) return true;
  return mayEndLine(before) && mayBeginLine(after) && (isWide(before) || isWide(after));
}

}  // namespace

void Layout::set(std::span<const Character> characters) {
  letters_.clear();
  for (const Character& character : characters) letters_.push_back({character});
  arranged_ = false;
}

void Layout::arrange(const Rules& rules) {
  if (std::exchange(arranged_, true) && rules == rules_) return;
  rules_ = rules;
  lines_.clear();
  torn_ = false;
  wrap();
}

void Layout::arrangeToFit(Rules rules, double width, double height) {
  const auto fits = [&](double shrink) {
    rules.shrink = shrink;
    arrange(rules);
    return !torn_ && this->width() <= width + 0.01 && this->height() <= height + 0.01;
  };
  if (width <= 0 || height <= 0 || fits(1)) return;
  // Halves the span from 0.1 to 1 seven times, trying 0.55 first. 0.1 itself isn't tried: where
  // nothing fits, the text is laid out at that size and may stand over.
  double good = 0.1, bad = 1;
  while (bad - good > 0.01) {
    const double middle = (good + bad) / 2;
    (fits(middle) ? good : bad) = middle;
  }
  // The last size tried may have been too large, and the lines would still be its lines.
  fits(good);
}

void Layout::wrap() {
  std::size_t from = 0;
  bool broken = false;  // an empty line follows a break, even when nothing stands on it
  while (from < letters_.size() || broken) {
    Line line = lineFrom(from);
    if (!lines_.empty()) {
      const Line& above = lines_.back();
      // Two lines of size 30 without a gap: the second has its top at 30 + 7.5 = 37.5, and the
      // height is 67.5.
      line.top = above.top + above.size + LEADING * line.size + rules_.gap;
    }
    lines_.push_back(line);
    broken = line.end > line.begin && at(line.end - 1).character.code == '\n';
    from = line.end;
  }
}

Layout::Line Layout::lineFrom(std::size_t from) {
  const std::size_t end = letters_.size();
  Line line{from, from};
  double x = 0;
  std::size_t parting = from;
  for (std::size_t i = from; i < end; ++i) {
    Placed& letter = letters_[i];
    const auto& [code, accent] = letter.character;
    const double width = faces_.advance(faceOf(accent), code) * sizeOf(accent);
    // Blanks may stand over the edge, and the first character is taken however wide it is. So each
    // line takes at least one, and wrap() comes to its end.
    if (rules_.width > 0 && x + width > rules_.width + 0.01 && !isBlank(code) && i > from) {
      // With no parting since the line began, the word is cut here, which arrangeToFit() counts as
      // not fitting. Letters behind a parting get a new x with the next line.
      torn_ |= parting == from;
      line.end = parting > from ? parting : i;
      break;
    }
    letter.x = static_cast<float>(x);
    x += width;
    line.end = i + 1;
    if (code == '\n') break;
    if (i + 1 < end && mayPart(code, at(i + 1).character.code)) parting = i + 1;
  }
  for (std::size_t i = line.begin; i < line.end; ++i) {
    const Placed& letter = at(i);
    const auto& [code, accent] = letter.character;
    // A break has no say in the line's size unless it stands there alone.
    if (code == '\n' && line.size > 0) break;
    line.size = std::max(line.size, sizeOf(accent));
    if (!isBlank(code))
      line.width = letter.x + faces_.advance(faceOf(accent), code) * sizeOf(accent);
  }
  if (line.size == 0) line.size = sizeOf({});
  return line;
}

double Layout::width() const {
  double width = 0;
  for (const Line& line : lines_) width = std::max(width, line.width);
  return width;
}

double Layout::height() const {
  return lines_.empty() ? 0 : lines_.back().top + lines_.back().size;
}

std::string Layout::text() const {
  std::string text;
  for (const Placed& letter : letters_) platform::appendUtf8(text, letter.character.code);
  return text;
}

}  // namespace display
