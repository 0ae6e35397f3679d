#pragma once

namespace tasks {

void send_task_word();  // the player has spoken to the world; the server hears of it once an entry

}  // namespace tasks
