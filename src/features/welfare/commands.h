#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

namespace welfare {

// The monthly sign-in. The event comes only after a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_S_SIGN{"UI_s_sign"};
void ui_s_sign_net();
void getQiandaoData();  // the older tool bar's way to the calendar

// The sign-in of a server's first days. Both events come only after a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_QIANDAO_OPEN{"UI_hd_qiandao_open"};
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_QIANDAO_CUM{"UI_hd_qiandao_cum"};
void qiandao_open_net();
void qiandao_kaifu();

// The level gifts. The list's event comes for every reply, the claim's only after a success.
inline constexpr core::ViewEvent<const net::Reply&> UI_GETLEVELGIFTLIST{"UI_Getlevelgiftlist"};
inline constexpr core::ViewEvent<const net::Reply&> UI_CHENGZHANG_GETLEVELGIFT{
    "UI_chengzhang_getlevelgift"};
void ui_getlevelgiftlist();
void ui_chengzhang_getlevelgift_net(std::int32_t index);  // `index` is the gift's level

// Two older ways to claim a level gift, which no screen takes.
void getLevelGift();
void ui_getlevelgift_net(std::int32_t t = 1, std::int32_t index = 0);

// What is in the daily gift. The event comes for every reply.
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_DAY_GIFT{"UI_Hd_day_gift"};
void ui_hd_daygift();

}  // namespace welfare
