#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "model/friends.h"

namespace friends {

// The list, which lies in model::FriendLibQV. FRIEND_INIT_LIST follows each change of it, and every
// reply to the first two commands, even an error.
inline constexpr core::ViewEvent<> FRIEND_INIT_LIST{"Friend_INIT_LIST"};
inline constexpr core::ViewEvent<> FRIEND_APPLY_TIP{"Friend_APPLY_TIP"};  // an application waits
inline constexpr core::ViewEvent<> FRIEND_APPLY_REMOVE_TIP{"Friend_APPLY_REMOVE_TIP"};  // none
void friend_initlist();
void friend_YZinitlist();    // also fetches the state of the two aids of grain
void ZZfriend_YZinitlist();  // does the same without an event
void friend_del(const std::string& fid);
void friend_max();  // buys one more place

// Finding friends. The events carry the rows of the replies.
using Rows = std::vector<core::Fields>;
inline constexpr core::ViewEvent<const Rows&> FRIEND_TUIJIAN_LIST{"Friend_TUIJIAN_LIST"};
inline constexpr core::ViewEvent<const Rows&> FRIEND_SHENQING_LIST{"Friend_shenqing_list"};
void friend_online();  // fetches recommendations
void friend_addmsg();  // fetches the applications, sent and received
void friend_add(const std::string& otherid = "1");
enum ApplicationStatus : std::int32_t { ACCEPTED = 1, REFUSED = 2 };  // any other still waits
void friend_confirm(std::int32_t id, std::int32_t otherid, std::int32_t status);

// "friendinfo" is opened with a model::FriendData, and closes at this event.
inline constexpr core::ViewEvent<> DEL_FRIEND_HANDLER{"del_friend_handler"};
void friend_playermsg(std::int32_t otherid, const std::string& msg);
void friend_sendgift(const std::string& otherid);
void friend_gy(const std::string& fid);  // hires a friend

struct HireRequest {       // what "friendguyong" is given
  model::FriendData info;  // for a member of the guild, only the id is needed
  std::int32_t type = 0;   // 0: a friend; 1: a member of the guild

  static HireRequest read(const core::Fields& event) {  // reads a script's event
    return {model::FriendData::read(event), event.integer("type")};
  }
};

// Opens another player's page; an `otherServerid` of 0 means this server. Does nothing for the
// player's own id.
void friend_playerinfo(const std::string& otherid, std::int32_t otherServerid = 0);

struct ProfileRequest {  // what the reply gives "chakanfriendinfo"
  core::Fields data;
  std::optional<std::int32_t> type{};  // 1: he lives on another server, and can only be looked at
};

// The older town's fight with a friend.
void warFriend(const std::string& fid, double c, const std::string& m);

}  // namespace friends
