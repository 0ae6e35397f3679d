/*
 * Draws a bar from two pictures, the front one as wide as the value's share of the maximum, with
 * texts above them. resetValue sets maximum, width and figures together, while value changes the
 * width and leaves the figures alone.
 */
#include "features/town/shared/small_widgets.h"

#include <algorithm>

#include "core/convert.h"

namespace town {

PercentBar::PercentBar(double width, double height, double barX, double barY, double barWidth,
                       double barHeight, std::string textMode, const std::string& icon)
    : width_(width),
      height_(height),
      bar_{barX, barY, barWidth, barHeight},
      textMode_(std::move(textMode)) {
  title_.moveTo(barX, barY);
  if (!textMode_.empty()) levelText_.moveTo(137, 7);
  if (icon.empty()) return;
  // Index 1 puts the icon above skins_ and below both texts, which the member initialisers have
  // already added in that order.
  auto& picture = add(std::make_unique<display::Image>(ui::picture(icon)), 1);
  picture.resize(32, 32);
  picture.moveTo(-15, -2);
}

void PercentBar::bgSkin(display::Texture picture) {
  if (bgSkin_) bgSkin_->removeFromParent();
  bgSkin_ = &skins_.add(std::make_unique<display::Image>(std::move(picture)), 0);
  bgSkin_->resize(width_, height_);
}

void PercentBar::numSkin(display::Texture picture) {
  if (numSkin_) numSkin_->removeFromParent();
  numSkin_ = &skins_.add<display::Image>(std::move(picture));
  numSkin_->moveTo(bar_.x, bar_.y);
  // Stays one point wide until the next call of value or resetValue.
  numSkin_->resize(1, bar_.height);
}

void PercentBar::value(double value) {
  value_ = value;
  // A maximum of 0 or less gives an empty bar. With 120 of 400 the share is 0.3, so a bar 200 wide
  // is filled for 60 points.
  const double share = maxValue_ > 0 ? std::clamp(value / maxValue_, 0.0, 1.0) : 0;
  if (numSkin_) numSkin_->setWidth(bar_.width * share);
}

void PercentBar::resetValue(double value, double max) {
  // Has to be set before the call below, which divides by it.
  maxValue_ = max;
  this->value(value);
  title_.text(core::toText(value) + "/" + core::toText(max));
  title_.resize(width_, bar_.height);
  title_.moveTo(0, 2);
}

void PercentBar::level(std::int32_t level) {
  level_ = level;
  if (textMode_.empty()) return;
  levelText_.text(std::to_string(level));
  // Centres the text on x = 1: one 20 wide starts at -9.
  levelText_.setX(1 - levelText_.width() / 2);
}

}  // namespace town
