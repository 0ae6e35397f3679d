#pragma once

#include <cstdint>
#include <string>

#include "core/view_control.h"
#include "net/reply.h"

// A guild's challenge of a divine general: an officer declares it, the members sign up, and the
// server fights it.
//
// "qvmingmennaduwin" is opened with a model::QVShenjiangData. "qvmjinfowin" shows rules: without
// data those of the challenge, or else those of the std::string "zhandui" (corps), "bwdh" (their
// tournament) or "bzt" (the formation).
namespace challenge {

inline constexpr core::ViewEvent<const net::Reply&> UI_S_SJTZ_DK{"UI_s_sjtz_dk"};  // on success
void ui_s_sjtz_dk_net();  // fetches the state of today's challenge

inline constexpr core::ViewEvent<const net::Reply&> UI_S_SJTZ_BM{"UI_s_sjtz_bm"};
void ui_s_sjtz_bm_net();  // signs the player up

struct Declaration {
  std::int32_t fbid = 1;     // the general
  std::int32_t stageid = 1;  // the difficulty, from 1 to 5
};
inline constexpr core::ViewEvent<const Declaration&> XUANZHAN_END{"XuanzhanEnd"};
inline constexpr core::ViewEvent<> XUANZHAN_OVER{"XuanzhanOver"};  // the declaration was refused
void ui_s_sjtz_xz_net(const std::string& fbid, std::int32_t stageid = 0);

inline constexpr core::ViewEvent<const net::Reply&> UI_SJTZ_CZMD{"UI_sjtz_czmd"};
void ui_s_sjtz_czmd_net();  // fetches the members, and who of them has signed up

inline constexpr core::ViewEvent<const net::Reply&> UI_S_SJTZ_JQZK{"UI_s_sjtz_jqzk"};
void ui_s_sjtz_jqzk_net();  // fetches the recent fights

}  // namespace challenge
