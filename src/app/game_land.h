/*
 * Declares view events that carry no data, and a container whose visibility two of them switch
 * through the shared ViewControl.
 */
#pragma once

#include "core/view_control.h"
#include "display/container.h"

namespace app {

inline constexpr core::ViewEvent<> SCENE_FRAME_CHANGE{"SceneFrameChange"};
inline constexpr core::ViewEvent<> ACTIVITY_FRAME_CHANGE{"ActivityFrameChange"};
inline constexpr core::ViewEvent<> SCENE_FB_CHANGE{"SceneFBChange"};
inline constexpr core::ViewEvent<> ACTIVITY_SHOW_HEAVEN{"ActivityShowHeaven"};
inline constexpr core::ViewEvent<> ACTIVITY_HIDE_HEAVEN{"ActivityHideHeaven"};

// The layer under all pages. It is empty, and hidden at first.
class GameLand final : public display::Container {
 public:
  GameLand() { setVisible(false); }

 private:
  // Both subscriptions are members, so the handlers, which capture `this`, end with the layer. The
  // ViewControl must exist before it.
  platform::Subscription shows_ = core::ViewControl::getInstance().addEventListener(
      ACTIVITY_SHOW_HEAVEN, [this] { setVisible(true); });
  platform::Subscription hides_ = core::ViewControl::getInstance().addEventListener(
      ACTIVITY_HIDE_HEAVEN, [this] { setVisible(false); });
};

}  // namespace app
