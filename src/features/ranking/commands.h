#pragma once

#include <cstdint>

#include "core/view_control.h"
#include "platform/json.h"

namespace ranking {

struct RankList {
  platform::Json list;    // rows of players, or texts for the guilds
  std::int32_t type = 0;  // 1 level, 2 wealth, 3 power, 4 guilds
};
inline constexpr core::ViewEvent<const RankList&> RANK_INIT_LIST{"Rank_init_list"};
inline constexpr core::ViewEvent<> RANK_GUOJIA_SELSCT{"Rank_guojia_selsct"};  // to the guilds' tab

void rank_list(std::int32_t t = 1);  // `t` is the type of a RankList, from 1 to 3

// The player agrees to stand in a ranking: 1 of wealth, 2 of level, 3 of power.
void uploadranking(int index = 3);

}  // namespace ranking
