#pragma once

#include <optional>

#include "features/battle/fight_modes.h"
#include "ui/blocks/tab_set.h"
#include "ui/widgets/movie.h"

namespace battle {

// The part of the battle page that shows the current stage's boss, with the buttons to challenge
// him, sweep, and go to the next stage.
class BossPanel : public ui::Block {
 public:
  BossPanel(ui::Window& page, WarState& state, FightModes& modes, WarField& field);

  void setBossInfoWin();
  void tick();    // counts down, by a second, the wait after a lost challenge
  void resume();  // corrects that wait when the application returns from the background

 private:
  void bind();
  void onSaodangUpdateNum();
  void rest(double away);
  void showRest();
  void onTiaozhanClick();
  void onZaodangClick();
  void onNextFbClick();
  void onJinNangClick();

  WarState& state_;
  FightModes& modes_;
  WarField& field_;
  ui::TabSet tabs_{owner_, "boss_tabs", {"qv_ac_588", "qv_ac_589"}, ui::TabSet::SMALL};
  display::Image* BoosImg = nullptr;
  ui::brelMovie* jnEffect = nullptr;

  std::int32_t warBossLeftTime = 0;
  // The times of the defeat that is being waited out, and of the last one that was. The server's
  // time only moves with replies, so without these a finished wait would be computed again.
  std::optional<double> restingFor_, restedFor_;  // the moments of the two defeats
};

}  // namespace battle
