#pragma once

namespace actions {

// Tells a player whose time to play is limited what that means for him, once in an entry.
void showPlayTimeNotice();

}  // namespace actions
