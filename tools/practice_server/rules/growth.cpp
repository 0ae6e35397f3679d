#include "practice_server/rules/growth.h"

#include <algorithm>

#include "practice_server/lists.h"
#include "practice_server/rules/attributes.h"
#include "practice_server/tables.h"

namespace practice {
namespace {

// The experience that fills each level.
const Table<int> LEVELS({"Game_upgradeexpconfig"},
                        [](const TableRow& row) { return row.number(1); });

}  // namespace

// Levels 20 and 40 each open one more place for a general and one for an adviser.
NEW_LEVEL(places) {
  if (level != 20 && level != 40) return;
  for (Json& places : player.role["wjopos"]) places = std::max(places.get<int>(), 1 + level / 20);
}

Json gainExperience(Player& player, std::int64_t amount) {
  Json& role = player.role;
  const int before = role["level"];
  add(role["exp"], amount);
  for (int level = before; LEVELS.contains(level + 1) && role["exp"] >= LEVELS.at(level); ++level) {
    add(role["exp"], -LEVELS.at(level));
    role["level"] = level + 1;
    NewLevel::run(player, level + 1);
  }
  if (role["level"] == before) return Json::object();
  return {{"curlevel", role["level"]},
          {"curexp", role["exp"]},
          {"abt", abt(player)},
          {"wjopos", role["wjopos"]},
          {"wjpos", role["wjpos"]}};
}

}  // namespace practice
