#pragma once

// For a reply that opens something, when the same query is sent from several places. It isn't sent
// again while it is under way, so its reply leads where the player has asked for it last:
//
//   Command("s_jysc_open").always(lastAim("s_jysc_open", openTheShop)).send();

#include "actions/command.h"

namespace actions {

Step lastAim(const std::string& command, Step lead);

}  // namespace actions
