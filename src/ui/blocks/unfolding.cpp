/*
 * Unfolds a card by scaling its height from 0 to 1 about the fold, and keeps the widgets after it
 * transparent until the tween finishes.
 */
#include "ui/blocks/unfolding.h"

namespace ui {

using display::DisplayObject;

Unfolding::Unfolding(Window& owner, std::string card, std::optional<double> fold)
    : Block(owner), fold_(fold) {
  owner.whenBuilt([=, this] {
    card_ = owner_.ui(card);
    owner_.onTap(*card_->parent(), [this] { owner_.hide(); });
  });
}

void Unfolding::start(Duration time) {
  stop(running_);
  const double fold = fold_.value_or(card_->extent().height / 2);
  // The shift makes up for the new pivot, so the card stays in place: y 100, pivot 0 and fold 60
  // give y 160. At a second start the old pivot is taken off first.
  card_->setY(card_->y() - card_->pivot().y + fold);
  card_->setPivot(0, fold);
  card_->setScaleY(0);
  showWords(false);
  running_ = display::Watch(owner_.tween(time));
  running_->change(*card_, &DisplayObject::scaleY, &DisplayObject::setScaleY, 1)
      .finished.listen([this] { showWords(true); });
}

// This uses the alpha, not `setVisible`, so that widgets which the window has hidden stay hidden.
void Unfolding::showWords(bool shown) {
  const display::Container& panel = *card_->parent();
  for (DisplayObject* each : panel.children().subspan(panel.indexOf(*card_) + 1))
    each->setAlpha(shown ? 1 : 0);
}

}  // namespace ui
