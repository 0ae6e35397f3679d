#pragma once

#include <string>

#include "core/view_control.h"

namespace residence {

struct Lobby {
  std::string getstr;  // a flag for each plaque, joined by commas; "0": its reward waits
  std::string cid;     // the player's corps; "0" for none
};
inline constexpr core::ViewEvent<const Lobby&> LOBBY_OPENED{"onGetZZQTData"};
void getQianTingData();

inline constexpr core::ViewEvent<int> PLAQUE_CLAIMED{"onGetZZQTGetData"};  // the plaque, from 0
void getQianTingGetData(const std::string& t);  // `t` is the plaque's number, from 1

}  // namespace residence
