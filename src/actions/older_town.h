#pragma once

#include <string>
#include <vector>

#include "core/fields.h"
#include "core/view_control.h"

namespace actions {

// How the older town fetched its data, and visited friends. No screen of today sends these.

// The rows of the replies, for the features that store friends and gifts.
inline constexpr core::ViewEvent<const std::vector<core::Fields>&> FRIEND_ROWS{"friend_rows"};
inline constexpr core::ViewEvent<const std::vector<core::Fields>&> GIFT_ROWS{"gift_rows"};
inline constexpr core::ViewEvent<> FRIEND_FRAME_CHANGE{"FriendFrameChange"};
inline constexpr core::ViewEvent<const platform::Json&> GM_DATA_CHANGE{"GMDATAChange"};

void getCharRace(const std::string& data);
void getJSFirends(const std::string& jsdata);  // its reply leads on to getGmData and getGiftList
void getGmData();
void getGiftList();
void gotoFriend(const std::string& fid);
void gobackHome();
void updateMp();

}  // namespace actions
