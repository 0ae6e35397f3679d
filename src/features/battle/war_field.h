#pragma once

#include "platform/clock.h"
#include "ui/blocks/block.h"
#include "ui/blocks/picture_file.h"

namespace battle {

// The upper part of the battle page: the maps, the title, and what lies over the fighters.
class WarField : public ui::Block {
 public:
  explicit WarField(ui::Window& page);

  display::Container& ground() const { return *owner_.ui<ui::BrelPanel>("panel_warbg"); }

  // Everything on the field moves by this clock. While the page is hidden, the clock is detached
  // from the frames and `catchUp` advances it once a tick, so that the client can sleep from one
  // tick to the next.
  display::MotionClock juggler;
  void setWatched(bool watched);
  void catchUp();

  void stageName(const std::string& name);
  void showCurrentStage();  // writes the stage as the title

  void giveUp(double foot);  // leaves so much of its height to the log; the title moves up

  void showSearch(int left);
  void hideSearch() { search_->setVisible(false); }
  void showStart() { fade(WarImgTween, *StartImg, ui::Duration{0}); }
  void showResult(bool won);

  // Before any fight but the idle one: its map, and over that a dark cover with a countdown.
  void beginChallenge();
  void showDigit(int digit);
  void liftCover();
  void dropCover();  // takes the dark cover away at once
  void removeBossMapBg();

 private:
  void bind();
  void loadMapBg();
  void loadMapBg2();
  void loadBossMapBg();
  display::Image& addOverlay(const char* picture, double x, double y);
  void fade(display::Tween& tween, display::DisplayObject& picture, ui::Duration hold);
  void raise(display::DisplayObject& overlay);

  display::Container *maps_ = nullptr, *search_ = nullptr;
  ui::PictureFile bg_loader;
  display::Watch<display::Image> war_Bossbg;
  display::Image* background2 = nullptr;
  display::Text* souzuoText = nullptr;
  display::Quad* BlackQu = nullptr;
  display::Image *StartImg = nullptr, *WinImg = nullptr, *LoseImg = nullptr;
  display::Image *tiaozhanImg = nullptr, *tiaozhanNum = nullptr;
  display::Tween WarImgTween, WinTween, BlackQuTween, tiaozhanImgTween;
  ui::Duration caughtUp_{0};
};

}  // namespace battle
