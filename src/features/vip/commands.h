#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace vip {

// The packs that VIP levels may buy, and the book that a VIP may choose.
inline constexpr core::ViewEvent<const net::Reply&> UI_VIP_LB_OPEN{"UI_vip_lb_open"};
inline constexpr core::ViewEvent<std::int32_t> VIP_LB_REFUSED{"vip_lb_refused"};  // tells the `t`
void ui_vip_lb_opennet();
bool setVipLib(std::int32_t t = 0);  // a pack's VIP level or a book's id; false if it wasn't sent

// The VIP level's daily gift
inline constexpr core::ViewEvent<> VIP_DAY_HAS_GET{"VipDayHasGet"};
void GetVipDayF();

// The gift for leaving a contact number. The first two events come for every reply.
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_VIPHUIKUI_GIFT{"UI_Hd_viphuikui_gift"};
inline constexpr core::ViewEvent<const net::Reply&> UI_HD_VIPHUIKUI_QQ{"UI_Hd_viphuikui_qq"};
inline constexpr core::ViewEvent<> UI_HIDE_VIPHUIKUI_BTN{"UI_hide_viphuikui_btn"};  // number saved
void ui_viphuikui_daygift();
void ui_viphuikui_qq(const std::string& qq);

}  // namespace vip
