#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

namespace payback {

// What a cumulative payback counts; its windows are opened with this number.
enum Type : std::int32_t { RECHARGED = 1, SPENT = 2, RECHARGED_GRAND = 3 };

// The events of these four commands carry every reply, whatever its code. A reply doesn't say which
// type it answers, so the event does. "kf" is the same for a server that has just opened.
using TotalEvent = core::ViewEvent<const net::Reply&, std::int32_t>;
inline constexpr TotalEvent UI_HD_CUM{"UI_hd_cum"}, UI_HD_KF_CUM{"UI_hd_kf_cum"};
void ui_s_hd_cum_net(std::int32_t t = RECHARGED);
void ui_s_hd_cum_kf_net(std::int32_t t = RECHARGED);

using DaysEvent = core::ViewEvent<const net::Reply&>;
inline constexpr DaysEvent UI_HD_SEVPAY_OPEN{"UI_hd_sevpay_open"};
inline constexpr DaysEvent UI_HD_SEVPAY_KF_OPEN{"UI_hd_sevpay_kf_open"};
void ui_s_hd_sevpay_open_net();  // tells on how many of seven days the player has recharged
void ui_s_hd_sevpay_open_kf_net();

// Its data are the ranking's lines: "rank|face|level|name|amount|server".
inline constexpr core::ViewEvent<const platform::Json&> RANK_PAY_INIT_LIST{"Rank_pay_init_list"};
void rank_pay_list();

struct RebateClaim {
  platform::Json info;  // the new `isPayGetItem`
  std::int32_t index;   // the tier's number, from 1
};
inline constexpr core::ViewEvent<const RebateClaim&> PAY_2BEI_INFO{"Pay_2bei_info"};
void pay_2bei_lingqu(std::int32_t payIndex = 1);  // claims a tier's double rebate

}  // namespace payback
