#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/json.h"
#include "practice_server/chance.h"

// The rule of every fight. The two sides strike by turns, and within a side its living fighters.
// Life changes only as part of a blow, since a record has no other kind of line.
namespace practice {

// By the numbers of their icons. Each lasts for a few blows.
enum class Status {
  None,
  Poisoned,  // blows against him have a part of poison
  Sealed,    // he uses no tactic
  Burning,   // blows against him have a part of fire
  Chilled,   // his blows are weaker
  AttackUp,
  DefenceUp,
  DefenceBroken,
  Regenerating,
};

struct Tactic {
  int id = 0;  // 0 is the plain blow
  int cost = 0;
  double strength = 1;  // measured in plain blows, against each target
  std::size_t targets = 1;
  Status onTarget = Status::None, onSelf = Status::None;
};

struct Fighter {
  std::string id, name, face, own;
  int level = 1;
  int maxHp = 1, maxFl = 0, flRegained = 0;
  int hp = maxHp, fl = maxFl;
  double blow = 1;  // a plain blow's damage, on average
  double dodges = 7, strikesCritically = 14, reflects = 0, steals = 0;  // percents of the blows
  std::vector<Tactic> tactics{};
  std::map<Status, int> statuses{};  // each with the blows that it still lasts

  double worth(std::size_t enemies) const;  // an average action's damage, in plain blows
};

using Side = std::vector<Fighter>;

constexpr int MOST_ACTIONS = 30;  // then it is a draw

struct Fight {
  bool won = false, draw = false;
  int actions = 0;
  platform::Json record;  // as the client replays it
};

// Afterwards both sides hold only the survivors, with the life and mana that they have left.
Fight fight(Side& own, Side& others, Chance& chance);

}  // namespace practice
