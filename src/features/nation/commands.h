#pragma once

// The territory map, the merit shop and the change of nation.

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace nation {

inline constexpr core::ViewEvent<const net::Reply&> GET_TY_MAIN_DATA{"GetTyMainData"};
void onGeTYMainData();  // asks for the strongholds' states and the running gatherings

void ui_s_ty_shop_buy_net(const std::string& count, double itemid = 0);  // buys in the merit shop
void zhuanhuan_guoji(std::int32_t camp = 1);                             // joins another nation

}  // namespace nation
