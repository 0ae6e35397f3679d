#pragma once

#include <cstdint>
#include <string>

namespace friends {

// Opens another player's profile; an `otherServerid` of 0 means this server. Does nothing for the
// player's own id.
void friend_playerinfo(const std::string& otherid, std::int32_t otherServerid = 0);

}  // namespace friends
