#include "features/tasks/commands.h"

#include <utility>

#include "actions/steps.h"
#include "model/tasks.h"

namespace tasks {

using namespace actions;

void send_task_word() {
  if (std::exchange(model::JData::getInstance().is_msg_task, true)) return;
  Command("s_task_fy").done(tell(model::TASK_REWARD_PAID)).done(taskUpdate).send();
}

}  // namespace tasks
