/*
 * Stores the end of a half-second pause on the toolkit's clock and fades the object in from 0.3
 * over the same time; lasts() compares the clock with that end.
 */
#include "ui/widgets/changeover.h"

#include "display/motion.h"
#include "display/stage.h"
#include "display/toolkit.h"

namespace ui {

bool Changeover::begin(display::DisplayObject& object) {
  constexpr auto LENGTH = std::chrono::milliseconds{500};
  // A refusal leaves end_ alone, so a pause already running goes on.
  if (!object.isShown() || object.stage()->telling()) return false;
  display::Toolkit& toolkit = display::Toolkit::get();
  end_ = toolkit.clock.now() + LENGTH;
  object.setAlpha(0.3);
  auto fade = std::make_unique<display::Tween>(LENGTH);
  fade->fadeTo(object, 1);
  toolkit.motion.attach(std::move(fade));
  return true;
}

bool Changeover::lasts() const {
  return display::Toolkit::get().clock.now() < end_;
}

}  // namespace ui
