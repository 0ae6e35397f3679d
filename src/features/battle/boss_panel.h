#pragma once

#include <optional>

#include "features/battle/fight_modes.h"
#include "ui/blocks/tab_set.h"
#include "ui/widgets/movie.h"

namespace battle {

// The boss of the current stage, and what can be done about him.
class BossPanel : public ui::Block {
 public:
  BossPanel(ui::Window& page, WarState& state, FightModes& modes, WarField& field);

  void setBossInfoWin();
  void tick();    // a second of the rest after a lost challenge
  void resume();  // the application is back

 private:
  void bind();
  void onSaodangUpdateNum();
  void rest(double away);
  void showRest();
  void onTiaozhanClick();
  void onZaodangClick();
  void onNextFbClick();
  void onJinNangClick();
  void write(const char* id, const std::string& text);

  WarState& state_;
  FightModes& modes_;
  WarField& field_;
  ui::TabSet tabs_{owner_, "boss_tabs", {"qv_ac_588", "qv_ac_589"}, ui::TabSet::SMALL};
  display::Image* BoosImg = nullptr;
  ui::brelMovie* jnEffect = nullptr;

  std::int32_t warBossLeftTime = 0;
  // The server's time moves only with its replies, so by that a rest could begin again.
  std::optional<std::int32_t> restingFor_, restedFor_;  // the moment of a defeat
  bool is_daodang = false;                              // a sweep awaits its reply
};

}  // namespace battle
