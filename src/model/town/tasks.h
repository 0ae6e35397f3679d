#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/fields.h"
#include "core/single.h"
#include "core/view_control.h"
#include "platform/xml.h"

namespace model {

// A task of the older town. Those of today are QVTaskData.
struct TaskData {
  struct Item {
    std::string id, count;
  };
  struct Goal {
    std::string id, count, current;
  };

  std::int32_t taskid = 0;
  std::string title, descript;
  std::int32_t status = 0;  // as the server tells it: 0 open, 1 finished, 2 gone
  std::string process;      // its last goal's progress: "2/5"
  std::int32_t tasktype = 0;
  std::string icon;
  std::int32_t jiaocheng = -1;  // which guide it belongs to
  std::int32_t getexp = 0;
  std::vector<Item> getitems;  // its rewards
  std::vector<Goal> data;
  bool isnew = false;     // the player hasn't opened it yet
  std::int32_t show = 0;  // 0: not in the tool bar, 1: there with `showbg`, else with its icon
  std::string showbg;

  void setXmlData(platform::XmlElement task);
};
using Task = std::shared_ptr<TaskData>;

std::string taskIcon(std::int32_t tasktype);

inline constexpr core::ViewEvent<> COMPLETE_BUILD_TESK{"COMPLETE_BUILD_TESK"};
inline constexpr core::ViewEvent<const Task&> COMPLETE_ONE_TESK{"COMPLETE_ONE_TESK"};

// Tasks that the player has seen or been told of. The device keeps such a list for each role.
class MarkedTasks {
 public:
  explicit MarkedTasks(std::string name) : name_(std::move(name)) {}

  void load();
  bool has(std::string_view id);  // parts of an id count: with task 123 it also has 12
  void add(std::string_view id);

 private:
  void loadForRole();
  std::string key() const { return *role_ + name_; }

  const std::string name_;
  std::optional<std::string> role_;  // whose list this is
  std::string list_;                 // ",12,123"
};

// The older town's tasks, and which of them the player has. No document comes with the client.
class GameTaskLib : public core::Single<GameTaskLib> {
 public:
  GameTaskLib() : Single("Create DayMissionLib Faild!") {}

  std::vector<Task> all_misson;
  std::vector<Task> my_mission;  // those finished come first

  void init(platform::XmlElement root);  // adds to those that it has
  std::size_t total() const { return all_misson.size(); }
  Task getTask(std::int32_t id) const;  // null where there is none
  std::string getDataId(std::int32_t id) const;

  // Replaces the listed tasks, and sends RESET_TASK. The first finished one is announced. A row
  // with too few entries ends the update where it stands.
  void setTaskList(const std::vector<core::Fields>& rows);

  void loadClientData() { oldtask_.load(); }
  void saveClientData(std::string_view id) { oldtask_.add(id); }  // the player has seen the task
  void loadtishiClientData() { tishitask_.load(); }
  void savetishiClientData(std::string_view id);
  bool getTishi(std::string_view id) { return !tishitask_.has(id); }  // is a hint due?

  // The item that a listed task asks for, if `text` names the task (",12,") or the item. 0: none.
  std::int32_t getWabaoItemId(std::string_view text) const;
  std::int32_t checkWarTaskItem(std::string_view text) const;

  bool ishaveUp() const;                       // a listed task asks for the player's level
  bool iscompleteTask(std::int32_t id) const;  // every task of the table comes after this one

 private:
  bool update(const core::Fields& row, const Task& task);  // false: the row is too short
  void list(const Task& task);

  MarkedTasks oldtask_{"localtaskdata"}, tishitask_{"localtaskdatatishi"};
};

// What is said at some point of a task.
struct TaskDialogData {
  struct Line {
    std::string dir, res, des;
  };

  std::int32_t id = 0;  // the task's id
  std::int32_t num = 0;
  std::vector<Line> dialogs;
  std::string pos;  // "start": when the task is first opened

  std::size_t total() const { return dialogs.size(); }
  void setXmlData(platform::XmlElement task);
};

class GameTaskDialogLib : public core::Single<GameTaskDialogLib> {
 public:
  std::vector<TaskDialogData> list;

  void init(platform::XmlElement root);  // replaces all that it held
  std::size_t total() const { return list.size(); }
  const TaskDialogData* getData(std::int32_t id) const;  // null where there is none
  const TaskDialogData* getDialogbyPos(std::int32_t id, std::string_view pos) const;
};

}  // namespace model
