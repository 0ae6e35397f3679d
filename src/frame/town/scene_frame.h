#pragma once

#include <cstdint>
#include <optional>

#include "resources/loaders.h"
#include "ui/component.h"

namespace frame {

// The picture behind the older town.
class SceneFrame final : public ui::Component {
 public:
  void makeMyView();  // shows the map of the player who is being looked at, if he has one
  void free();

 private:
  void otherClear() override { free(); }
  void load();

  std::int32_t bgid_ = -1;
  std::optional<resources::BinaryLoader> loader_;
  bool loading_ = false;
};

// Two swaying trees in the corners of the screen, in front of the town. They come with the stage.
class SceneBgTopFrame final : public ui::Component {
 public:
  SceneBgTopFrame();

  void loadBackground();  // a picture over the whole screen

 private:
  void onAdded() override;
  void otherClear() override { loader_.dispose(); }

  resources::ResLoader loader_;
};

}  // namespace frame
