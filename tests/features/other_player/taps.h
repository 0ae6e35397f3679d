#pragma once

#include <string>

#include "features/friends/commands.h"
#include "platform/json.h"
#include "support/play/play.h"

namespace other_player_taps {

inline constexpr const char* PAGE = "chakanfriendinfo";

// Opens the page of another player, who is like oneself but for these members.
inline void lookAtADouble(Play& play, const platform::Json& members = platform::Json::object()) {
  platform::Json info = play.serverRecord().json();
  info["sid"] = "9";
  info.update(members);
  play.answerNext("getuserinfo", platform::Json{{"ret", 0}, {"info", info}}.dump());
  friends::friend_playerinfo("9", 0);
  play.settle();
}

}  // namespace other_player_taps
