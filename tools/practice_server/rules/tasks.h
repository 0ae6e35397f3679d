#pragma once

#include <string>

#include "practice_server/world.h"

namespace practice {

// Counts something that a task may ask for. Most deeds are named after their command.
void countDeed(Player& player, const std::string& deed, int times = 1);

// {"taski": ...} if a task has opened or been fulfilled since the last such news, or else {}. It is
// told once, so add it only to a reply whose handler in the client makes a task update.
Json newsOfTasks(Player& player);

}  // namespace practice
