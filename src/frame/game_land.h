#pragma once

#include "frame/town/fly_frame.h"
#include "frame/town/scene_frame.h"

namespace frame {

// The layer under all pages. It is empty, and hidden at first. It keeps the scene of the older
// town, which stands in the viewport for as long as this entry into the game lasts.
class GameLand final : public ui::Component {
 public:
  GameLand();

  SceneFrame scene;
  SceneBgTopFrame overlay;  // for whoever puts the viewport on the stage
  FlyFrame birds;

 private:
  void otherClear() override;
  void showHeaven(bool shown);
};

}  // namespace frame
