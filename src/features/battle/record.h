#pragma once

// The server decides a fight and sends it whole, as a battle record. Its "warchar" has a row for
// each fighter and its "warLog" a line for each blow; the id "0" is the player in both.

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"

namespace battle {

struct QVWarCharData {
  std::string id;  // for a monster: its id in the table, then "g" and a number
  std::string name;
  std::string userFace;
  std::string leve;
  std::string own;  // "self", "other", "monster" or "boss"
  std::int32_t curHp = 0, curFl = 0, maxHp = 0, maxFl = 0;

  void setData(std::string_view row);
  static QVWarCharData ofThePlayer();  // from the player's record, with full HP and mana

  bool onOwnSide() const { return own == "self"; }
  bool isMonster() const { return own == "monster" || own == "boss"; }
};

// What an action does to the one who acts ...
struct Strike {
  std::int32_t hpAfter = 0, flAfter = 0;  // `flAfter` doesn't include `restoreFl`
  std::int32_t restoreHp = 0, restoreFl = 0;
  std::int32_t reflected = 0, lifeSteal = 0, gain = 0;
  std::string status{};  // ids joined by "_"
};

// ... and to one of his targets.
struct Hit {
  std::int32_t hpAfter = 0, flAfter = 0;
  std::int32_t damage = 0;  // the whole damage; 0 is a miss
  double critical = 1;
  std::string status{};
  std::int32_t poison = 0, fire = 0, water = 0;  // parts of the damage
};

struct ActionLine {
  std::string attacker, target;
  std::int32_t skill = 0;    // 0: a plain attack
  std::int32_t targets = 0;  // the action has one line for each target, from this one on
  Strike strike;
  Hit hit;

  ActionLine(std::string_view line, const std::string& playerId);
};

// Reads the action that begins at the first of `lines`. Throws if some of its lines are missing.
std::vector<ActionLine> readAction(std::span<const std::string> lines, const std::string& playerId);

std::vector<std::string> fighterRows(const core::Fields& record);

}  // namespace battle
