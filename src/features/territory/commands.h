#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "net/reply.h"
#include "platform/json.h"

// The territory mode. Its domains are poison, water and fire: a fight numbers them 0, 1, 2, and a
// ranking 2, 1, 0.
namespace territory {

inline constexpr core::ViewEvent<const net::Reply&> UI_S_Z_JSRH_OPEN{"UI_s_z_jsrh_open"};
void ui_z_jsrh_open_net();

void jiangshan__pipei_war(std::int32_t s_type = 2);  // the battle page asks for the fight itself
void jiangshan_tiaozhan_log();

inline constexpr core::ViewEvent<> UPDATE_JIANGSHAN_BUY{"update_jiangshan_buy"};
void ui_z_jsrh_buynum();

struct DomainRanking {
  platform::Json list;
  std::int32_t type = 0;
};
inline constexpr core::ViewEvent<const DomainRanking&> RANK_JIANGSHAN_INIT_LIST{
    "Rank_Jiangshan_init_list"};
void jingshan_rank_list(std::int32_t t = 2);

}  // namespace territory
