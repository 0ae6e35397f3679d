#pragma once

#include <map>

#include "features/battle/fighter_card.h"
#include "features/battle/war_field.h"
#include "features/battle/war_state.h"

namespace battle {

// Who stands on the field, and where. The player's own card stays from fight to fight, except in
// fights between groups (`Fight::ofGroups`).
class LineUp : public ui::Block {
 public:
  using Card = QVWarCharItemWinOld;

  LineUp(ui::Window& page, WarField& field);

  // These two throw if a fighter can't be shown; the cards placed before it stay.
  std::string newWarCharItem(const Fight& fight);  // returns the enemies' names
  void stageNewWarCharItem(const Fight& fight);    // survivors keep their cards
  void stageClearOtherWarcher(bool draw);          // removes the dead; after a draw, everybody
  void clearOtherWarcher(bool groupsFollow);       // called after a fight

  Card& card(const std::string& id) const;  // throws where there is none
  // The HP to show for a recorded value. The record may assume another maximum for the player than
  // the client has, so the player's HP are shifted by the difference.
  std::int32_t shownHp(const QVWarCharData& fighter, std::int32_t recorded) const;
  void reAddToStage();
  void hideCounters();

 private:
  struct Slots {
    int own = 0, other = 0;
    void take(const QVWarCharData& data) { ++(data.onOwnSide() ? own : other); }
  };
  // How many fighters one side has left, in a fight of several stages.
  struct Counter {
    const char* label;
    std::string name{};
    std::int32_t has = 0;
  };

  Card& place(const QVWarCharData& data, Slots slots, double scale);
  void removeWhere(const std::function<bool(const Card&)>& goes);
  void showCounters(const Fight& fight);
  void write(const Counter& counter, const std::string& value);
  void onGetOneDeadFn(const std::string& side);
  static bool isPlayer(const QVWarCharData& data);

  WarField& field_;
  std::map<std::string, Card*> warCharDiction;
  std::int32_t selfHpdifference = 0;
  Counter left_{"text_left"}, right_{"text_right"};
};

}  // namespace battle
