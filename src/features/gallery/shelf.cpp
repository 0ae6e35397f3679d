/*
 * Keeps the register of gallery sections and lays pieces out on a shelf from left to right, line
 * by line. Sections enter themselves as they are constructed; the shelf tracks where the next
 * piece goes in x_, top_ and bottom_.
 */
#include "features/gallery/shelf.h"

#include "display/image.h"
#include "ui/widgets/text.h"

namespace gallery {
namespace {

constexpr double GAP = 28, CAPTION = 44;

// The map is built at first use, so sections from other files can register during start-up in
// whatever order they are constructed.
std::map<int, const Section*>& sections() {
  static std::map<int, const Section*> all;
  return all;
}

}  // namespace

// A taken order number moves up until one is free: a second 40 becomes 41.
Section::Section(int order, const char* id, const char* label, void (*fill)(Shelf&))
    : id(id), label(label), fill(fill) {
  while (!sections().emplace(order, this).second) ++order;
}

const std::map<int, const Section*>& Section::all() {
  return sections();
}

void Shelf::heading(const std::string& text) {
  auto& words = add<ui::BrelNewText>(WIDTH, 64, 0xE2BD73, ui::NO_OUTLINE, 46, text);
  words.setFont("title");
  words.setAlign(display::HAlign::Left);
  words.setY(bottom_);
  add<display::Quad>(WIDTH, 2, 0x9A6F31).setY(bottom_ + 66);
  bottom_ += 68 + GAP;
  newLine();
}

void Shelf::arrange(display::DisplayObject& piece, const std::string& caption) {
  auto& words = add<ui::BrelNewText>(WIDTH, CAPTION, 0xCDB58A, ui::NO_OUTLINE, 30, caption);
  const display::Rect size = piece.bounds();
  const double width = std::max(size.width, std::ceil(words.textBounds().width) + 2);
  if (x_ + width > WIDTH) newLine();
  // Subtracts the bounds' offset, so what is seen lands at the spot even when the piece draws left
  // of or above its own origin.
  piece.moveTo(piece.x() - size.x + x_ + (width - size.width) / 2, piece.y() - size.y + top_);
  words.setWidth(width);
  words.moveTo(x_, top_ + size.height);
  x_ += width + GAP;
  bottom_ = std::max(bottom_, top_ + size.height + (caption.empty() ? 0 : CAPTION) + GAP);
}

void Shelf::action(const std::string& id, const std::string& label, std::function<void()> act) {
  auto button = std::make_unique<ui::BrelNewButton>("AbuttonCommonRed", label);
  button->setName(id);
  button->resize(308, 110);
  onTap(place("", std::move(button)), std::move(act));
}

void Shelf::press(display::DisplayObject& button) {
  const display::Touch touch;
  display::TouchEvent began(touch);
  button.onTouch(began);
}

}  // namespace gallery
