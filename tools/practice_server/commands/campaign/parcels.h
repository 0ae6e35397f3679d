#pragma once

#include "practice_server/world.h"

namespace practice {

// Items that a player wins while he does something else. They are meant to come by mail; here they
// come with the reward of his next fight in the campaign.
void sendParcel(Player& player, int item, int count);

}  // namespace practice
