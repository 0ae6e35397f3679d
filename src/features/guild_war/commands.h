#pragma once

#include "core/view_control.h"
#include "net/reply.h"

namespace guild_war {

inline constexpr core::ViewEvent<const net::Reply&> GET_GANG_WAROPEN{"GetGang_waropen"};
inline constexpr core::ViewEvent<const net::Reply&> UI_S_GANG_WARBM{"UI_s_gang_warbm"};
void ui_gang_waropen();
void ui_s_gang_warbmnet();  // signs the guild up

// Both open "Juntuanzhanpaihang" with the reply. The event follows for the running season.
inline constexpr core::ViewEvent<> JUNTUANBIAOTI{"JUNTUANBIAOTI"};
void rank_jifenlist();
void rank_jifenlistshangqi();  // shows the last season

// The last season for the rankings window: sends ranking::RANK_INIT_LIST with type 4. Its entries
// are texts, "id,name,score,nation". A failure ends the busy cover that the caller has shown.
void rank_paihang();

// What "juntuanshuomingAlert" is given for the rules of the residence's adventures. Without data it
// shows those of the guild war.
inline core::Fields adventureRules() {
  return core::Fields(platform::Json{{"qysm", "qysm"}});
}

}  // namespace guild_war
