/*
 * Puts a background behind a panel's contents, either a plain picture or a nine-slice frame, and
 * scalegrid tells which. With a plain picture a new size takes effect at once; with a frame,
 * setWidth() and setHeight() only note it, and refurbishSize() has to follow to stretch the frame.
 * setBackground() replaces the background and resets both pointers to it, so just one of them is
 * set afterwards.
 */
#include "ui/widgets/panel.h"

#include <cmath>

#include "resources/res_lib.h"
#include "ui/widgets/pictures.h"

namespace ui {

BrelPanel::BrelPanel(const Window* owner) : atlas_(atlasOf(owner)) {}

BrelPanel::BrelPanel(const std::string& background, double width, double height) : BrelPanel() {
  // Set before setBG(), so that even a picture found in the atlas becomes a frame.
  scalegrid = true;
  setBG(background);
  resize(width, height);
  refurbishSize();
}

void BrelPanel::setBG(const std::string& name) {
  if (name == "AframeBoxduanzao") atlas_ = name;
  setBackground(atlas_, name);
}

void BrelPanel::setBGOnly(const std::string& name) {
  setBackground(scalegrid ? name : atlas_, name);
}

void BrelPanel::setBackground(const std::string& atlas, const std::string& name) {
  backgroundLayer_.clear();
  plain_ = nullptr;
  backgroundImageEx_ = nullptr;
  const resources::ResLib& art = resources::ResLib::getInstance();
  display::Texture texture = art.getTexture(atlas, name);
  if (texture && !scalegrid) {
    plain_ = &backgroundLayer_.add<display::Image>(std::move(texture));
    return;
  }
  // A nine-slice frame is looked up by its name alone, whichever atlas the window names. The
  // placeholder can be stretched too, so it takes the size that is asked for.
  if (!texture) texture = scalegrid ? picture(name) : picture(atlas, name);
  // Stays true for later backgrounds as well, even where a missing picture led here.
  scalegrid = true;
  // A texture 96 wide gives a unit of 3, so the corners are 24 and the middle is 48.
  const double unit = std::floor(texture.width / 32);
  backgroundImageEx_ = &backgroundLayer_.add<display::NineSlice>(
      std::move(texture), display::Rect{8 * unit, 8 * unit, 16 * unit, 16 * unit});
}

void BrelPanel::addBg(const std::string& tile) {
  // The tiles take the frame's size at the time of the call: 400 by 300 gives 388 by 284.
  if (!backgroundImageEx_) return;
  backgroundLayer_
      .add<display::Tiled>(picture(atlas_, tile), backgroundImageEx_->width() - 12,
                           backgroundImageEx_->height() - 16, scaleX())
      .moveTo(6, 6);
}

void BrelPanel::setWidth(double width) {
  gridWidth_ = width;
  if (scalegrid) return;
  Container::setWidth(width);
  if (plain_) plain_->setWidth(width);
}

void BrelPanel::setHeight(double height) {
  gridHeight_ = height;
  if (scalegrid) return;
  Container::setHeight(height);
  if (plain_) plain_->setHeight(height);
}

void BrelPanel::refurbishSize() {
  if (backgroundImageEx_) backgroundImageEx_->resize(gridWidth_, gridHeight_);
}

void BrelPanel::lengthen(double by) {
  setHeight(gridHeight_ + by);
  // Matters for a frame only; setHeight() has already resized a plain picture.
  refurbishSize();
}

void BrelPanel::canTouch() {
  backgroundLayer_.setTouchable(true);
  if (backgroundLayer_.children().empty()) setTouchable(true);
}

void BrelPanel::noTouch() {
  backgroundLayer_.setTouchable(false);
}

}  // namespace ui
