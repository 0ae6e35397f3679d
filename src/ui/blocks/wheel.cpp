/*
 * Turns a pointer over a disc that stands still. `engage` makes the wheel busy by starting
 * `waiting_`, and `spinTo` swaps that wait for the running tween. If no spin comes in time, the
 * timer's own tick calls `release`.
 */
#include "ui/blocks/wheel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "display/toolkit.h"
#include "net/jconnector.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

constexpr double TURN = 2 * std::numbers::pi;

}  // namespace

Wheel::Wheel(display::Texture disc)
    : disc_(add<display::Image>(std::move(disc))),
      pointer_(add<display::Image>(picture("wheel_pointer"))),
      waiting_(every(net::JConnector::TIME_OUT, [this] { release(); })) {
  // `every` hands over a running timer, which would make a new wheel busy from the start.
  release();
  const display::Point middle{disc_.width() / 2, disc_.height() / 2};
  pointer_.setPivot(pointer_.width() / 2, pointer_.height());
  pointer_.moveTo(middle.x, middle.y);
  auto& hub = add<display::Image>(picture("wheel_hub"));
  hub.moveTo(middle.x - hub.width() / 2, middle.y - hub.height() / 2);
  addListener(turn_.finished, [this] {
    // The list is emptied before the calls, so a callback that spins again adds its `stopped` to a
    // fresh one.
    for (const auto& stopped : std::exchange(stopped_, {})) stopped();
  });
}

bool Wheel::engage() {
  if (busy() || disposed()) return false;
  waiting_.start();
  return true;
}

void Wheel::spinTo(int sector, std::function<void()> stopped) {
  if (disposed()) return;
  release();
  if (stopped) stopped_.push_back(std::move(stopped));
  const double part = double(std::clamp(sector, 0, SECTORS - 1)) / SECTORS;
  // Three whole turns come before the sector's part: sector 3 of 9 ends at 3 1/3 turns, 120
  // degrees past the top.
  turn_.restart(2s, display::curves::easeOut).turnTo(pointer_, (3 + part) * TURN);
  display::Toolkit::get().motion.attach(turn_);
}

void Wheel::otherClear() {
  // `turn_` is a member and not made by `tween`, so the component's end doesn't stop it by itself.
  display::Toolkit::get().motion.detach(turn_);
}

}  // namespace ui
