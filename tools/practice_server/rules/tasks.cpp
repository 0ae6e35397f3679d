/*
 * Keeps each player's tasks, which go from open to done to claimed in the rows of "taski". Deeds
 * are only counted when they happen; judgeTasks later compares the counts, or the role itself,
 * with the goals. newsOfTasks judges first and then tells the list only if it differs from the
 * copy kept in "tasks_told". Levels and claimed rewards open further tasks, and a new day reopens
 * the daily ones.
 */
#include "practice_server/rules/tasks.h"

#include <algorithm>

#include "practice_server/feature.h"
#include "practice_server/lists.h"
#include "practice_server/rules/stacks.h"

namespace practice {
namespace {

enum TaskState { TASK_OPEN, TASK_DONE, TASK_CLAIMED };

// One row of the task table, with its comma-separated columns already taken apart.
struct Task {
  int opensAt;  // a level; 0 for one that follows another task
  bool daily;
  std::string counts;
  int goal;
  std::string reward;
  int next;  // 0 at the end of a chain
};

// The columns are read by place, counted from 0. "level,10" in column 0 gives opensAt 10, and
// column 4 holds what is counted and the goal, parted by a comma.
const Table<Task> TASKS({"Game_taskxml"}, [](const TableRow& row) {
  const auto opens = core::splitToKeep(row.text(0), ',');
  const auto asks = core::splitToKeep(row.text(4), ',');
  return Task{.opensAt = opens[0] == "level" ? core::toInteger(opens.at(1)) : 0,
              .daily = row.number(2) == 1,
              .counts = asks[0],
              .goal = core::toInteger(asks.at(1)),
              .reward = row.text(5),
              .next = row.number(7)};
});

// Looks in the bag and in the sockets.
int highestGem(const Json& role) {
  int highest = 0;
  for (const Stack& stack : Stacks(role.at("gems")).all)
    highest = std::max(highest, ITEMS.at(stack.item).grade);
  // The gear of the hero and that of his generals. A 0 in "bs" is a socket without a gem and has
  // no row in ITEMS.
  for (const char* gear : {"zb", "wjzb"})
    for (const Json& piece : role.at(gear))
      for (const int gem : numbersOf(piece.value("bs", "")))
        if (gem != 0) highest = std::max(highest, ITEMS.at(gem).grade);
  return highest;
}

// The thousands of a general's number are his class.
int goldenGenerals(const Json& role) {
  // 13012 / 1000 % 10 is 3, so this general counts.
  return static_cast<int>(std::ranges::count_if(role.at("wujiang"), [](const Json& general) {
    return general.at("itemid").get<int>() / 1000 % 10 >= 3;
  }));
}

// The last two digits of a tactic's number are its level.
int masteredTactics(const Json& role) {
  return static_cast<int>(std::ranges::count_if(
      role.at("jn"), [](const Json& tactic) { return tactic.at("jid").get<int>() % 100 >= 10; }));
}

// The named cases are read from the role as it stands now; any other name is a deed's counter,
// which is 0 until the deed is first done.
int progress(const Player& player, const Task& task) {
  const Json& role = player.role;
  if (task.counts == "level") return role.at("level");
  if (task.counts == "stage") return role.at("fubenid");
  if (task.counts == "generals") return static_cast<int>(role.at("wujiang").size());
  if (task.counts == "gem") return highestGem(role);
  if (task.counts == "class3") return goldenGenerals(role);
  if (task.counts == "jn_max") return masteredTactics(role);
  if (task.counts == "minelv") return role.at("minelv");
  return player.kept.at(task.daily ? "deeds_today" : "deeds").value(task.counts, 0);
}

// A task that is already listed keeps its state, so a claimed one is not opened again by this.
void openTask(Player& player, int id) {
  Json& tasks = player.role["taski"];
  if (!findRow(tasks, id, "taskid")) tasks.push_back({{"taskid", id}, {"taskstau", TASK_OPEN}});
}

// Only moves open tasks to done. One that is done stays so even if the progress falls afterwards,
// as when a gem is gone.
void judgeTasks(Player& player) {
  for (Json& entry : player.role["taski"]) {
    const Task& task = TASKS.at(entry["taskid"]);
    if (entry["taskstau"] == TASK_OPEN && progress(player, task) >= task.goal)
      entry["taskstau"] = TASK_DONE;
  }
}

// Forgetting what was told makes newsOfTasks return the whole list, changed or not.
Json allTasks(Player& player) {
  player.kept["tasks_told"] = nullptr;
  return newsOfTasks(player);
}

}  // namespace

// Daily tasks read the second counter, which NEW_DAY empties, and the others the first. No task
// changes state until the next judging.
void countDeed(Player& player, const std::string& deed, int times) {
  add(player.kept["deeds"][deed], times);
  add(player.kept["deeds_today"][deed], times);
}

Json newsOfTasks(Player& player) {
  judgeTasks(player);
  const Json& tasks = player.role["taski"];
  // Compares whole rows, so a new task and a changed state both count as news.
  if (player.kept["tasks_told"] == tasks) return Json::object();
  player.kept["tasks_told"] = tasks;
  return {{"taski", tasks}};
}

NEW_LEVEL(tasks) {
  // The level must match exactly, so a level that is passed over would leave its tasks shut.
  for (const auto& [id, task] : TASKS)
    if (task.opensAt == level) openTask(player, id);
}

NEW_DAY(tasks) {
  call.player.kept["deeds_today"] = Json::object();
  // Claimed daily tasks open again too, and need their deeds anew because the day's counts were
  // emptied first.
  for (Json& entry : call.player.role["taski"])
    if (TASKS.at(entry["taskid"]).daily) entry["taskstau"] = TASK_OPEN;
}

// The bar's badge only appears with a task update, so the first news after an entry is told again.
BEFORE(getGameData, tasks) {
  // Runs ahead of the command itself, which then finds the states up to date.
  judgeTasks(call.player);
  call.player.kept["tasks_told"] = nullptr;
}

COMMAND(s_task_list) {
  return allTasks(call.player);
}

// The client reports that the player has spoken in the world chat.
COMMAND(s_task_fy) {
  countDeed(call.player, "s_task_fy");
  return newsOfTasks(call.player);
}

// Claims a finished task: its follower opens, the goods are given, and the reply carries the gains
// with the full list.
COMMAND(s_task_reward) {
  const std::int64_t id = call.number("taskid");
  const Task& task = TASKS.need(id);
  Json* entry = findRow(call.player.role["taski"], id, "taskid");
  // Refuses a task he does not have, has not fulfilled or has already claimed, so a reward is
  // given once for each fulfilment.
  require(entry && entry->at("taskstau") == TASK_DONE);
  // Must come before openTask, which may append to the list and leave `entry` dangling.
  entry->at("taskstau") = TASK_CLAIMED;
  if (task.next != 0) openTask(call.player, task.next);

  Json reply = give(call, readGoods(task.reward)).asGains();
  // Comes after the goods, because they may fulfil another task, such as one that asks for a gem.
  reply.update(allTasks(call.player));
  reply["taskid"] = id;
  return reply;
}

}  // namespace practice
