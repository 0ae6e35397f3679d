/*
 * Builds the guide's arrow, its speech bubble and a twinkling badge. The arrow and the badge get
 * their contents in onAdded(), the bubble in its constructor. The arrow is one drawing, turned and
 * mirrored by a table, with a tween for the bounce and a timer for the frames; play() starts and
 * stops both together.
 */
#include "ui/widgets/hints.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "display/toolkit.h"
#include "resources/res_lib.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/text.h"

namespace ui {
namespace {

struct Direction {
  std::string_view name;
  bool mirrored;
  // With 2 the arrow turns by 2 * 45 = 90 degrees, from down to left.
  int eighths;  // eighths of a turn, clockwise; the art points down
  display::Point bounce;
};

constexpr Direction DIRECTIONS[] = {
    {"down", false, 0, {0, -25}},      {"up", false, -4, {0, 25}},
    {"left", false, 2, {25, 0}},       {"right", true, -2, {-25, 0}},
    {"leftup", false, 3, {-25, -25}},  {"rightup", true, -3, {25, -25}},
    {"rightdown", true, -1, {25, 25}},
};

const Direction& directionOf(std::string_view name) {
  const auto* known = std::ranges::find(DIRECTIONS, name, &Direction::name);
  // An unknown name gets the first entry, so "down" has to stay at the front.
  return known == std::end(DIRECTIONS) ? DIRECTIONS[0] : *known;
}

}  // namespace

void HintEffect::onAdded() {
  if (disposed()) return;
  setTouchable(false);
  MultiImage& arrow =
      add<MultiImage>("cn_newui1", "zhiyin_jiantou", std::vector<display::Point>{}, true);
  newEffect_ = &arrow;
  // The middle becomes the pivot, so mirroring and turning keep the arrow in its place.
  arrow.setPivot(std::floor(arrow.width() / 2), std::floor(arrow.height() / 2));

  const Direction& direction = directionOf(direction_);
  if (direction.mirrored) arrow.setScaleX(-1);
  arrow.setRotation(direction.eighths * std::numbers::pi / 4);
  bounce_.moveTo(arrow, direction.bounce.x, direction.bounce.y).repeat(0).reverse();
  if (arrow.length() > 1) {
    flyTimer_ = &every(150ms, [this] {
      curIndex_ = (curIndex_ + 1) % newEffect_->length();
      newEffect_->displayImg(curIndex_);
    });
  }
  play(true);
}

void HintEffect::play(bool playing) {
  setVisible(playing);
  // Before the arrow exists, or without frames, only the visibility changes and the bounce stays
  // detached.
  const bool moves = playing && newEffect_ && newEffect_->length() > 0;
  display::MotionClock& clock = display::Toolkit::get().motion;
  if (moves)
    clock.attach(bounce_);
  else
    clock.detach(bounce_);
  if (!flyTimer_) return;
  if (moves)
    flyTimer_->start();
  else
    flyTimer_->stop();
}

void HintEffect::otherClear() {
  // The tween moves the arrow, so it leaves the clock before clear() takes the arrow away.
  display::Toolkit::get().motion.detach(bounce_);
  newEffect_ = nullptr;
  clear();
}

HintTextBg::HintTextBg(double width, double height, std::string_view text) {
  add<BrelPanel>("zhiyin_box", width, height);
  add<BrelNewText>(width - 20, height - 40, display::WHITE, NO_OUTLINE, 40, text).moveTo(10, 20);
}

void QVGameTip::onAdded() {
  // Built once; a later return to the stage only starts the movie again.
  if (!effcetsan_) {
    effcetsan_ = &add<brelMovie>(50);
    effcetsan_->images(resources::ResLib::getInstance().getTextures("effect", "tip_0"));
    add<BrelNewText>(70, 70, display::WHITE, NO_OUTLINE, 40, msg_).moveTo(5, 4);
  }
  effcetsan_->start();
}

}  // namespace ui
