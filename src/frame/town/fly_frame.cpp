/*
 * Builds a bird and its shadow afresh at each FLY_CHANGE and steps both through their frames with
 * one timer and one index, while the static newest_ directs the decoration events to the instance
 * made last.
 */
#include "frame/town/fly_frame.h"

#include "core/town_events.h"
#include "ui/item_window.h"

namespace frame {

FlyFrame::FlyFrame() : flyTimer_(every(std::chrono::milliseconds{250}, [this] { flap(); })) {
  // Until renew() has made a bird, flap() would follow null pointers.
  flyTimer_.stop();
  setTouchable(false);
  newest_ = display::Watch(*this);
  addListener(core::FLY_CHANGE, [this] { renew(); });
  addListener(ui::DECORATION_ON, [] { play(true); });
  addListener(ui::DECORATION_OFF, [] { play(false); });
}

void FlyFrame::play(bool on) {
  if (!newest_ || newest_->disposed()) return;
  newest_->setVisible(on);
  newest_->run(on);
}

void FlyFrame::renew() {
  const auto frames = [this](const char* prefix) {
    return &add<ui::MultiImage>("changjing", prefix, std::vector<display::Point>{}, true);
  };
  clear();
  bird_ = frames("effect_bird1_");
  bird_->setY(480);
  shadow_ = frames("effect_bird_shadow_");
  run(true);
}

void FlyFrame::run(bool on) {
  // A single frame has nothing to flap, and with none the remainder in flap() would divide by
  // zero.
  if (on && bird_ && bird_->length() > 1)
    flyTimer_.start();
  else
    flyTimer_.stop();
}

void FlyFrame::flap() {
  curIndex_ = (curIndex_ + 1) % bird_->length();
  bird_->displayImg(curIndex_);
  shadow_->displayImg(curIndex_);
}

}  // namespace frame
