#pragma once

#include "core/view_control.h"

// "zuduifubenguanqia" is opened with a model::ZuduiFbDataQV.
namespace team_dungeon {

inline constexpr core::ViewEvent<> UPDATE_ZUDUI_NUM{"update_zudui_num"};  // a try was bought
void ui_s_fuben_zdtzbuy_net();

}  // namespace team_dungeon
