#pragma once

#include <cstdint>
#include <string>

namespace friends {

// Opens another player's page; he lives on this server unless one is named. Nothing for oneself.
void friend_playerinfo(const std::string& otherid, std::int32_t otherServerid = 0);

}  // namespace friends
