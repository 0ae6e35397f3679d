#include "ui/blocks/hidden_until.h"

#include "core/events.h"

namespace ui {

void hiddenUntil(GameNewWindow& window, const core::ViewEvent<const net::Reply&>& answered,
                 net::ReplyHandler fill) {
  window.setVisible(false);
  core::send(core::SHOW_BUSY);
  window.addListener(
      answered, [&window, fill = std::move(fill), waiting = true](const net::Reply& reply) mutable {
        const bool first = std::exchange(waiting, false);
        if (first) core::send(core::HIDE_BUSY);
        if (reply.ret() == 0) platform::attempt(fill, reply);
        // Not the window's own `show`: that may be where it asks.
        if (first && !window.disposed()) window.GameNewWindow::show();
      });
}

}  // namespace ui
