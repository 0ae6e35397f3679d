#pragma once

// A page, tab or dialog that has nothing to show before the server has answered. It waits unseen
// behind the busy indicator, and the first reply shows it, whatever its code. Each reply with code
// 0 fills it, later ones too.
//
//   ui::hiddenUntil(*this, UI_SHOP_OPEN, [this](const net::Reply& reply) { refresh(reply); });
//   actions.shop_open();

#include "net/reply.h"
#include "ui/game_window.h"

namespace ui {

void hiddenUntil(GameNewWindow& window, const core::ViewEvent<const net::Reply&>& answered,
                 net::ReplyHandler fill);

}  // namespace ui
