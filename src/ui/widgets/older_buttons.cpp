/*
 * Runs two older controls: a push button that sets its look from the pressing finger, and a tick
 * box whose state is simply which of its two pictures is visible. The button keeps face and label
 * in an inner container, so a press can shrink both at once without resizing the face itself. Its
 * tap fires when the finger that pressed it is lifted.
 */
#include "ui/widgets/older_buttons.h"

#include <algorithm>

namespace ui {

BrelButton::BrelButton(const std::string& upicon, std::string_view text,
                       const std::string& downicon, const Window* owner, const std::string& atlas)
    : atlas_(owner || atlas.empty() ? atlasOf(owner) : atlas),
      up_(picture(atlas_, upicon)),
      down_(downicon.empty() ? display::Texture() : picture(atlas_, downicon)),
      label_(contents_.add<display::Text>(face_.width(), face_.height(), text,
                                          display::TextStyle{"Sans", 16, 0xFFFF99})) {
  label_.setAlign(display::HAlign::Center, display::VAlign::Center);
  label_.setAutoShrink(true);
  outfontColor(0x79343E);
}

void BrelButton::resetTextBounds() {
  label_.moveTo((face_.width() - label_.width()) / 2, (face_.height() - label_.height()) / 2);
}

void BrelButton::scale(double x, double y) {
  setScaleX(x);
  setScaleY(y == -1 ? x : y);
  resetTextBounds();
}

void BrelButton::TopPic(const std::string& name, double size) {
  if (!topPic_) topPic_ = &add<display::Image>(picture(atlas_, name));
  const display::Rect own = topPic_->extent();
  // A picture of 40 by 80 with a `size` of 60 is scaled by 60 / 80 = 0.75, to 30 by 60.
  topPic_->setScale(size / std::max(own.width, own.height));
  topPic_->moveTo((face_.width() - topPic_->width()) / 2, (face_.height() - topPic_->height()) / 2);
}

void BrelButton::press(std::optional<int> finger) {
  finger_ = finger;
  face_.setTexture(finger && down_ ? down_ : up_);
  // Without a second picture, a face 200 wide shrinks to 180 and moves in by 10, so it stays
  // centred.
  const double inset = finger && !down_ ? 0.05 : 0;
  contents_.setScale(1 - 2 * inset);
  contents_.moveTo(face_.width() * inset, face_.height() * inset);
}

void BrelButton::onTouch(display::TouchEvent& event) {
  event.stop();
  const display::Watch<BrelButton> self(*this);
  // Read before press() changes finger_: the lift must still count as the button's own after the
  // release.
  const bool own = finger_ == event.touch.finger;
  if (event.is(display::TouchPhase::Began) && !finger_) press(event.touch.finger);
  if (own && !event.is(display::TouchPhase::Moved)) press(std::nullopt);
  if (own && event.is(display::TouchPhase::Ended)) triggered();
  if (self) touched(event);
}

BrelComBox::BrelComBox(const std::string& off, const std::string& on, const std::string& atlas)
    : noselect_(add<display::Image>(picture(atlas, off))),
      select_(add<display::Image>(picture(atlas, on))) {
  check(false);
  placeLabel();
}

void BrelComBox::setText(std::string_view text) {
  text_.text(text);
  // text() resizes the box of a single line and centres it, so the size and the left alignment are
  // set again afterwards.
  placeLabel();
}

void BrelComBox::placeLabel() {
  const double side = select_.width();
  text_.resize(side, side);
  text_.setX(side + 4);
  text_.setAlign(display::HAlign::Left);
}

void BrelComBox::setWidth(double size) {
  noselect_.resize(size, size);
  select_.resize(size, size);
  text_.resize(width(), height());
}

void BrelComBox::check(bool on) {
  select_.setVisible(on);
  noselect_.setVisible(!on);
}

}  // namespace ui
