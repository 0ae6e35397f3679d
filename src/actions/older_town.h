#pragma once

#include <string>

#include "core/fields.h"
#include "core/view_control.h"

namespace actions {

// How the older town fetched its data, and visited friends. No screen of today sends these.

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
