#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/fields.h"
#include "core/single.h"
#include "core/view_control.h"
#include "model/property_list.h"
#include "model/tables.h"

namespace model {

inline constexpr core::ViewEvent<> TASK_COMPLETE{"QVTaskCompelet"};  // a reward waits
inline constexpr core::ViewEvent<> TASK_REWARDS_TAKEN{"QVTaskLingquOver"};
inline constexpr core::ViewEvent<> TASK_REWARD_PAID{"GetTaskCompelect"};

struct QVTaskData {
  enum Status { OPEN, DONE, CLAIMED };

  std::string id;
  std::string chufa;  // its trigger; only the server evaluates this, `condition` and `nextid`
  std::string name;
  std::string type;  // "1" daily, "2" growth, "3" adventure
  std::string icon;
  std::string condition;
  std::string reward;  // "kind,id,count"
  std::string description;
  std::string nextid;
  std::int32_t curStatus = OPEN;

  void setXmlData(const PropertyRow& row);
};

// All tasks, each in the state that the server told last.
class QVTaskLib : public core::Single<QVTaskLib> {
 public:
  std::map<std::string, std::shared_ptr<QVTaskData>, std::less<>> list;
  std::string listString;       // the known ids of the server's last list: ",1001,1002"
  std::int32_t hasCompele = 0;  // how many tasks are done but not yet claimed
  std::string bounties;         // those on the notice board, as the server last told

  void setData(platform::XmlElement root);
  void freedata();

  void setTaskList(const std::vector<core::Fields>& tasks);  // called at the entry into the game
  void reSetTaskList(const core::Fields& reply);             // called after a command

 private:
  std::shared_ptr<QVTaskData> update(const core::Fields& entry);
};

void registerTaskTables(Tables& tables);

}  // namespace model
