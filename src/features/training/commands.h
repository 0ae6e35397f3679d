#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"

// Idle training multiplies one kind of the fights' spoils for some hours.
namespace training {

// "xiuliansetwin" is opened with one of these.
enum Mode : std::int32_t { NONE, TRIPLE_EXP, DOUBLE_SILVER, DOUBLE_QI, FIVEFOLD_EXP };

inline constexpr core::ViewEvent<const net::Reply&> UI_XL_OPEN{"UI_Xl_open"};
void ui_xl_open();

// `tt` is 1, 2 or 3, for two, four or eight hours. Success sends core::XIULAN_SET_END.
void ui_s_xl_set_net(std::int32_t tt, std::int32_t mode);

struct ServerTime {
  std::int32_t num = 0;
  double t_num = 0;
};
inline constexpr core::ViewEvent<const ServerTime&> XIULIAN_SERVER_TIME_UPDATE{
    "xiulian_server_time_update"};
void xiulianserverLv(std::int32_t t = 1);  // claims experience; no screen offers it

}  // namespace training
