/*
 * Keeps a switch and a choice of one by swapping the pictures of buttons: a tap sets state and
 * picture before it signals `changed`, while a call of the setters signals nothing.
 */
#include "ui/blocks/tick_box.h"

namespace ui {
namespace {

void tick(BrelNewButton& button, bool ticked) {
  button.upState(picture(ticked ? "AbuttonCheckYES" : "AbuttonCheckNO"));
}

}  // namespace

TickBox::TickBox(Window& owner, std::string button) : Block(owner) {
  owner.whenBuilt([=, this] {
    button_ = owner_.ui<BrelNewButton>(button);
    owner_.onTap(*button_, [this] {
      // Only setting the tick asks `allowed`; taking it away is always open to the player.
      if (!ticked_ && allowed && !allowed()) return;
      ticked(!ticked_);
      changed(ticked_);
    });
  });
}

void TickBox::ticked(bool ticked) {
  tick(*button_, ticked_ = ticked);
}

TickChoice::TickChoice(Window& owner, std::vector<std::string> buttons) : Block(owner) {
  owner.whenBuilt([=, this] {
    for (std::size_t index = 0; index < buttons.size(); ++index) {
      buttons_.push_back(owner_.ui<BrelNewButton>(buttons[index]));
      owner_.onTap(*buttons_.back(), [this, index] {
        if (index == chosen_) return;
        chosen(index);
        changed(index);
      });
    }
  });
}

void TickChoice::chosen(std::optional<std::size_t> index) {
  chosen_ = index;
  // An empty `index` equals no number, so it unticks every button.
  for (std::size_t each = 0; each < buttons_.size(); ++each) tick(*buttons_[each], each == index);
}

}  // namespace ui
