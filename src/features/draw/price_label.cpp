/*
 * Switches a button's words between two layouts: left-aligned beside the gold icon, or centred
 * across the width of both when the icon is hidden.
 */
#include "features/draw/price_label.h"

namespace draw {

PriceLabel::PriceLabel(ui::Window& owner, std::string text, std::string icon) : Block(owner) {
  // Until this has run, text_ and icon_ are null and neither show method may be called.
  owner.whenBuilt([=, this] {
    text_ = owner_.ui<ui::BrelNewText>(text);
    text_->setBold(true);
    text_->setWrap(false);
    besideTheIcon_ = text_->width();
    icon_ = owner_.ui(icon);
    icon_->setTouchable(false);
  });
}

void PriceLabel::showPrice(const std::string& words) {
  icon_->setVisible(true);
  text_->setWidth(besideTheIcon_);
  text_->setAlign(display::HAlign::Left);
  text_->setText(words);
}

void PriceLabel::showFree(const std::string& words) {
  icon_->setVisible(false);
  // A text of 100 beside an icon of 30 becomes 130 wide.
  text_->setWidth(besideTheIcon_ + icon_->width());
  text_->setAlign(display::HAlign::Center);
  text_->setText(words);
}

}  // namespace draw
