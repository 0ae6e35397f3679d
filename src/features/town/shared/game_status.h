#pragma once

#include <optional>
#include <string>

#include "core/town_events.h"
#include "features/town/shared/small_widgets.h"
#include "model/town/tasks.h"
#include "resources/loaders.h"
#include "ui/component.h"
#include "ui/widgets/button.h"
#include "ui/widgets/hints.h"
#include "ui/widgets/movie.h"

namespace town {

// The older town's status bar, with the tool bar in it. The game makes one for each entry and never
// puts it on the stage: only the gallery shows one. Until it comes onto the stage it is empty, and
// costs nothing but three listeners.
class GameStatus final : public ui::Component {
 public:
  GameStatus();

  void showHint(const std::string& direction = "down");  // shows the guide's arrow
  void hideHint();
  void level_hideHint();
  void onCountChange();  // shows the player's figures

 private:
  void onAdded() override;
  void loadInfoBar();
  void addButtons();
  void addGift();
  void addTexts();
  void addExperience();
  void listen();

  void showFace();
  void showWhole(bool shown);
  void hintBelowMission(display::Watch<ui::HintEffect>& hint, const std::string& direction,
                        double distance);
  void onTaskCompleted(const model::Task& task);
  void onGuideChanged();
  void onLevelHint();

  void offerGift(const core::GiftTime& gift);
  void tick();

  display::Container* panel_ = nullptr;  // all but the tool bar and the hints
  std::optional<resources::BinaryLoader> loader_;
  display::Image* face_ = nullptr;
  display::Image* vip_ = nullptr;
  ui::BrelNewButton* mission_ = nullptr;
  ui::BrelNewButton* daily_ = nullptr;
  ui::BrelNewButton* gift_ = nullptr;
  ui::brelMovie* glow_ = nullptr;
  ui::BrelNewText* left_ = nullptr;  // the time until the gift
  ui::BrelNewText* coin_ = nullptr;
  ui::BrelNewText* money_ = nullptr;
  ui::BrelNewText* name_ = nullptr;
  ui::BrelNewText* level_ = nullptr;
  ui::BrelNewText* pickup_ = nullptr;
  PercentBar* exp_ = nullptr;
  display::Watch<ui::HintEffect> guideHint_, levelHint_;
  platform::Timer* timer_ = nullptr;
  double count_ = 0;  // seconds until the gift
};

}  // namespace town
