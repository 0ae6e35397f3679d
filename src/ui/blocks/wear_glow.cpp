/*
 * Plays a loop of frames over a cell, on a timer that lives from being seen. `draw` notes that the
 * glow is in sight and starts the timer; each tick then moves to the next frame and asks for a
 * redraw. A tick that finds `seen_` still false stops the timer, and the next drawing in sight
 * starts it again.
 */
#include "ui/blocks/wear_glow.h"

#include <utility>

#include "core/formatting.h"
#include "core/public_data.h"
#include "display/painter.h"
#include "display/toolkit.h"
#include "resources/res_lib.h"

namespace ui {
namespace {

constexpr double OVERHANG = 10.0 / 150;  // the frames reach 10 points beyond a cell of 150

}  // namespace

// A cell of 150 by 150 gives a place from -10 to 160 each way, 170 points long.
WearGlow::WearGlow(double width, double height)
    : place_{-width * OVERHANG, -height * OVERHANG, width * (1 + 2 * OVERHANG),
             height * (1 + 2 * OVERHANG)},
      timer_(display::Toolkit::get().timers,
             std::chrono::milliseconds{core::PublicData::getInstance().wear_effect_speed},
             [this] { tick(); }) {
  setTouchable(false);
}

void WearGlow::show(std::int32_t enhancement) {
  std::string effect = core::getWearEffect(enhancement);
  if (effect == effect_) return;
  effect_ = std::move(effect);
  frames_.clear();
  if (!effect_.empty()) frames_ = resources::ResLib::getInstance().getTextures("effect", effect_);
  redraw();
}

void WearGlow::draw(display::Painter& painter) const {
  if (frames_.empty() || !painter.shows(place_)) return;
  // `frame_` isn't reset when the effect changes, so the remainder keeps it inside a shorter list.
  painter.picture(frames_[frame_ % frames_.size()], place_);
  painter.ifSeen(place_, [this] {
    seen_ = true;
    timer_.start();
  });
}

void WearGlow::tick() {
  if (!std::exchange(seen_, false)) return timer_.stop();
  ++frame_;
  redraw();
}

}  // namespace ui
