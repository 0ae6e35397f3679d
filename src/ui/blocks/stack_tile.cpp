/*
 * Picks stacks out of the player's bag and shows one in a tile that reports taps. The choice is
 * settled when the finger comes down, so a refill before it lifts can't change what is picked.
 */
#include "ui/blocks/stack_tile.h"

#include <algorithm>

#include "model/jdata.h"

namespace ui {
namespace {

bool isLeft(const model::PackItemLibQV::Row& stack) {
  return model::JData::getInstance().getMe().getPackCount(stack->itemid) > 0;
}

}  // namespace

std::vector<model::PackItemLibQV::Row> stacksOfKind(std::int32_t kind) {
  std::vector<model::PackItemLibQV::Row> stacks;
  for (const auto& row : model::JData::getInstance().getMe().packlib_new.list)
    if (row->isOfKind(kind)) stacks.push_back(row);
  // Stable, so stacks with the same item id keep their order in the bag.
  std::ranges::stable_sort(stacks, std::greater(), &model::PackItemDataQV::itemid);
  return stacks;
}

StackTile::StackTile(IconQVpackitem::Style style, double width, display::Rgb textColour)
    : style_(style), width_(width), textColour_(textColour) {
  constexpr double TOP_MARGIN = 12, PRESSED = 1.1;
  // With the pivot in the middle, the icon grows evenly to all sides when pressed.
  icon_.setPivot(ICON / 2, ICON / 2);
  icon_.moveTo(width / 2, TOP_MARGIN + ICON / 2);
  addListener(touched, [this](display::TouchEvent& event) {
    const bool begins = event.is(display::TouchPhase::Began);
    icon_.setScale(begins ? PRESSED : 1);
    if (begins) aim_ = changeover_.lasts() && isLeft(earlier_) ? earlier_ : stack_;
  });
  onTap(*this, [this] { picked(aim_); });
}

// Neither a first fill nor one with the same item id starts a changeover. The old stack is saved
// before it is overwritten.
void StackTile::setData(const model::PackItemLibQV::Row& stack) {
  // A list scrolls its tiles unseen.
  if (stack_ && stack_->itemid != stack->itemid && changeover_.begin(*this)) earlier_ = stack_;
  stack_ = stack;
  setName("stack_" + std::to_string(stack->itemid));
  icon_.clear();
  icon_.add<IconQVpackitem>(style_, ICON, ICON, 0, textColour_).setData(stack);
}

}  // namespace ui
