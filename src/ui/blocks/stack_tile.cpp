#include "ui/blocks/stack_tile.h"

#include <algorithm>

#include "display/stage.h"
#include "model/jdata.h"

namespace ui {

std::vector<model::PackItemLibQV::Row> stacksOfKind(std::int32_t kind) {
  std::vector<model::PackItemLibQV::Row> stacks;
  for (const auto& row : model::JData::getInstance().getMe().packlib_new.list)
    if (row->isOfKind(kind)) stacks.push_back(row);
  std::ranges::stable_sort(stacks, std::greater(), &model::PackItemDataQV::itemid);
  return stacks;
}

StackTile::StackTile(IconQVpackitem::Style style, double width, display::Rgb textColour)
    : style_(style), width_(width), textColour_(textColour) {
  constexpr double TOP_MARGIN = 12, PRESSED = 1.1;
  icon_.setPivot(ICON / 2, ICON / 2);
  icon_.moveTo(width / 2, TOP_MARGIN + ICON / 2);
  addListener(touched, [this](display::TouchEvent& event) {
    icon_.setScale(event.is(display::TouchPhase::Began) ? PRESSED : 1);
  });
  // A copy, because the listener may fill the tile anew.
  onTap(*this, [this] {
    if (alpha() == 1) picked(model::PackItemLibQV::Row(stack_));
  });
}

void StackTile::setData(const model::PackItemLibQV::Row& stack) {
  // A list scrolls its tiles unseen, and what his own finger changes is no surprise.
  if (stack_ && stack_->itemid != stack->itemid && isShown() && !stage()->telling()) {
    setAlpha(0.3);
    tween(500ms).fadeTo(*this, 1);
  }
  stack_ = stack;
  setName("stack_" + std::to_string(stack->itemid));
  icon_.clear();
  icon_.add<IconQVpackitem>(style_, ICON, ICON, 0, textColour_).setData(stack);
}

}  // namespace ui
