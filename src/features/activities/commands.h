#pragma once

#include "core/view_control.h"
#include "net/reply.h"

namespace activities {

// These three events carry every reply, whatever its code.
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_KF_INFO{"UI_Hd_KF_info"};
void ui_hd_kf_info();  // fetches the activities of a server that has just opened

inline constexpr core::ViewEvent<const net::Reply&> UI_HEBDO_OPEN{"UI_hebdo_open"};
void ui_s_hd_hebdo_open_net();  // fetches the state of the seven-day pack

inline constexpr core::ViewEvent<const net::Reply&> UI_7_DAY_QIANGGOU{"UI_7_day_qianggou"};
void ui_s_7_day_qianggou_net();  // fetches the flash sale

inline constexpr core::ViewEvent<> HD_7DAY_GIFT_BUY{"hd_7day_gift_buy"};
void hd_7day_buy();  // buys the seven-day pack

void huodong_list();  // asks for the activities, and makes no use of the reply

}  // namespace activities
