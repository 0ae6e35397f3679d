#pragma once

// Fetches the friends behind the busy cover, for a window that shows them at FRIEND_INIT_LIST. That
// event follows a refusal too, so the list says that there are none only after a good reply.
//
//   friends::fetchFor(*this, list_, "corps_no_friends");

#include "features/friends/commands.h"
#include "ui/blocks/row_list.h"

namespace friends {

void fetchFor(ui::Window& window, ui::RowListBase& list, std::string noneKey,
              void (*fetch)() = friend_initlist);

}  // namespace friends
