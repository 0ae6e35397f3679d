/*
 * Keeps a hand tapping on a target. `pointAt` moves the whole component to the target's middle and
 * sets up the tween, but `draw` is what attaches it to the motion. Each repeat calls `beat`, which
 * lets the hand rest once it isn't shown; the next `draw` sets it going again.
 */
#include "ui/blocks/pointing_hand.h"

#include "display/toolkit.h"
#include "resources/res_lib.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

constexpr display::Point PIVOT{80, 95}, FINGERTIP{42, 34};  // in the hand's picture

}  // namespace

PointingHand::PointingHand()
    : splash_(add<brelMovie>(55, false)), hand_(add<display::Image>(picture("cn_newui2", "shou"))) {
  setName("hand");
  setTouchable(false);
  setVisible(false);
  hand_.setPivot(PIVOT.x, PIVOT.y);
  // Puts the pivot at {38, 61}, so the fingertip falls on the component's origin, the point that
  // `pointAt` lays on the target.
  hand_.moveTo(PIVOT.x - FINGERTIP.x, PIVOT.y - FINGERTIP.y);

  const auto frames = resources::ResLib::getInstance().getTextures("effect", "shui_");
  splash_.images(frames);
  if (!frames.empty()) splash_.moveTo(-frames[0].width / 2, -frames[0].height / 2);
  addListener(splash_.BrelMovieComplete, [this] { splash_.startreset(); });
  addListener(pulse_.repeated, [this] { beat(); });
}

void PointingHand::pointAt(const DisplayObject& target) {
  if (!parent()) return;
  const display::Rect place = target.boundsIn(*parent());
  moveTo(place.x + place.width / 2, place.y + place.height / 2);
  setVisible(true);

  rest();
  hasNum_ = 0;
  hand_.setScale(1);
  pulse_.restart(300ms, display::curves::easeInOut).scaleTo(hand_, 0.9).reverse().repeat(0, 200ms);
  // The first target waits a full second and later ones 200ms, as `exchange` returns the old value
  // of `pointing_`.
  pulse_.delay(std::exchange(pointing_, true) ? 200ms : 1000ms);
}

void PointingHand::draw(display::Painter& painter) const {
  Component::draw(painter);
  // A tween without a clock is not running, so this attaches it once and not at every frame.
  if (pointing_ && !disposed() && !pulse_.clock()) display::Toolkit::get().motion.attach(pulse_);
}

void PointingHand::beat() {
  // The count is tested before it grows, so the splash plays at the first, third and fifth repeat
  // and so on.
  if (hasNum_++ % 2 == 0) {
    splash_.startreset();
    splash_.start();
  }
  if (!isShown()) rest();
}

void PointingHand::rest() {
  display::Toolkit::get().motion.detach(pulse_);
  splash_.stop();
  splash_.startreset();
}

}  // namespace ui
