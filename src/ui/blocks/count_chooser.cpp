/*
 * Keeps a count within its bounds. Every change goes through count(), which clamps it, writes the
 * figure and greys the buttons, but only a tap signals `changed`. The widgets exist once the
 * window is built, so range() and count(n) must wait until then.
 */
#include "ui/blocks/count_chooser.h"

#include <algorithm>

namespace ui {

CountChooser::CountChooser(Window& owner, std::string minus, std::string figure, std::string plus)
    : Block(owner) {
  owner.whenBuilt([=, this] {
    minus_ = owner_.ui<BrelNewButton>(minus);
    plus_ = owner_.ui<BrelNewButton>(plus);
    figure_ = owner_.ui<display::Text>(figure);
    owner_.onTap(*minus_, [this] { step(-1); });
    owner_.onTap(*plus_, [this] { step(1); });
    count(0);
  });
}

void CountChooser::range(std::int32_t least, std::int32_t most) {
  least_ = least;
  most_ = std::max(least, most);
  // Fits the present count to the new bounds: 5 becomes 3 under a range of 1 to 3.
  count(count_);
}

void CountChooser::count(std::int32_t count) {
  count_ = std::clamp(count, least_, most_);
  figure_->setText(std::to_string(count_));
  minus_->enabledEx(count_ > least_);
  plus_->enabledEx(count_ < most_);
}

void CountChooser::step(std::int32_t by) {
  // The range may have shrunk while the button was pressed.
  if (count_ == (by < 0 ? least_ : most_)) return;
  count(count_ + by);
  changed(count_);
}

}  // namespace ui
