#pragma once

#include <string>

#include "practice_server/command.h"

namespace practice {

// His friends: rows with "sid" and "hot", the intimacy. "yz1" and "yz2" are 1 in the row of one
// whom he has aided with grain today. Friendship holds both ways.
Json& friendsOf(Player& player);
Json* findFriend(Player& player, const std::string& sid);  // null where there is none

// Hires a role until 4:00, and gives the reply. His id joins `kept["hired"]` and takes one of the
// last two places of the role's "szsids". Refuses with 3 if he is hired already, with 4 for lack of
// silver, and with `full` if two are hired.
Json hire(Call& call, const std::string& sid, int full);

}  // namespace practice
