/*
 * Keeps the older town's tasks, which of them the player has, and their dialogues.
 * GameTaskLib::init builds the table from XML, and setTaskList then writes the server's status and
 * progress into those same objects and puts them into my_mission. Since both lists share the
 * objects, init has to run first: a row whose task isn't in the table is passed over. MarkedTasks
 * stores for each role the ids already seen or hinted at, and decides whether a task is listed as
 * new.
 */
#include "model/town/tasks.h"

#include <algorithm>

#include "core/client_data.h"
#include "core/events.h"
#include "core/formatting.h"
#include "core/town_events.h"
#include "model/columns.h"
#include "model/jdata.h"
#include "model/records.h"

namespace model {
namespace {

// The element "tasktype" fills two fields, `tasktype` and `jiaocheng`.
constexpr Column<TaskData> TASK[] = {
    {"taskid", &TaskData::taskid},      {"title", &TaskData::title},
    {"status", &TaskData::status},      {"tasktype", &TaskData::tasktype},
    {"tasktype", &TaskData::jiaocheng}, {"getexp", &TaskData::getexp},
    {"show", &TaskData::show},          {"showbg", &TaskData::showbg},
};

constexpr Column<TaskData::Item> REWARD[] = {{"id", &TaskData::Item::id},
                                             {"count", &TaskData::Item::count}};
constexpr Column<TaskData::Goal> GOAL[] = {{"id", &TaskData::Goal::id},
                                           {"count", &TaskData::Goal::count},
                                           {"current", &TaskData::Goal::current}};
constexpr Column<TaskDialogData::Line> LINE[] = {{"dir", &TaskDialogData::Line::dir},
                                                 {"res", &TaskDialogData::Line::res},
                                                 {"des", &TaskDialogData::Line::des}};

// The lists begin with a comma, so no id is found at their very start.
bool names(std::string_view list, std::string_view id) {
  const std::size_t place = list.find(id);
  return place != std::string_view::npos && place > 0;
}

}  // namespace

std::string taskIcon(std::int32_t tasktype) {
  const bool hasItsOwn = (tasktype >= 0 && tasktype <= 4) || tasktype == 6 ||
                         (tasktype >= 8 && tasktype <= 24) || tasktype == 26 || tasktype == 31;
  // Type 25 borrows picture 24, type 30 picture 4, and the rest without their own, such as 5 or 7,
  // get "iconTask0".
  const std::int32_t picture = hasItsOwn ? tasktype : tasktype == 25 ? 24 : tasktype == 30 ? 4 : 0;
  return "iconTask" + std::to_string(picture);
}

void TaskData::setXmlData(platform::XmlElement task) {
  fillFromChildren(*this, TASK, task);
  descript = core::changeHtmlText(std::string(task.textOf("descript")));
  fillList(getitems, REWARD, task.all("getitems/item"));
  fillList(data, GOAL, task.all("data/item"));
}

void MarkedTasks::load() {
  // The role has to be set before key() is called, since key() reads it.
  role_ = JData::getInstance().getMe().info.sid;
  list_ = core::Fields(core::ClientData::getInstance().getObject(key(), false)).text("list");
}

void MarkedTasks::loadForRole() {
  // An empty `role_` differs from every sid, so the first use loads the list as well as a change
  // of role does.
  if (role_ != JData::getInstance().getMe().info.sid) load();
}

bool MarkedTasks::has(std::string_view id) {
  loadForRole();
  return names(list_, id);
}

void MarkedTasks::add(std::string_view id) {
  // Without this the id could end up in the list of the role played before. The id is then
  // appended unchecked; a caller that wants no duplicates asks has() first, as savetishiClientData
  // does.
  loadForRole();
  list_.append(",").append(id);
  core::ClientData::getInstance().setObject(key(), {{"list", list_}}, 0, false);
}

void GameTaskLib::init(platform::XmlElement root) {
  for (const platform::XmlElement& row : root.all("tasklist/task"))
    all_misson.emplace_back(std::make_shared<TaskData>())->setXmlData(row);
}

Task GameTaskLib::getTask(std::int32_t id) const {
  return findRecord(all_misson, [id](const TaskData& task) { return task.taskid == id; });
}

std::string GameTaskLib::getDataId(std::int32_t id) const {
  const Task task = getTask(id);
  return task && !task->data.empty() ? task->data.front().id : "";
}

void GameTaskLib::setTaskList(const std::vector<core::Fields>& rows) {
  my_mission.clear();
  bool announced = false;
  // Two passes over the same rows: the finished tasks go in first, the open ones after them. A
  // task that both passes take is still listed once, because list() looks for its id.
  for (const core::Fields& row : rows) {
    const Task task = getTask(row.integer("taskid"));
    const std::string status = row.text("status");
    if (!task || status == "2" || status == "0") continue;
    // A short row leaves at once, so RESET_TASK isn't sent either, and the tasks listed so far
    // remain.
    if (!update(row, task)) return;
    // Exchange returns the old value: false for the first finished task, which goes on to be
    // announced, and true for those after it.
    if (std::exchange(announced, true)) continue;
    if (task->tasktype == 0) core::send(COMPLETE_BUILD_TESK);
    core::openWindow("hztaskwin", task);
    core::send(COMPLETE_ONE_TESK, task);
  }
  for (const core::Fields& row : rows) {
    const Task task = getTask(row.integer("taskid"));
    const std::string status = row.text("status");
    if (task && status != "2" && status != "1" && !update(row, task)) return;
  }
  core::send(core::RESET_TASK);
}

// Listing happens inside the loop, so a task without goals gets its status but doesn't enter
// my_mission. The lookups below rely on this when they read data.front() of a listed task.
bool GameTaskLib::update(const core::Fields& row, const Task& task) {
  task->status = row.integer("status");
  const std::vector<core::Fields> progress = row.list("data");
  for (std::size_t n = 0; n < task->data.size(); ++n) {
    // Nothing is undone here: with two goals and one entry, the status and the first goal are
    // already written and the task is listed.
    if (n == progress.size()) return false;
    TaskData::Goal& goal = task->data[n];
    goal.current = progress[n].text("current");
    task->icon = taskIcon(task->tasktype);
    task->process = goal.current + "/" + goal.count;
    list(task);
  }
  return true;
}

void GameTaskLib::list(const Task& task) {
  if (std::ranges::find(my_mission, task->taskid, &TaskData::taskid) != my_mission.end()) return;
  // The flag is only ever raised here; a task that has been seen keeps the value it had.
  if (!oldtask_.has(std::to_string(task->taskid))) task->isnew = true;
  my_mission.push_back(task);
}

void GameTaskLib::savetishiClientData(std::string_view id) {
  if (!tishitask_.has(id)) tishitask_.add(id);
}

std::int32_t GameTaskLib::getWabaoItemId(std::string_view text) const {
  const Task task = findRecord(my_mission, [text](const TaskData& each) {
    // The commas around the id keep task 12 from matching ",123,". In ",5,12," it is found at
    // place 2, and the id of its first goal is the answer.
    return names(text, "," + std::to_string(each.taskid) + ",");
  });
  return task ? core::toInteger(task->data.front().id) : 0;
}

std::int32_t GameTaskLib::checkWarTaskItem(std::string_view text) const {
  const Task task = findRecord(my_mission, [text](const TaskData& each) {
    // Here `text` is searched for the first goal's item, not for the task, and only tasks of type
    // 2 count.
    return each.tasktype == 2 && names(text, each.data.front().id);
  });
  return task ? core::toInteger(task->data.front().id) : 0;
}

bool GameTaskLib::ishaveUp() const {
  const std::int32_t level = JData::getInstance().getMe().info.level;
  return std::ranges::any_of(my_mission, [level](const Task& task) {
    // For type 31 the first goal's count is a level: "30" matches a player at exactly level 30.
    return task->tasktype == 31 && core::toInteger(task->data.front().count) == level;
  });
}

bool GameTaskLib::iscompleteTask(std::int32_t id) const {
  // With ids 5 and 8 in the table, 4 gives true and 5 gives false. An empty table gives true for
  // any id.
  return std::ranges::all_of(all_misson, [id](const Task& task) { return task->taskid > id; });
}

void TaskDialogData::setXmlData(platform::XmlElement task) {
  id = core::toInteger(task.textOf("id"));
  num = core::toInteger(task.textOf("num"));
  pos = task.textOf("pos");
  fillList(dialogs, LINE, task.all("items/dialog"));
}

void GameTaskDialogLib::init(platform::XmlElement root) {
  list.clear();
  for (const platform::XmlElement& row : root.all("dialogs/task"))
    list.emplace_back().setXmlData(row);
}

// Goes by the task's id alone. Where a task has records for several points, getDialogbyPos tells
// them apart by `pos`.
const TaskDialogData* GameTaskDialogLib::getData(std::int32_t id) const {
  return findRecord(list, [id](const TaskDialogData& each) { return each.id == id; });
}

const TaskDialogData* GameTaskDialogLib::getDialogbyPos(std::int32_t id,
                                                        std::string_view pos) const {
  return findRecord(list,
                    [&](const TaskDialogData& each) { return each.id == id && each.pos == pos; });
}

}  // namespace model
