#pragma once

// The page "qvzzbwdhwin" is opened with the id of the player's corps, as a std::string.

#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace tournament {

inline constexpr core::ViewEvent<const net::Reply&> S_BIWU_OPEN{"s_biwu_open"};
inline constexpr core::ViewEvent<const net::Reply&> S_BIWU_ENROL{"s_biwu_enrol"};
inline constexpr core::ViewEvent<const net::Reply&> QV_BWDH_RANK{"qvbwdhrank"};

void onZZ_s_biwu_openFn();
void onZZ_s_biwu_enrolFn(const std::string& cid);
void onZZ_s_biwu_rankFn(std::size_t stage);
void onZZ_s_biwu_seevidFn(std::size_t step);  // replays one of the day's matches, 0 to 3

}  // namespace tournament
