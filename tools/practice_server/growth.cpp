/*
 * Raises a role by its experience and keeps the state of its tasks. Levels are climbed one at a
 * time, because each has its own price, attribute growth, places and tasks that open at it. Deeds
 * are counted in `kept`, while level and stage are read from the role itself. newsOfTasks belongs
 * after the changes of a command, since it is what marks tasks as fulfilled.
 */
#include "practice_server/growth.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"
#include "practice_server/tables.h"

namespace practice {
namespace {

// An attribute grows as (level + 7) to this power, by its place. The campaign's recipe measures the
// bosses by the last of them.
constexpr double GROWTH[] = {0,   0,   2.2, 1.8, 0, 0, 1.8, 1.8, 1.8, 1.1, 1.8, 1.7, 1.7,
                             1.7, 1.7, 1.7, 0,   0, 0, 0,   2.2, 2.2, 2.2, 2.2, 2.84};

// Takes the level up first, so the factor leads from the old level to the new one. On reaching
// level 10, 1000 at power 1.8 is multiplied by (17/16)^1.8 and becomes 1115. Each result is
// rounded and stored, and the next level builds on it.
void riseOneLevel(Json& role) {
  add(role["level"], 1);
  const int level = role["level"];
  std::vector<std::string> values = core::splitToKeep(role["abt"].get<std::string>(), ',');
  std::string grown;
  for (std::size_t n = 0; n < values.size(); ++n) {
    // Values with power 0, or beyond the table, keep their text unchanged.
    if (n < std::size(GROWTH) && GROWTH[n] != 0)
      values[n] = std::to_string(
          std::lround(core::toReal(values[n]) * std::pow((level + 7.0) / (level + 6), GROWTH[n])));
    grown += (n ? "," : "") + values[n];
  }
  role["abt"] = grown;

  // The minimum is 2 at level 20 and 3 at level 40; a place count that is already higher stays.
  if (level == 20 || level == 40)  // one more place for a general, and for an adviser
    for (Json& places : role["wjopos"]) places = std::max(places.get<int>(), 1 + level / 20);
  for (const auto& [id, task] : tables().tasks)
    if (task.opensAt == level &&
        std::ranges::none_of(role["taski"], [&](const Json& has) { return has["taskid"] == id; }))
      role["taski"].push_back({{"taskid", id}, {"taskstau", 0}});
}

// A deed that was never counted stands at 0, but `deeds` itself must exist.
int progress(const Player& player, const std::string& counts) {
  if (counts == "level") return player.role.at("level");
  if (counts == "stage") return player.role.at("fubenid");
  return player.kept.at("deeds").value(counts, 0);
}

}  // namespace

int attribute(const Player& player, Attribute which) {
  const std::string& list = player.role.at("abt").get_ref<const std::string&>();
  return core::toInteger(core::split(list, ',').at(static_cast<std::size_t>(which)));
}

void add(Json& counter, std::int64_t amount) {
  counter = (counter.is_null() ? 0 : counter.get<std::int64_t>()) + amount;
}

// Each level's price is taken off and the rest carries over. With prices of 100 and 150 for levels
// 1 and 2, 260 points lift level 1 to level 3 and leave 10. At the last level of the table,
// experience just piles up.
Json gainExperience(Player& player, std::int64_t amount) {
  Json& role = player.role;
  const auto& levels = tables().levels;
  const int before = role["level"];
  add(role["exp"], amount);
  for (int level = before; levels.contains(level + 1) && role["exp"] >= levels.at(level); ++level) {
    add(role["exp"], -levels.at(level));
    riseOneLevel(role);
  }
  if (role["level"] == before) return Json::object();
  return {{"curlevel", role["level"]},
          {"curexp", role["exp"]},
          {"abt", role["abt"]},
          {"wjopos", role["wjopos"]},
          {"wjpos", role["wjpos"]}};
}

void countDeed(Player& player, const std::string& deed) {
  add(player.kept["deeds"][deed], 1);
}

Json newsOfTasks(Player& player) {
  Json& tasks = player.role["taski"];
  // Only a task at 0 moves to 1, so one in another state is left alone.
  for (Json& entry : tasks) {
    const Task& task = tables().tasks.at(entry["taskid"]);
    if (entry["taskstau"] == 0 && progress(player, task.counts) >= task.goal) entry["taskstau"] = 1;
  }
  // Compares with a copy of the list as last told, so any change to it is reported once.
  if (player.kept["tasks_told"] == tasks) return Json::object();
  player.kept["tasks_told"] = tasks;
  return {{"taski", tasks}};
}

}  // namespace practice
