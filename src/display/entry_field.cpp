/*
 * Edits typed text and shows it through a Text child, with the caret and the draft's underline
 * painted on top. Input reaches the focused field through a static entry, which turns it into
 * composed drafts, typed characters or key presses. The typed text and the unfinished draft are
 * kept apart, and the draft counts as standing at the caret. A change to text, caret or draft has
 * to end in refresh(), because drawing relies on the line starts and the scroll that it works out.
 */
#include "display/entry_field.h"

#include <algorithm>

#include "display/letters.h"
#include "display/painter.h"
#include "display/toolkit.h"
#include "platform/utf8.h"

namespace display {
namespace {

constexpr double CARET_WIDTH = 3;
constexpr int BLINKS = 20;  // then the caret stays on, so that an idle screen needs no frames
constexpr char32_t DOT = 0x2022;

// Characters that belong to the one before them, such as accents and the colour of an emoji.
bool follows(char32_t c) {
  return (c >= 0x300 && c < 0x370) || c == 0x200D || c == 0x20E3 || (c >= 0xFE00 && c < 0xFE10) ||
         (c >= 0x1F3FB && c <= 0x1F3FF);
}

}  // namespace

EntryField::EntryField(double width, double height, TextStyle style)
    : toolkit_(Toolkit::get()),
      shown_(add<Text>(width, height, "", std::move(style))),
      blinking_(toolkit_.timers, std::chrono::milliseconds{500}, [this] {
        // Ends on an even count, which draw() shows as a caret that is on: 20 ticks of 500 ms, so
        // ten seconds after the last refresh().
        if (++blinks_ == BLINKS) blinking_.stop();
        redraw();
      }) {
  shown_.setWrap(false);
  shown_.setAlign(HAlign::Left, VAlign::Center);
  setClip(Rect{0, 0, width, height});
}

EntryField::~EntryField() {
  // Not unfocus(): a field that is being destroyed sends no lost signal.
  release();
}

bool EntryField::take(const platform::Input& input) {
  EntryField* field = Toolkit::get().focus;
  if (!field) return false;
  if (std::holds_alternative<platform::TouchInput>(input)) return false;
  if (!field->isShown()) {
    field->unfocus();
    return false;
  }
  if (const auto* text = std::get_if<platform::TextInput>(&input)) {
    field->compose({}, 0);
    field->type(platform::fromUtf8(text->text));
    return true;
  }
  if (const auto* composing = std::get_if<platform::ComposingInput>(&input)) {
    field->compose(platform::fromUtf8(composing->draft), composing->caret);
    return true;
  }
  const auto* key = std::get_if<platform::KeyInput>(&input);
  if (!key || key->key == platform::Key::Back) return false;
  // While a draft stands, keys other than Done are swallowed without effect, since the draft hangs
  // at caret_ and the text around it must not change.
  if (field->draft_.empty() || key->key == platform::Key::Done) field->press(key->key);
  return true;
}

DisplayObject* EntryField::leaveFor(DisplayObject* touched, bool& left) {
  EntryField* field = Toolkit::get().focus;
  const bool elsewhere = field ? !touched || !touched->isInside(*field) : left;
  if (!elsewhere) return touched;
  left = true;
  // Watched, because a listener of lost may free the touched object along with its window.
  const auto target = touched ? Watch(*touched) : Watch<DisplayObject>();
  if (field) field->unfocus();  // this may close the window that was touched
  if (!target || !target->stage()) return nullptr;
  for (const DisplayObject* each = touched; each; each = each->parent())
    if (each->actsWhileTyping()) return touched;
  return nullptr;
}

std::string EntryField::text() const {
  return platform::toUtf8(text_);
}

void EntryField::setText(std::string_view text) {
  text_ = platform::fromUtf8(text);
  caret_ = text_.size();
  compose({}, 0);
}

void EntryField::setLimit(std::size_t units) {
  limit_ = units;
}

void EntryField::setAllowed(std::string_view ranges) {
  allowed_ = platform::fromUtf8(ranges);
}

void EntryField::setMasked(bool masked) {
  masked_ = masked;
  refresh();
}

void EntryField::setMultiLine() {
  multiLine_ = true;
  shown_.setAlign(VAlign::Top);
  refresh();
}

bool EntryField::focused() const {
  return toolkit_.focus == this;
}

void EntryField::focus() {
  if (focused()) return;
  // Has to come before the assignment below, since release() sets the shared focus to null.
  if (toolkit_.focus) toolkit_.focus->unfocus();
  toolkit_.focus = this;
  caret_ = text_.size();
  refresh();
  openKeyboard();
  gained();
}

void EntryField::unfocus() {
  if (release()) lost();
}

// Keeps what was being composed: the player sees it stand there.
bool EntryField::release() {
  if (!focused()) return false;
  // A copy, as compose() empties draft_ before type() puts the characters into the text, still
  // subject to the limit and the allowed ranges.
  const std::u32string draft = draft_;
  compose({}, 0);
  type(draft);
  toolkit_.focus = nullptr;
  blinking_.stop();
  // Runs once the focus is gone, so that it scrolls back to the start and leaves the blinking off.
  refresh();
  if (toolkit_.keyboard) toolkit_.keyboard({});
  return true;
}

void EntryField::openKeyboard() {
  if (stage() && toolkit_.keyboard) toolkit_.keyboard(stageMatrix().bounds(extent()));
}

void EntryField::onAdded() {
  if (focused()) openKeyboard();
}

void EntryField::onRemoved() {
  release();
}

void EntryField::compose(std::u32string draft, int caret) {
  draft_ = std::move(draft);
  draftCaret_ = std::min<std::size_t>(std::max(0, caret), draft_.size());
  refresh();
}

void EntryField::type(std::u32string_view characters) {
  const auto isAllowed = [&](char32_t c) {
    // Line breaks fall out here too, even in a field of several lines.
    if (c < ' ' || c == 0x7F) return false;
    for (std::size_t i = 0; i < allowed_.size(); ++i) {
      // With "0-9A-Z" the first turn tests 0 to 9 and skips to A. A hyphen at the very end has no
      // upper bound after it and stands for itself.
      const bool range = i + 2 < allowed_.size() && allowed_[i + 1] == '-';
      if (c >= allowed_[i] && c <= allowed_[range ? i + 2 : i]) return true;
      if (range) i += 2;
    }
    return allowed_.empty();
  };
  std::u32string taken;
  std::size_t units = platform::utf16Length(text_);
  for (const char32_t c : characters) {
    if (!isAllowed(c)) continue;
    units += platform::utf16Length({&c, 1});
    // An emoji of two units no longer fits when 9 of 10 are used. Stopping here, rather than
    // skipping it, keeps later and shorter characters from slipping in without it.
    if (units > limit_) break;
    taken += c;
  }
  text_.insert(caret_, taken);
  caret_ += taken.size();
  refresh();
}

void EntryField::press(platform::Key key) {
  using platform::Key;
  const std::size_t from = key == Key::Backspace ? previous(caret_) : caret_;
  switch (key) {
    case Key::Done:
      return unfocus();
    case Key::Backspace:
      text_.erase(from, caret_ - from);
      caret_ = from;
      break;
    case Key::Delete:
      text_.erase(caret_, next(caret_) - caret_);
      break;
    case Key::Left:
      caret_ = previous(caret_);
      break;
    case Key::Right:
      caret_ = next(caret_);
      break;
    case Key::Home:
      caret_ = 0;
      break;
    case Key::End:
      caret_ = text_.size();
      break;
    case Key::Copy:
    case Key::Cut:
      if (masked_ || text_.empty() || !toolkit_.copy) return;
      toolkit_.copy(text());
      if (key == Key::Cut) setText("");
      return;
    case Key::Back:
      break;
  }
  refresh();
}

// Whole characters, as the player sees them.
std::size_t EntryField::next(std::size_t at) const {
  const std::size_t end = text_.size();
  if (at < end) ++at;
  while (at < end && (follows(text_[at]) || text_[at - 1] == 0x200D)) ++at;
  return at;
}

// Steps back once, then on over marks and joined parts: after a, e and a combining accent,
// position 3 goes to 1, so Backspace takes the accented letter as a whole.
std::size_t EntryField::previous(std::size_t at) const {
  if (at > 0) --at;
  while (at > 0 && (follows(text_[at]) || text_[at - 1] == 0x200D)) --at;
  return at;
}

void EntryField::onTouch(TouchEvent& event) {
  if (event.is(TouchPhase::Began)) {
    if (focused())
      openKeyboard();  // the player may have put the keyboard away
    else
      focus();
    if (draft_.empty()) placeCaret(event.in(*this));
  }
  Container::onTouch(event);
}

void EntryField::placeCaret(Point touched) {
  const double line = linePitch_ > 0 ? std::max(0.0, touched.y + scroll_.y) / linePitch_ : 0;
  const std::size_t index = std::min(static_cast<std::size_t>(line), lineStarts_.size() - 1);
  const std::size_t start = lineStarts_[index];
  const std::size_t end = index + 1 < lineStarts_.size() ? lineStarts_[index + 1] : text_.size();
  const auto reach = [&](std::size_t to) {
    return widthOf(std::u32string_view(text_).substr(start, to - start));
  };
  caret_ = start;
  // The caret passes a character once the touch lies beyond its middle: one that reaches from 20
  // to 30 is passed beyond 25.
  while (caret_ < end && (reach(caret_) + reach(next(caret_))) / 2 < touched.x + scroll_.x)
    caret_ = next(caret_);
  refresh();
}

void EntryField::setWidth(double width) {
  shown_.setWidth(width);
  setClip(Rect{0, 0, width, shown_.height()});
  refresh();
}

void EntryField::setHeight(double height) {
  shown_.setHeight(height);
  setClip(Rect{0, 0, shown_.width(), height});
}

DisplayObject* EntryField::hit(Point own) {
  return DisplayObject::hit(own);  // the field takes the touch, not the text inside it
}

void EntryField::draw(Painter& painter) const {
  Container::draw(painter);
  if (!focused()) return;
  const double size = shown_.style().size;
  const Painter::Clip clip(painter, extent());
  const auto mark = [&](std::size_t at, double down, double width, double height) {
    const Point place = placeOf(at);
    painter.fill({place.x - scroll_.x, place.y - scroll_.y + down, width, height},
                 shown_.style().colour);
  };
  if (!draft_.empty()) mark(caret_, size, widthOf(draft_), CARET_WIDTH);
  if (blinks_ % 2 == 0) mark(caret_ + draftCaret_, 0, CARET_WIDTH, size);
}

double EntryField::widthOf(std::u32string_view characters) const {
  Fonts::Faces& faces = toolkit_.fonts->faces();
  const FaceId face = faces.find(shown_.style().font);
  double width = 0;
  for (const char32_t c : characters) width += faces.advance(face, masked_ ? DOT : c);
  return width * shown_.style().size;
}

std::u32string EntryField::withDraft() const {
  return std::u32string(text_).insert(caret_, draft_);
}

// The field breaks its lines itself, at any character, so that it knows where the caret stands.
void EntryField::breakLines(std::u32string_view all) {
  // Positions in the text with its draft, not counting the line breaks added below for display.
  lineStarts_ = {0};
  std::u32string lines;
  double width = 0;
  for (std::size_t at = 0; at < all.size(); ++at) {
    const double advance = widthOf(all.substr(at, 1));
    // A line is broken 3 points early to leave room for the caret. The test for a width above 0
    // lets even a field narrower than one character take one on a line.
    if (multiLine_ && width > 0 && width + advance > shown_.width() - CARET_WIDTH &&
        !follows(all[at])) {
      lineStarts_.push_back(at);
      lines += U'\n';
      width = 0;
    }
    lines += masked_ ? DOT : all[at];
    width += advance;
  }
  shown_.setText(platform::toUtf8(lines));
  if (multiLine_)
    linePitch_ = std::max(shown_.style().size, shown_.textBounds().height / lineStarts_.size());
}

Point EntryField::placeOf(std::size_t at) const {
  // The first start is 0, so there is always one to step back to. With starts 0 and 5, position 4
  // is on the first line and 5 on the second.
  const auto start = std::ranges::upper_bound(lineStarts_, at) - 1;
  const double lineHeight = multiLine_ ? linePitch_ : shown_.height();
  return {widthOf(withDraft().substr(*start, at - *start)),
          (start - lineStarts_.begin()) * lineHeight + (lineHeight - shown_.style().size) / 2};
}

void EntryField::refresh() {
  const std::u32string all = withDraft();
  breakLines(all);
  // Scrolls so that the caret is in view and as little of the field as possible is empty.
  const Point caret = placeOf(caret_ + draftCaret_);
  if (multiLine_) {
    scroll_.y = std::max(0.0, caret.y + linePitch_ - shown_.height());
  } else {
    const double room = std::max(0.0, shown_.width() - CARET_WIDTH);
    // With room 100, text 250 and scroll 180, the first step pulls back to 150, so that no gap is
    // left at the end. If the caret is at 40, the second then gives 40.
    scroll_.x = std::min(scroll_.x, std::max(0.0, widthOf(all) - room));
    scroll_.x = std::clamp(scroll_.x, std::max(0.0, caret.x - room), caret.x);
  }
  if (!focused()) scroll_ = {};
  shown_.moveTo(-scroll_.x, -scroll_.y);
  blinks_ = 0;
  blinking_.stop();
  if (focused()) blinking_.start();
  redraw();
}

}  // namespace display
