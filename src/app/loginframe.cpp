/*
 * Builds the login screen when it comes onto the stage and drops it when it leaves, so the
 * pointers to its parts hold only in between. showProgress puts up the bar, progressValue fills
 * it, and showLogin takes it down and brings the button.
 */
#include "app/loginframe.h"

#include <algorithm>

#include "core/entry_events.h"
#include "core/public_data.h"
#include "display/text.h"
#include "resources/res_lib.h"

namespace app {
namespace {

constexpr double START_ABOVE_BOTTOM = 400;  // its middle, in points
constexpr double PRESSED = 1.1;
constexpr double BAR_ABOVE_BOTTOM = 300;
constexpr double BAR_LENGTH = 930;

display::Texture picture(std::string_view name) {
  return resources::ResLib::getInstance().getTexture(core::PublicData::getInstance().game_load_ui,
                                                     name);
}

}  // namespace

void Loginframe::onAdded() {
  const ScreenFit& fit = client_.fit;
  const double height = client_.window.height();

  // The dusk covers all that the side bars leave free, and loses a little at its longer sides.
  auto& dusk = add<display::Image>(picture("Alogin_bg1"));
  // The larger ratio leaves no gap: a 1000x500 picture over 800x600 has ratios 0.8 and 1.2, and at
  // 1.2 it becomes 1200x600, with 200 lost on either side.
  dusk.setScale(std::max(fit.game.width / dusk.width(), height / dusk.height()));
  dusk.moveTo(fit.game.x + (fit.game.width - dusk.width()) / 2, (height - dusk.height()) / 2);

  start_ = &add<display::Container>();
  start_->setName("start_btn");
  start_->add<display::Image>(picture("start_btn")).resize(523, 192);  // also where it is missing
  // With the pivot in the middle, a pressed button grows evenly around its centre.
  start_->setPivot(523 / 2.0, 192 / 2.0);
  start_->setScale(fit.scale);
  start_->moveTo(fit.game.x + fit.game.width / 2,
                 fit.game.bottom() - START_ABOVE_BOTTOM * fit.scale);
  start_->setVisible(false);
  start_->touched.listen([button = start_, scale = fit.scale](display::TouchEvent& event) {
    const bool down = event.is(display::TouchPhase::Began) || event.is(display::TouchPhase::Moved);
    button->setScale(down ? scale * PRESSED : scale);
    event.stop();
  });
  // Sent last, when `start_` is set: a handler that calls showStartBtn needs the button.
  core::send(core::REMOVE_DEFAULT_PNG);
}

void Loginframe::onRemoved() {
  clear();
  // `fill_` needs no reset, since progressValue reads it only while `loading_` is set.
  start_ = nullptr;
  loading_ = nullptr;
}

void Loginframe::showLoading() {
  start_->setVisible(false);
}

// While the game still loads the button waits: its end brings it.
void Loginframe::showStartBtn() {
  start_->setVisible(!loading_);
}

void Loginframe::showProgress() {
  if (loading_) return;
  const ScreenFit& fit = client_.fit;
  loading_ = &add<display::Container>();
  auto& trough = loading_->add<display::Image>(picture("laoding_image_bg"));
  trough.resize(1008, 92);
  fill_ = &loading_->add<display::Image>(picture("loading_progress1"));
  fill_->moveTo(38, 20);
  fill_->resize(BAR_LENGTH, 50);
  fill_->setShown(0, 1);
  auto& label =
      loading_->add<display::Text>(1008, 100, "资源加载中...", display::TextStyle{.size = 40});
  label.setAlign(display::HAlign::Center);
  label.setY(92);
  loading_->setScale(fit.scale);
  // The trough is 92 high, so its lower edge lies BAR_ABOVE_BOTTOM over the game's bottom, and the
  // label hangs below it.
  loading_->moveTo((client_.window.width() - 1008 * fit.scale) / 2,
                   fit.game.bottom() - (BAR_ABOVE_BOTTOM + 92) * fit.scale);
}

// The first packs count double: they are the largest, and a bar that moves at once reassures.
void Loginframe::progressValue(std::size_t current, std::size_t total) {
  if (!loading_) return;
  const double done = static_cast<double>(current <= 1 ? 2 * current : current + 2);
  // With a total of 9, the values 0 to 3 show 0, 0.2, 0.4 and 0.5; 8 fills the bar, and 9 would
  // give 1.1 without the cap.
  fill_->setShown(std::min(1.0, done / static_cast<double>(total + 1)), 1);
}

void Loginframe::showLogin() {
  if (loading_) loading_->removeFromParent();
  // Must come before showStartBtn, which keeps the button hidden while `loading_` is set.
  loading_ = nullptr;
  showStartBtn();
}

std::vector<View> Loginframe::views() const {
  if (!start_) return {};
  return {{"panel", "start", start_}};
}

}  // namespace app
