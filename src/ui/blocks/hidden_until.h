#pragma once

// For a page, tab or dialog that has nothing to show before the server has answered. The window
// waits unseen behind the busy cover, also if its row says `show`. `fill` runs for each event whose
// reply has code 0, also for later ones.
//
//   ui::hiddenUntil(*this, UI_SHOP_OPEN, [this](const net::Reply& reply) { refresh(reply); },
//                   {.ask = shop_open, .givesUp = true, .toastKey = "qv_ac_50"});
//
// The wait and the cover end at the first event, or else when the command that `ask` sent has
// ended: also if it was refused without an event, met an error, or never left. After such a failure
// the window shows unfilled, unless it `givesUp`. A new wait of a window ends its earlier one.
//
// A window whose event carries no reply listens to it by itself, and waits for the command alone:
//
//   addListener(MAIL_LISTED, [this] { refresh(); });
//   ui::hiddenUntil(*this, {.ask = [] { mail_list(1); }});
//
// What is already in sight, but can't be used before the reply, is only covered:
//
//   ui::coverWhile(friend_initlist);

#include "net/reply.h"
#include "ui/game_window.h"

namespace ui {

struct Waiting {
  // Sends the command, or several. Leave it out only if somebody else has sent the command.
  std::function<void()> ask{};
  // After a failure a page or a tab leaves the previous one in sight, and a dialog closes.
  bool givesUp = false;
  std::string toastKey{};  // shown after a failure
};

void hiddenUntil(GameNewWindow& window, const core::ViewEvent<const net::Reply&>& answered,
                 net::ReplyHandler fill, Waiting waiting = {});
void hiddenUntil(GameNewWindow& window, Waiting waiting);

// `ended` is always called: at once, as for a failure, if `ask` sent nothing.
void coverWhile(const std::function<void()>& ask, std::function<void(bool succeeded)> ended = {});

// What a command is about to replace, such as goods or posters, can still be seen, but takes no
// touch until the command has ended: nobody knows yet what a tap would buy.
//
//   ui::restWhile(*this, {"goods", "btn_allbuy"}, ui_jysc_refresh_net);
void restWhile(Window& window, std::vector<std::string> parts, const std::function<void()>& ask);
// For a wait of several commands, whose window itself knows when it begins and ends.
void rest(Window& window, const std::vector<std::string>& parts, bool resting);

}  // namespace ui
