#pragma once

#include "actions/command.h"
#include "features/battle/war_field.h"
#include "features/battle/war_state.h"

namespace battle {

// How each kind of fight begins, where its record comes from, and how its rewards arrive. `Replay`
// decides what happens at which tick.
class FightModes : public ui::Block {
 public:
  FightModes(ui::Window& page, WarState& state, WarField& field, WarSpekTextItem& log);

  // Starts a fight, replacing whichever one is running or waiting.
  void StarOtherWar(FightKind kind, const core::Fields& data = {});
  platform::Signal<FightKind> started;  // sent after one of core/war_events.h has started a fight

  void onGetnextWarClick();  // fetches the next fight's record, unless a request is under way
  void settle(const std::shared_ptr<Fight>& fight);  // gives its end text and rewards, only once
  platform::Signal<> quickBattleOpened;              // a reward has unlocked quick battles

  // Abort the fight without a result, and return to the idle fight. `fail` also reports the fault
  // to the server, but only the first one of an entry.
  void ResGetWarData();
  void fail(const std::string& what, const std::string& cause = "");

 private:
  using Held = std::shared_ptr<Fight>;

  actions::Command requestFor(const Fight& fight) const;
  void onGetNextWarDataFn(const Held& fight, const net::Reply& reply);
  void setAside(const Held& fight, const net::Reply& reply);
  void refused(const net::Reply& reply);
  net::Reply cannedRecord(const Fight& fight) const;
  static void take(Fight& fight, const net::Reply& record);
  void apply(Fight& fight, const net::Reply& record);
  void giveUp(const Held& fight);
  void NeedGetDataFn(const Held& fight);
  void onNeedGetDataFn(const Fight& fight, const net::Reply& reply);
  void writeEndText(const Fight& fight, const net::Reply& rewards);

  WarState& state_;
  WarField& field_;
  WarSpekTextItem& log_;

  bool getWarDataIng = false;  // only one request runs at a time
  net::Reply selfData;         // the last idle record, which the server may ask to be shown again
  std::int32_t warres = 1;     // the last record was won (1) or lost (2)
  // 2 asks the server for a new idle fight in place of a repeat of the last: `isnew` after the
  // player's attributes have changed, `refreshWarOn` after the stage has. Otherwise they are 1.
  std::int32_t isnew = 1, refreshWarOn = 1;
  bool hasSendError = false;
};

}  // namespace battle
