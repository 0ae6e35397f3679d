#pragma once

#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace actions {

// The commands that the records send by themselves, and those that the steps of others lead to.

inline constexpr core::ViewEvent<const net::Reply&> UI_HD_INFO_MAIN{"UI_Hd_info_main"};
void ui_hd_info();  // the activities; the record has them when the event goes out

inline constexpr core::ViewEvent<> BT_LIXIAN{"BTLIXIAN"};  // the open report is that of an absence
struct WarReport {                                         // what the dialog "qvbaogaowin" is given
  net::Reply data;
  int type = 0;  // 1: of the time away

  static WarReport read(const core::Fields& event) {  // as a script gives it
    return {net::Reply(event.json("data")), event.integer("type")};
  }
};
void GetLixianData();  // what the idle fight won meanwhile

void reGetAbt();       // the attributes
void regetList();      // the tasks
void gamenoticemsg();  // the timed notices

void kuang_chk_end();                         // the mine
void takeMineState(const net::Reply& reply);  // its step, for the mine's own page too

inline constexpr core::ViewEvent<> COLSE_BANGPAI_WIN{"colse_bangpai_win"};
void bangpai_colse();  // the player is in no guild any more

// Not through the command channel: the login server's page, and two lines to the message server.
inline constexpr core::ViewEvent<const std::string&> UI_GONGGAO_MSG{"UI_gonggao_msg"};
void getGonggaoMsg();  // no event where it fails
void sendSystemNotice(const std::string& text);
void sendsocketHeartbeat(const std::string& state);

}  // namespace actions
