/*
 * Draws a touch button whose face and label are sized from one stored width and height, so the
 * swelling of a press leaves its layout size alone. The size setters and the touch handler all go
 * through press(), the one place that records the pressing finger and lays out the face. A lifted
 * finger fires the tap only if it is still the recorded one, so a change of subject cancels a tap
 * under way by clearing it.
 */
#include "ui/widgets/button.h"

#include <algorithm>

#include "core/sound_control.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

constexpr double PRESSED = 1.1;
constexpr double LABEL_MARGIN = 18;  // keeps a long label off the gilded edge

}  // namespace

// Members are initialised in the order of the header: the atlas finds the face, the face gives
// width_ and height_, and the label is made with these. A given atlas wins over the owner's.
BrelNewButton::BrelNewButton(const std::string& upicon, std::string_view text, const Window* owner,
                             const std::string& atlas)
    : atlas_(atlas.empty() ? atlasOf(owner) : atlas),
      upicon_(upicon),
      face_(add<display::Image>(picture(atlas_, upicon))),
      label_(add<display::Text>(width_, height_, text, display::TextStyle{"微软雅黑", 42})) {
  label_.setAlign(display::HAlign::Center, display::VAlign::Center);
  label_.setWrap(false);
  label_.setAutoShrink(true);
  setWidth(width_);
  fontColor(display::WHITE);
}

void BrelNewButton::fontSize(double size) {
  label_.setSize(height_ < 90 ? 40 : std::max(size, 45.0));
}

void BrelNewButton::fontColor(display::Rgb colour) {
  // Judged by the picture from the constructor; ResetBgImg() doesn't change upicon_.
  const bool blue = upicon_ == "AbuttonCommonBlue";
  const bool common = blue || upicon_ == "AbuttonCommonRed" || upicon_ == "AbuttonCommonYellow";
  label_.setColour(common ? display::WHITE : colour);
  if (common) label_.setRim({.colour = blue ? 0xA44415u : 0xA86701u});
}

void BrelNewButton::fontoutColor(int colour) {
  if (colour != -1) label_.setRim({static_cast<display::Rgb>(colour), 6, 6, 2});
}

void BrelNewButton::ResetBgImg(const std::string& name) {
  face_.setTexture(picture(atlas_, name));
}

// Grey alone wouldn't tell everybody that it is disabled.
void BrelNewButton::bgColorBlack(bool dark) {
  dark_ = dark;
  face_.setTint(dark ? 0x666666 : enabledEx_ ? display::WHITE : 0xB0B0B0);
}

void BrelNewButton::TopPic(const std::string& name) {
  if (!topPic_) topPic_ = &add<display::Image>(picture(atlas_, name));
  put(*topPic_);
  topPic_->moveTo((width_ - topPic_->width()) / 2, (height_ - topPic_->height()) / 2);
}

void BrelNewButton::enabled(bool enabled) {
  enabled_ = enabled;
  setVisible(enabled);
}

void BrelNewButton::enabledEx(bool enabled) {
  enabled_ = enabledEx_ = enabled;
  setTouchable(enabled);
  setGrey(enabled ? 0 : 1);
  label_.setAlpha(enabled ? 1 : 0.8);
  bgColorBlack(dark_);
}

void BrelNewButton::actsOn(std::string subject, double cost) {
  // The first call is no surprise, since subject_ is still empty. Later, the same subject going
  // from 100 to 120 is one, and from 120 to 100 is not.
  const bool surprises = subject_ && (subject != subject_ || cost > cost_);
  subject_ = std::move(subject);
  cost_ = cost;
  if (surprises && changeover_.begin(*this)) press(std::nullopt);
}

void BrelNewButton::setSubject(std::string subject) {
  if (subject != subject_) press(std::nullopt);
  subject_ = std::move(subject);
}

std::string BrelNewButton::subject() const {
  return subject_.value_or("") + " " + std::to_string(cost_);
}

void BrelNewButton::setWidth(double width) {
  width_ = width;
  // A width of 100 gives a margin of 10, and 300 one of 18. The negative pivot moves the label in
  // by it and leaves x free for offsetx().
  const double margin = std::min(width / 10, LABEL_MARGIN);
  label_.setWidth(width - 2 * margin);
  label_.setPivot(-margin, 0);
  press(finger_);
}

void BrelNewButton::setHeight(double height) {
  label_.setHeight(height_ = height);
  press(finger_);
}

void BrelNewButton::press(std::optional<int> finger) {
  finger_ = finger;
  const double scale = finger ? PRESSED : 1, shift = finger ? -0.05 * PRESSED : 0;
  face_.resize(width_ * scale, height_ * scale);
  face_.moveTo(width_ * shift, height_ * shift);
}

void BrelNewButton::onTouch(display::TouchEvent& event) {
  using display::TouchPhase;
  event.stop();
  const display::Watch<BrelNewButton> self(*this);
  if (event.is(TouchPhase::Began) && !finger_) {
    if (changeover_.lasts()) return;
    press(event.touch.finger);
    TouchOn();
  } else if (finger_ == event.touch.finger && !event.is(TouchPhase::Moved)) {
    // Released before the signal, since a listener may destroy the button; after that, only `self`
    // tells whether it still exists.
    press(std::nullopt);
    if (event.is(TouchPhase::Ended)) {
      triggered();
      core::SoundControl::getInstance().dispatchEvent({core::SoundControl::SOUND_OPENWIN});
    }
  }
  if (self) touched(event);
}

}  // namespace ui
