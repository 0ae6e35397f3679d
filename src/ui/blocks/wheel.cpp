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
constexpr double PRIZES_OUT = 0.68;  // how far out on the radius

double angleOf(int sector) {
  return TURN * std::clamp(sector, 0, Wheel::SECTORS - 1) / Wheel::SECTORS;
}

}  // namespace

Wheel::Wheel(display::Texture disc)
    : disc_(add<display::Image>(disc ? std::move(disc) : picture("wheel_disc"))),
      pointer_(add<display::Image>(picture("wheel_pointer"))),
      waiting_(every(net::JConnector::TIME_OUT, [this] { release(); })) {
  release();
  const display::Point middle{disc_.width() / 2, disc_.height() / 2};
  prizes_.moveTo(middle.x, middle.y);
  pointer_.setPivot(pointer_.width() / 2, pointer_.height());
  pointer_.moveTo(middle.x, middle.y);
  auto& hub = add<display::Image>(picture("wheel_hub"));
  hub.moveTo(middle.x - hub.width() / 2, middle.y - hub.height() / 2);
  addListener(turn_.finished, [this] {
    for (const auto& stopped : std::exchange(stopped_, {})) stopped();
  });
}

display::DisplayObject& Wheel::place(int sector, std::unique_ptr<DisplayObject> prize) {
  const double out = disc_.width() / 2 * PRIZES_OUT, angle = angleOf(sector);
  const display::Rect box = prize->bounds();
  prize->moveTo(prize->x() - box.x - box.width / 2 + out * std::sin(angle),
                prize->y() - box.y - box.height / 2 - out * std::cos(angle));
  return prizes_.add(std::move(prize));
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
  turn_.restart(2s, display::curves::easeOut).turnTo(pointer_, 3 * TURN + angleOf(sector));
  display::Toolkit::get().motion.attach(turn_);
}

void Wheel::otherClear() {
  display::Toolkit::get().motion.detach(turn_);
}

}  // namespace ui
