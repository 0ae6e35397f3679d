#pragma once

#include "features/battle/boss_panel.h"
#include "features/battle/chat.h"
#include "features/battle/replay.h"
#include "ui/game_window.h"

namespace battle {

// The battle page. It is made once for an entry into the game and fights from then on, whether or
// not it is seen; closing it only hides it.
class QVWarWindowOld final : public ui::GameNewWindow {
 public:
  QVWarWindowOld();

  void setData(const core::Fields& data);  // "infotypa" is the channel to show
  void show() override;
  void hideui();

  const WarState& state() const { return state_; }
  const WarSpekTextItem& log() const { return warspkLis; }

 private:
  enum class Hint { None, Challenge, QuickBattle };

  void onInitUIComplete() override;
  void reSetScalingWin() override;
  void remove_stage_handler() override { remove_win(); }
  void remove_win();
  void bindButtons();
  void tick();
  void select(Channel channel);
  void selectBy(const core::Fields& data);
  void onOpenWARFn(const core::Fields& data);
  void takeAverages();
  void onChangeClick() const;
  void showHint(Hint hint);

  WarState state_;
  WarSpekTextItem warspkLis;
  WarField field_{*this};
  LineUp lineUp_{*this, field_};
  FightModes modes_{*this, state_, field_, warspkLis};
  Replay replay_{state_, modes_, field_, lineUp_, warspkLis};
  BossPanel boss_{*this, state_, modes_, field_};
  Chat chat_{*this, field_, warspkLis};

  ui::Mark* ZPImag = nullptr;
  Hint hint_ = Hint::None;
  display::Watch<ui::Component> guide_;  // the hint, while it is on the stage
};

using QVWarAndroidWindowOld = QVWarWindowOld;

}  // namespace battle
