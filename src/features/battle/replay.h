#pragma once

#include "features/battle/fight_modes.h"
#include "features/battle/line_up.h"

namespace battle {

// Plays one fight after the other, by a tick a second: countdown, actions, result. An exception in
// a tick aborts only the current fight; the next one is played as usual.
class Replay {
 public:
  Replay(WarState& state, FightModes& modes, WarField& field, LineUp& lineUp, WarSpekTextItem& log)
      : state_(state), modes_(modes), field_(field), lineUp_(lineUp), log_(log) {}

  void onActionTimerTry();

 private:
  void onActionTimer();
  void fightStep();
  void play(const std::vector<ActionLine>& action);
  void interlude();
  void endPhase();
  void idleCountdown();
  void challengeCountdown();
  bool recordReady() const { return state_.fight && state_.fight->getWarData; }
  bool placeFighters();  // false: the record was faulty, and the fight has been aborted
  void begin();

  WarState& state_;
  FightModes& modes_;
  WarField& field_;
  LineUp& lineUp_;
  WarSpekTextItem& log_;

  unsigned TimeNum = 0;
  std::vector<std::string> warDataArr;  // the action lines of the fight on the field
  std::size_t actTimeNum = 0;           // the place of the next line
  bool oldDeuce = false;                // the stage just fought was a draw
};

}  // namespace battle
