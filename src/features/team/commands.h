#pragma once

#include "core/view_control.h"
#include "net/reply.h"

namespace team {

// Carries the player's teams as "list", "list2" and "list3", which replace any stored ones.
inline constexpr core::ViewEvent<const net::Reply&> TEAM_LISTS{"team_lists"};

void team_login();  // opens the page of the team, or that for a player who has none

}  // namespace team
