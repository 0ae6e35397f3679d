#pragma once

namespace tasks {

void send_task_word();  // reports a line in the world chat for its task, once per entry

}  // namespace tasks
