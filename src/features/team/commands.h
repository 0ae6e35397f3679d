#pragma once

#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace team {

void team_login();   // opens the page of the team, or that for a player who has none
void team_showsz();  // opens the dialog that chooses who fights beside the player

// Invites a player. If he joins, the team's page opens; one that is open already hears the event.
inline constexpr core::ViewEvent<> TEAM_SHOW_TEAM_CREATE_NEW{"Team_show_team_create_new"};
void team_add(const std::string& otherid);

void juntuan_gy(const std::string& fid);  // hires a member of the guild

// Steps for the replies of other commands.
void takeDeployment(const net::Reply& reply);  // "szsids", if the reply has it
void takeHire(const net::Reply& reply);        // the same, and the silver that the hire has cost

}  // namespace team
