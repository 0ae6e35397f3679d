/*
 * Keeps a box of styled letters, arranges them into lines and draws those in view. A change stores
 * the new value, marks the lines stale and asks for a redraw; arranging waits until a measurement
 * or a draw calls arranged(), so several changes in a row cost one arrangement. draw() picks the
 * visible lines and lets a Pen place each letter, with rims in a pass of their own. It also
 * remembers its last scale, which decides whether letters are cut exactly or in rough steps.
 */
#include "display/text.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "display/layout.h"
#include "display/painter.h"
#include "display/toolkit.h"

namespace display {

struct Text::Content {
  // Held by reference, so the toolkit must have its fonts before a text is made. It stands before
  // the layout, which is built from it.
  Fonts::Faces& faces = Toolkit::get().fonts->faces();
  Layout layout{faces};
  TextStyle style;
  std::optional<Rim> rim;
  HAlign horizontal = HAlign::Left;
  VAlign vertical = VAlign::Top;
  bool wrap = true;
  bool shrink = false;
  double gap = 0;
  double width = 0;
  double height = 0;
  std::string plain;  // the text without markup, once somebody has asked for it
  bool plainKnown = true;
  bool marked = false;
  bool stale = true;  // its lines must be arranged anew
  double scaleX = 0;  // the scale at which it was last drawn
  double scaleY = 0;

  Layout& arranged() {
    if (!std::exchange(stale, false)) return layout;
    const Layout::Rules rules{
        .width = wrap ? width : 0, .size = style.size, .face = faces.find(style.font), .gap = gap};
    // The rules hold a width of 0 when lines don't wrap, so the box's own width is passed beside
    // them.
    if (shrink)
      layout.arrangeToFit(rules, width, height);
    else
      layout.arrange(rules);
    return layout;
  }
  // Negative when a line is wider than the box: 140 in a box of 100 gives -20 when centred and -40
  // at the right.
  double left(double lineWidth) const {
    return horizontal == HAlign::Left    ? 0
           : horizontal == HAlign::Right ? width - lineWidth
                                         : (width - lineWidth) / 2;
  }
  // Reads the layout's height, so call arranged() first. With 130 of text in a box of 100 the room
  // is -30, and WARTEXT starts there like Bottom; with room to spare it starts at 0.
  double top() const {
    const double room = height - layout.height();
    return vertical == VAlign::Top       ? 0
           : vertical == VAlign::Bottom  ? room
           : vertical == VAlign::WARTEXT ? std::min(room, 0.0)
                                         : room / 2;
  }
};

namespace {

// Pixels. Larger letters are stretched, smaller ones too small to be seen.
constexpr double LARGEST_LETTER = 256, SMALLEST_LETTER = 2;

bool isLight(Rgb colour) {
  return 0.3 * (colour >> 16 & 0xFF) + 0.59 * (colour >> 8 & 0xFF) + 0.11 * (colour & 0xFF) > 140;
}

// Lays letters down in the pixels of the device, so that they are as sharp as it can show them.
class Pen {
 public:
  // A text that grows or shrinks goes by rough steps, so that not every frame needs new letters.
  Pen(Painter& painter, Fonts::Faces& faces, bool changing)
      : painter_(painter),
        faces_(faces),
        matrix_(painter.look().matrix),
        snaps_(!changing && matrix_.upright() && matrix_.a > 0 && matrix_.d > 0) {
    scaleX_ = std::hypot(matrix_.a, matrix_.b);
    scaleY_ = std::hypot(matrix_.c, matrix_.d);
    if (!changing) return;
    // Up to the next half power of two: 1.1 and 1.3 both become about 1.41. So one set of letters
    // serves a range of scales, and is shrunk rather than stretched.
    scaleX_ = std::exp2(std::ceil(std::log2(scaleX_) * 2) / 2);
    scaleY_ = std::exp2(std::ceil(std::log2(scaleY_) * 2) / 2);
  }

  void draw(char32_t character, FaceId face, bool bold, double size, Point at, Rgb colour,
            const Rim* rim) {
    if (size * std::min(scaleX_, scaleY_) < SMALLEST_LETTER) return;
    // Letters of 200 at a scale of 2 would take 400 pixels, so fit is 0.64 and they are cut at
    // 256. Dividing their place by the reduced scale, 1.28, brings them back to full size.
    const double fit = std::min(1.0, LARGEST_LETTER / (size * std::max(scaleX_, scaleY_)));
    const double scaleX = scaleX_ * fit, scaleY = scaleY_ * fit;
    Cut cut{face, bold, size * scaleX, size * scaleY};
    if (rim) {
      cut.reachX = rim->reachX * scaleX;
      cut.reachY = rim->reachY * scaleY;
      cut.strength = rim->strength;
      cut.hollow = painter_.look().alpha < 1;
    }
    const Letter& letter = faces_.letter(cut, character);
    if (!letter.picture) return;
    if (snaps_) at = {snapped(at.x, matrix_.a, matrix_.tx), snapped(at.y, matrix_.d, matrix_.ty)};
    const Rect& place = letter.place;
    painter_.picture(letter.picture,
                     {at.x + place.x / scaleX, at.y + place.y / scaleY, place.width / scaleX,
                      place.height / scaleY},
                     letter.coloured ? WHITE : colour);
  }

 private:
  // The whole text is moved to the next pixel, and each letter in it: so they keep their distances
  // when the text moves.
  static double snapped(double own, double scale, double origin) {
    // With own 10.3, scale 1.5 and origin 4.4 this is (15 + 4 - 4.4) / 1.5, about 9.73, which the
    // matrix takes to pixel 19. The scale can't be 0, as snaps_ asks for positive ones.
    return (std::round(own * scale) + std::round(origin) - origin) / scale;
  }

  Painter& painter_;
  Fonts::Faces& faces_;
  const Matrix matrix_;
  const bool snaps_;
  double scaleX_, scaleY_;
};

}  // namespace

Text::Text(double width, double height, std::string_view text, TextStyle style)
    : content_(std::make_unique<Content>()) {
  content_->width = width;
  content_->height = height;
  content_->style = std::move(style);
  setText(text);
}

// Defined here because the unique_ptr can delete Content only where that struct is complete.
Text::~Text() = default;

void Text::setText(std::string_view plain) {
  // After markup the same characters may still carry accents, so an equal text is skipped only if
  // the last one was plain.
  if (!content_->marked && text() == plain) return;
  std::vector<Character> characters;
  readPlain(plain, characters);
  content_->marked = false;
  show(characters);
}

void Text::setMarkup(std::string_view markup) {
  std::vector<Character> characters;
  readMarkup(markup, content_->faces, characters);
  content_->marked = true;
  show(characters);
}

// Plain text and markup both end here. The string for text() is only marked as unknown, and built
// from the layout when asked for.
void Text::show(std::span<const Character> characters) {
  content_->layout.set(characters);
  content_->plainKnown = false;
  content_->stale = true;
  redraw();
}

const std::string& Text::text() const {
  if (!std::exchange(content_->plainKnown, true)) content_->plain = content_->layout.text();
  return content_->plain;
}

const TextStyle& Text::style() const {
  return content_->style;
}

template <class T>
void Text::change(T& field, T value) {
  if (field == value) return;
  field = std::move(value);
  content_->stale = true;
  redraw();
}

void Text::setFont(std::string name) {
  change(content_->style.font, std::move(name));
}
void Text::setSize(double size) {
  change(content_->style.size, size);
}
void Text::setColour(Rgb colour) {
  change(content_->style.colour, colour);
}
void Text::setBold(bool bold) {
  change(content_->style.bold, bold);
}
void Text::setRim(const Rim& rim) {
  change(content_->rim, std::optional(rim));
}
void Text::clearRim() {
  change(content_->rim, {});
}
void Text::setAlign(HAlign horizontal) {
  change(content_->horizontal, horizontal);
}
void Text::setAlign(VAlign vertical) {
  change(content_->vertical, vertical);
}
void Text::setAlign(HAlign horizontal, VAlign vertical) {
  setAlign(horizontal);
  setAlign(vertical);
}
void Text::setWrap(bool wrap) {
  change(content_->wrap, wrap);
}
void Text::setAutoShrink(bool shrink) {
  change(content_->shrink, shrink);
}
void Text::setLineGap(double gap) {
  change(content_->gap, gap);
}
void Text::setWidth(double width) {
  change(content_->width, width);
}
void Text::setHeight(double height) {
  change(content_->height, height);
}

Rect Text::extent() const {
  return {0, 0, content_->width, content_->height};
}

Rect Text::textBounds() const {
  const Layout& layout = content_->arranged();
  const double width = layout.width();
  return {content_->left(width), content_->top(), width, layout.height()};
}

std::size_t Text::lineCount() const {
  return content_->arranged().lines().size();
}

std::vector<double> Text::lineEnds() const {
  const Layout& layout = content_->arranged();
  std::vector<double> ends;
  for (const Layout::Line& line : layout.lines())
    if (line.width > 0) ends.push_back(line.top + line.size);
  return ends;
}

void Text::draw(Painter& painter) const {
  Content& content = *content_;
  const Layout& layout = content.arranged();
  const Matrix& matrix = painter.look().matrix;
  const double scaleX = std::hypot(matrix.a, matrix.b), scaleY = std::hypot(matrix.c, matrix.d);
  // A scale of 0 shows nothing, and the matrix couldn't be inverted below.
  if (layout.lines().empty() || scaleX == 0 || scaleY == 0) return;

  const auto differs = [](double a, double b) { return std::abs(a - b) > 1e-4 * b; };
  // A stored scale of 0 means that it was never drawn. That is no change, so the first draw is
  // sharp at once.
  const bool changing =
      content.scaleX > 0 && (differs(content.scaleX, scaleX) || differs(content.scaleY, scaleY));
  content.scaleX = scaleX;
  content.scaleY = scaleY;
  if (changing) redraw();  // one more frame draws it sharp, in case its scale has settled

  // The lines in view. Letters and rims may stand out from their line by up to its size.
  const Rect view = matrix.inverted().bounds(painter.view());
  const double top = content.top();
  const auto& lines = layout.lines();
  // Both searches rely on the lines lying in order from top to bottom. With top at 0, a line of
  // size 30 at 100 is kept while the view starts no lower than 160 and ends below 70.
  auto first = std::partition_point(lines.begin(), lines.end(), [&](const Layout::Line& line) {
    return top + line.top + 2 * line.size < view.y;
  });
  const auto last = std::partition_point(first, lines.end(), [&](const Layout::Line& line) {
    return top + line.top - line.size < view.bottom();
  });
  // A full box that is read from its bottom shows the newest lines.
  const double spare = content.vertical == VAlign::Bottom ? 0.5 : 0.2;  // how far a line may rise
  // Drops lines that rise too far above the box. At size 30, a first line that stands 10 above it
  // stays for Bottom, which allows 15, but goes for WARTEXT, which allows 6. The layout's last
  // line is never dropped here.
  if (content.vertical == VAlign::Bottom || content.vertical == VAlign::WARTEXT)
    while (first < last && first + 1 < lines.end() && top + first->top < -first->size * spare)
      ++first;

  Pen pen(painter, content.faces, changing);
  const auto drawLines = [&](const Rim* rim) {
    for (auto line = first; line != last; ++line) {
      const double left = content.left(line->width);
      const double base = top + line->top + (0.5 + MIDDLE) * line->size;
      for (std::size_t i = line->begin; i < line->end; ++i) {
        const auto& [character, x] = layout.at(i);
        const Accent& accent = character.accent;
        const Rgb colour = accent.coloured ? accent.colour : content.style.colour;
        // Picks letters on the other side of isLight from the rim: a black rim takes white letters
        // and leaves out black ones. It is worked out in both passes, since a chosen letter must
        // be bold in each to match its rim.
        const bool chosen = content.rim && content.rim->onlyFaint &&
                            isLight(colour) != isLight(content.rim->colour);
        if (rim && rim->onlyFaint && !chosen) continue;
        pen.draw(character.code, layout.faceOf(accent), accent.bold || content.style.bold || chosen,
                 layout.sizeOf(accent), {left + x, base}, rim ? rim->colour : colour, rim);
      }
    }
  };
  if (content.rim) drawLines(&*content.rim);  // below all letters
  drawLines(nullptr);
}

}  // namespace display
