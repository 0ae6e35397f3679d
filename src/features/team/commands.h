#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/view_control.h"
#include "net/reply.h"

namespace team {

void team_login();   // opens the team's page, or that for a player who has no team
void team_showsz();  // opens the dialog that chooses who fights beside the player

// Invites a player. If he joins, the team's page opens; one that is open already hears the event.
inline constexpr core::ViewEvent<> TEAM_SHOW_TEAM_CREATE_NEW{"Team_show_team_create_new"};
void team_add(const std::string& otherid);

// The team has ended for the player. A kick that leaves two sends the event above instead.
inline constexpr core::ViewEvent<> TEAM_DELETE{"Team_delete"};
void team_leave();
void team_kick(std::int32_t otherid);

void team_sz(const std::string& ids);  // deploys two mates and two hires: "1001,0,2002,0"

// Finding mates. The events carry the rows of the replies.
using Rows = std::vector<core::Fields>;
inline constexpr core::ViewEvent<const Rows&> TEAM_AUTO_LIST{"Team_auto_list"};
inline constexpr core::ViewEvent<const Rows&> TEAM_APPLY_LIST{"Team_apply_list"};
void team_autolist();   // fetches players whom the server proposes
void team_applylist();  // fetches players who seek a team; no event follows if there are none
void team_apply();      // lists the player among those who seek a team

// The message board. Its rows have "sid" and "msg".
inline constexpr core::ViewEvent<const Rows&> TEAM_LIUYAN_LIST{"Team_liuyan_list"};
void team_showly(std::int32_t id);  // `id` is the leader's
void team_liuyan(const std::string& msg);

// These make an open team page show that it has no team, show its members, or close.
inline constexpr core::ViewEvent<> TEAM_SHOW_SYSTEM_LIST{"Team_show_system_list"};
inline constexpr core::ViewEvent<> TEAM_SHOW_TEAM_LIST{"Team_show_team_list"};
inline constexpr core::ViewEvent<> TEAM_SHOW_TEAM_CLOSE{"Team_show_team_close"};

double priceOfAHire();                    // in silver; it rises with the player's level
void juntuan_gy(const std::string& fid);  // hires a member of the guild

// Steps for the replies of other commands.
void takeDeployment(const net::Reply& reply);  // takes "szsids", if the reply has it
void takeHire(const net::Reply& reply);  // takes "szsids", and the silver that the hire has cost

}  // namespace team
