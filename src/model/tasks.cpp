/*
 * Keeps the task table and overlays it with the states that the server reports. Both kinds of
 * server list go through `update`, which changes the shared records, the id string and the count
 * of waiting rewards together. View events then tell the screens whether a reward waits, and they
 * are sent after the state has changed, except for the headcount event.
 */
#include "model/tasks.h"

#include "core/convert.h"
#include "core/events.h"

namespace model {

void QVTaskData::setXmlData(const PropertyRow& row) {
  constexpr std::string QVTaskData::*FIELDS[] = {
      &QVTaskData::chufa,     &QVTaskData::name,   &QVTaskData::type,        &QVTaskData::icon,
      &QVTaskData::condition, &QVTaskData::reward, &QVTaskData::description, &QVTaskData::nextid};
  id = row.key;
  // The order of `FIELDS` is the order of the row's strings. With six strings, `description` and
  // `nextid` become "undefined".
  for (std::size_t n = 0; n < std::size(FIELDS); ++n)
    this->*FIELDS[n] = n < row.strings.size() ? row.strings[n] : "undefined";
}

void QVTaskLib::setData(platform::XmlElement root) {
  for (const PropertyRow& row : readPropertyList(root)) {
    const auto task = std::make_shared<QVTaskData>();
    task->setXmlData(row);
    list[task->id] = task;
  }
}

void QVTaskLib::freedata() {
  list.clear();
  listString.clear();
  hasCompele = 0;
  bounties.clear();
}

// Stores the server's state of one task, and returns the task; null if the table lacks it.
std::shared_ptr<QVTaskData> QVTaskLib::update(const core::Fields& entry) {
  const auto found = list.find(entry.text("taskid"));
  if (found == list.end()) return nullptr;
  found->second->curStatus = entry.integer("taskstau");
  listString += "," + found->first;
  // The count only grows here, so a caller that reads a complete new list has to reset it first.
  if (found->second->curStatus == QVTaskData::DONE) ++hasCompele;
  return found->second;
}

void QVTaskLib::setTaskList(const std::vector<core::Fields>& tasks) {
  // `task` shares ownership of the record, so its id stays valid while the map drops the entry.
  for (const core::Fields& entry : tasks)
    if (const auto task = update(entry); task && task->curStatus == QVTaskData::CLAIMED)
      list.erase(task->id);
  core::send(hasCompele > 0 ? TASK_COMPLETE : TASK_REWARDS_TAKEN);
}

void QVTaskLib::reSetTaskList(const core::Fields& reply) {
  // A reply without a task list changes nothing and sends no event.
  if (!reply.has("taski")) return;
  core::send(core::HEADCOUNT_CHANGED);
  hasCompele = 0;
  listString.clear();
  for (const core::Fields& entry : reply.list("taski")) update(entry);
  if (reply.has("taskid")) {
    const auto claimed = list.find(core::toText(reply.integer("taskid")));
    // Set after the list was applied, so the claim overrides the state that the list gave. Unlike
    // at the entry, the task stays in `list`.
    if (claimed != list.end()) claimed->second->curStatus = QVTaskData::CLAIMED;
    core::send(TASK_REWARD_PAID);
    core::send(TASK_REWARDS_TAKEN);
  }
  // Sent last, so that with one reward just taken and another waiting, screens end on the waiting
  // one.
  if (hasCompele > 0) core::send(TASK_COMPLETE);
}

void registerTaskTables(Tables& tables) {
  QVTaskLib& tasks = tables.add<QVTaskLib>();
  tables.document("Game_taskxml", [&](platform::XmlElement root) { tasks.setData(root); });
}

}  // namespace model
