#include "practice_server/rules/tasks.h"

#include "practice_server/lists.h"
#include "practice_server/rules/growth.h"
#include "practice_server/tables.h"

namespace practice {
namespace {

struct Task {
  int opensAt;  // a level; 0 for one that follows another task
  std::string counts;
  int goal;
};

const Table<Task> TASKS({"Game_taskxml"}, [](const TableRow& row) {
  const auto opens = core::splitToKeep(row.text(0), ',');
  const auto asks = core::splitToKeep(row.text(4), ',');
  return Task{.opensAt = opens[0] == "level" ? core::toInteger(opens.at(1)) : 0,
              .counts = asks[0],
              .goal = core::toInteger(asks.at(1))};
});

int progress(const Player& player, const std::string& counts) {
  if (counts == "level") return player.role.at("level");
  if (counts == "stage") return player.role.at("fubenid");
  return player.kept.at("deeds").value(counts, 0);
}

}  // namespace

NEW_LEVEL(tasks) {
  Json& open = player.role["taski"];
  for (const auto& [id, task] : TASKS)
    if (task.opensAt == level && !findRow(open, id, "taskid"))
      open.push_back({{"taskid", id}, {"taskstau", 0}});
}

void countDeed(Player& player, const std::string& deed, int times) {
  add(player.kept["deeds"][deed], times);
}

Json newsOfTasks(Player& player) {
  Json& tasks = player.role["taski"];
  for (Json& entry : tasks) {
    const Task& task = TASKS.at(entry["taskid"]);
    if (entry["taskstau"] == 0 && progress(player, task.counts) >= task.goal) entry["taskstau"] = 1;
  }
  if (player.kept["tasks_told"] == tasks) return Json::object();
  player.kept["tasks_told"] = tasks;
  return {{"taski", tasks}};
}

}  // namespace practice
