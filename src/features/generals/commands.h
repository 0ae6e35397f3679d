#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"

namespace generals {

// Puts a piece of general gear into the slot `place` of the general whose server id is `wj_id`.
void ui_wj_zb_wear(std::int32_t id, std::int32_t place, const std::string& wj_id);

inline constexpr core::ViewEvent<> GET_WUJIANG_END{"GetWujiangEnd"};  // one has joined the roster
void Wj_get_wj(std::int32_t itemid);  // recruits the general of this type for his souls

}  // namespace generals
