#pragma once

#include <string>

#include "core/view_control.h"
#include "net/reply.h"

namespace town {

// The older town's commands. No screen of the game sends them.

void gethuodonginfo();  // asks which activities run
inline constexpr core::ViewEvent<> UI_GETHUODONGINFO{"UI_gethuodonginfo"};

// The shop that takes prestige
void getswlist();
inline constexpr core::ViewEvent<const net::Reply&> UI_GETSWLIST{"UI_getswlist"};
void buysw(const std::string& index);  // the offer's place in the server's list, from 1 on
inline constexpr core::ViewEvent<const std::string&> UI_BUYSW{"UI_buysw"};  // the offer was bought

}  // namespace town
