#pragma once

#include "actions/command.h"
#include "features/battle/war_field.h"
#include "features/battle/war_state.h"

namespace battle {

// How each kind of fight begins, where its record comes from, and how its rewards arrive. What
// happens at which tick is the replay's business.
class FightModes : public ui::Block {
 public:
  FightModes(ui::Window& page, WarState& state, WarField& field, WarSpekTextItem& log);

  // The newest start wins, whatever is going on.
  void StarOtherWar(FightKind kind, const core::Fields& data = {});
  platform::Signal<FightKind> started;  // by an event

  void onGetnextWarClick();  // gets the record of the fight that is due, unless that is under way
  void settle(const std::shared_ptr<Fight>& fight);  // its end text and its rewards, once
  platform::Signal<> quickBattleOpened;              // by the stage that a reward names

  // Back to the idle fight, without a result. The server hears of the first fault only.
  void ResGetWarData();
  void fail(const std::string& what, const std::string& cause = "");

 private:
  using Held = std::shared_ptr<Fight>;

  actions::Command requestFor(const Fight& fight) const;
  void onGetNextWarDataFn(const Held& fight, const net::Reply& reply);
  void setAside(const Held& fight, const net::Reply& reply);
  void refused();
  net::Reply cannedRecord(const Fight& fight) const;
  static void take(Fight& fight, const net::Reply& record);
  void apply(Fight& fight, const net::Reply& record, const net::Reply& reply);
  void giveUp(const Held& fight);
  void NeedGetDataFn(const Held& fight);
  void onNeedGetDataFn(const Fight& fight, const net::Reply& reply);
  void writeEndText(const Fight& fight, const net::Reply& rewards);

  WarState& state_;
  WarField& field_;
  WarSpekTextItem& log_;

  bool getWarDataIng = false;  // one request at a time
  net::Reply selfData;         // the last idle record, which the server may ask to be shown again
  std::int32_t warres = 1;     // the last record was won (1) or lost (2)
  // 2: the server is to fight anew, since the player has changed; since his stage has.
  std::int32_t isnew = 1, refreshWarOn = 1;
  bool hasSendError = false;
};

}  // namespace battle
