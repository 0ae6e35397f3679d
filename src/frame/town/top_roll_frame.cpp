/*
 * Moves and zooms a scene of fixed size by one finger, by two, or by a timed glide. A view point
 * is the negative of the container's position, so setView() and glide() turn the signs round.
 * Drags, pinches and glides all end in place(), which keeps the position in range. The edge
 * counters serve the glide: setView() raises them, and glide() clears them when it stops.
 */
#include "frame/town/top_roll_frame.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"
#include "core/formatting.h"
#include "core/game.h"
#include "core/town_events.h"
#include "display/toolkit.h"

namespace frame {
namespace {

using display::Point;

constexpr double SCENE_WIDTH = 2300, SCENE_HEIGHT = 1440;
constexpr double GLIDE_STEP = 40, LAST_JUMP = 100;

const core::Game& game() {
  return core::Game::getInstance();
}

double distance(Point a, Point b) {
  return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace

// The smallest zoom is the larger of the two ratios, so that the scene covers the screen both
// ways: a screen of 1150 by 960 gives 0.5 and 0.67, and takes 0.67.
TopRollFrame::TopRollFrame()
    : minScale(std::max(game().screenWidth / SCENE_WIDTH, game().screenHeight / SCENE_HEIGHT)),
      maxScale(game().offsetScale * 1.2),
      scrollTimer_(display::Toolkit::get().timers, std::chrono::milliseconds{50},
                   [this] { glide(); }) {}

void TopRollFrame::setScale(double zoom) {
  Container::setScale(std::max(std::min(zoom, maxScale), minScale));
}

// False once both axes have met an edge, when a glide can get no further.
bool TopRollFrame::setView(double x, double y) {
  edgeXcount_ += -x < lowest().x || -x > 0;
  edgeYcount_ += -y < lowest().y || -y > 0;
  place(-x, -y);
  return edgeXcount_ == 0 || edgeYcount_ == 0;
}

void TopRollFrame::scrollTo(double x, double y) {
  target_ = {std::max(x, 0.0), std::max(y, 0.0)};
  if (!freed_) scrollTimer_.start();
}

void TopRollFrame::free() {
  freed_ = true;
  scrollTimer_.stop();
}

void TopRollFrame::onTouch(display::TouchEvent& event) {
  using enum display::TouchPhase;
  if (freed_) return;
  const int finger = event.touch.finger;
  if (event.is(Ended) || event.is(Cancelled)) {
    fingers_.erase(finger);
    if (event.is(Ended)) core::send(core::MAP_CLICK);
    return;
  }

  // Measured in the parent, because this container itself moves under the finger.
  const Point to = event.in(*parent());
  const Point from = std::exchange(fingers_[finger], to);
  // Three or more fingers don't move the scene, but their places are kept up to date, so that it
  // doesn't jump when one lifts.
  if (event.is(Began) || fingers_.size() > 2) return;
  if (fingers_.size() == 1) {
    place(x() + to.x - from.x, y() + to.y - from.y);
  } else {
    const auto &first = *fingers_.begin(), &second = *fingers_.rbegin();
    pinch(from, to, (first.first == finger ? second : first).second);
  }
  core::send(core::MAP_CLICK_MOVE);
  core::send(core::CHAR_CONTROL_FRAME_SCALE);
  hideFingerHint();
}

void TopRollFrame::hideFingerHint() {
  if (fingerHint) fingerHint->removeFromParent();
}

// What lies midway between the fingers stays there.
void TopRollFrame::pinch(Point from, Point to, Point other) {
  const Point middle = matrix().inverted().apply({(to.x + other.x) / 2, (to.y + other.y) / 2});
  const double before = zoom();
  setScale(before + (distance(to, other) - distance(from, other)) * 2 / game().screenWidth);
  // zoom() is read again because setScale() may have limited it. From zoom 1 to 1.2, a middle at
  // 500 shifts x by -100.
  place(x() + middle.x * (before - zoom()), y() + middle.y * (before - zoom()));
}

// A scene that is smaller than the screen stands in its corner.
void TopRollFrame::place(double x, double y) {
  moveTo(std::min(std::max(x, lowest().x), 0.0), std::min(std::max(y, lowest().y), 0.0));
}

Point TopRollFrame::lowest() const {
  return {game().screenWidth - SCENE_WIDTH * zoom(), game().screenHeight - SCENE_HEIGHT * zoom()};
}

// At an edge of the scene, the glide goes on only in the direction that is still open.
void TopRollFrame::glide() {
  using core::toInteger;
  const Point at{-x(), -y()}, way{target_.x - at.x, target_.y - at.y};
  double left =
      core::juli(toInteger(at.x), toInteger(at.y), toInteger(target_.x), toInteger(target_.y));
  // With x at its edge only the way in y counts, which gives y the full step of 40 and lets the
  // glide end though the target's x can't be reached.
  if (edgeXcount_ > 0 && edgeYcount_ == 0) left = std::abs(way.y);
  if (edgeYcount_ > 0 && edgeXcount_ == 0) left = std::abs(way.x);

  // This also catches a distance of zero before the division below.
  if (left < LAST_JUMP)
    setView(target_.x, target_.y);
  else if (setView(std::trunc(at.x + GLIDE_STEP * way.x / left),
                   std::trunc(at.y + GLIDE_STEP * way.y / left)))
    return;
  scrollTimer_.stop();
  edgeXcount_ = edgeYcount_ = 0;
}

}  // namespace frame
