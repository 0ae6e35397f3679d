#pragma once

#include "core/view_control.h"
#include "net/reply.h"

namespace team {

// For whoever keeps the teams: "list", "list2" and "list3", in place of all that he has.
inline constexpr core::ViewEvent<const net::Reply&> TEAM_LISTS{"team_lists"};

void team_login();  // opens the page of the team, or that for a player who has none

}  // namespace team
