#pragma once

#include <string>

#include "core/view_control.h"
#include "model/user_info.h"
#include "net/reply.h"

namespace actions {

// Commands that belong to no single feature: the model sends them by itself, or other commands'
// steps do.

inline constexpr core::ViewEvent<const net::Reply&> UI_HD_INFO_MAIN{"UI_Hd_info_main"};
void ui_hd_info();  // fetches the activities into the record, then sends UI_HD_INFO_MAIN
model::UserInfo::Activities readActivities(const net::Reply& reply);  // sorted as they are shown

inline constexpr core::ViewEvent<> BT_LIXIAN{"BTLIXIAN"};  // retitles the report as offline gains
struct WarReport {                                         // what the dialog "qvbaogaowin" is given
  net::Reply data;
  int type = 0;  // 1: the time offline; 0: a quick battle

  static WarReport read(const core::Fields& event) {  // reads a script's event
    return {net::Reply(event.json("data")), event.integer("type")};
  }
};
// Fetches what the idle fight won while the player was away, and lets it go on here in any case.
void GetLixianData();
void reportIdleFights(const WarReport& report);  // credits them, and then opens the dialog

void reGetAbt();       // fetches the attributes
void regetList();      // fetches the tasks
void gamenoticemsg();  // fetches the timed notices

inline constexpr core::ViewEvent<const net::Reply&> UI_KUANG_CHK_END{"UI_kuang_chk_end"};
void kuang_chk_end();  // fetches the player's mine fields; the event follows, even after a failure

inline constexpr core::ViewEvent<> COLSE_BANGPAI_WIN{"colse_bangpai_win"};
void bangpai_colse();  // clears the player's guild and opens the home page

// These aren't game server commands: the announcement comes from the login server, and the last two
// functions send a line to the message server.
inline constexpr core::ViewEvent<const std::string&> UI_GONGGAO_MSG{"UI_gonggao_msg"};
void getGonggaoMsg();  // sends UI_GONGGAO_MSG with the announcement, or nothing on failure
void sendSystemNotice(const std::string& text);  // plain text, whatever names are in it
void sendsocketHeartbeat(const std::string& state);

}  // namespace actions
