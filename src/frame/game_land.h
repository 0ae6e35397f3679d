#pragma once

#include "core/town_events.h"
#include "display/container.h"

namespace frame {

// The layer under all pages. It is empty, and hidden at first.
class GameLand final : public display::Container {
 public:
  GameLand() { setVisible(false); }

 private:
  platform::Subscription shows_ = core::ViewControl::getInstance().addEventListener(
      core::ACTIVITY_SHOW_HEAVEN, [this] { setVisible(true); });
  platform::Subscription hides_ = core::ViewControl::getInstance().addEventListener(
      core::ACTIVITY_HIDE_HEAVEN, [this] { setVisible(false); });
};

}  // namespace frame
