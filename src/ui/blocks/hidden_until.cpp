#include "ui/blocks/hidden_until.h"

#include <map>
#include <memory>

#include "core/events.h"
#include "core/language.h"
#include "net/command_watch.h"

namespace ui {
namespace {

// One wait of a window. Only the first `end` counts.
struct Wait {
  void end(bool succeeded) {
    if (std::exchange(over, true)) return;
    core::send(core::HIDE_BUSY);
    ended(succeeded);
  }

  platform::Signal<bool> ended;
  bool sent = false, over = false;
};

std::map<const Window*, std::weak_ptr<Wait>> latestWaits;

// A window that waits anew is to show something else, such as the next city: its earlier wait is
// over without a word, whatever comes of it.
std::shared_ptr<Wait> beginWait(GameNewWindow& window, const Waiting& waiting) {
  const auto wait = std::make_shared<Wait>();
  if (const auto earlier = std::exchange(latestWaits[&window], wait).lock()) earlier->over = true;
  window.setVisible(false);
  window.content = Window::Content::Awaited;
  core::send(core::SHOW_BUSY);
  // A window that closes ends the cover too. Its listeners are gone by then, so no toast follows.
  window.ended.listen([&window, wait] {
    latestWaits.erase(&window);
    wait->end(false);
  });
  window.addListener(wait->ended, [&window, waiting](bool succeeded) {
    window.content = succeeded ? Window::Content::Ready : Window::Content::Refused;
    if (!succeeded && !waiting.toastKey.empty())
      core::alertWindowQV(core::Language::getstr(waiting.toastKey));
    if (succeeded || !waiting.givesUp)
      window.GameNewWindow::show();  // not an override of `show`, which may ask the server again
    else
      window.giveUp();
  });
  return wait;
}

void askFor(GameNewWindow& window, const std::shared_ptr<Wait>& wait, const Waiting& waiting) {
  if (!waiting.ask) return;
  wait->sent = net::CommandWatch::run(waiting.ask, [wait](bool succeeded) {
    if (wait->sent) wait->end(succeeded);
  });
  // The window may still be in its constructor, where it can't give up yet.
  if (!wait->sent) window.after(1ms, [wait] { wait->end(false); });
}

}  // namespace

void hiddenUntil(GameNewWindow& window, const core::ViewEvent<const net::Reply&>& answered,
                 net::ReplyHandler fill, Waiting waiting) {
  const auto wait = beginWait(window, waiting);
  window.addListener(answered, [&window, wait, fill = std::move(fill)](const net::Reply& reply) {
    if (reply.ret() == 0) {
      platform::attempt(fill, reply);
      window.content = Window::Content::Ready;
    }
    wait->end(reply.ret() == 0);
  });
  askFor(window, wait, waiting);
}

void hiddenUntil(GameNewWindow& window, Waiting waiting) {
  askFor(window, beginWait(window, waiting), waiting);
}

void coverWhile(const std::function<void()>& ask, std::function<void(bool succeeded)> ended) {
  core::send(core::SHOW_BUSY);
  net::CommandWatch::run(ask, [ended = std::move(ended)](bool succeeded) {
    core::send(core::HIDE_BUSY);
    if (ended) ended(succeeded);
  });
}

void restWhile(Window& window, std::vector<std::string> parts, const std::function<void()>& ask) {
  rest(window, parts, true);
  net::CommandWatch::run(ask, window.whileLiving([&window, parts = std::move(parts)](bool) {
    rest(window, parts, false);
  }));
}

void rest(Window& window, const std::vector<std::string>& parts, bool resting) {
  for (const std::string& id : parts) {
    window.ui(id)->setTouchable(!resting);
    window.ui(id)->setAlpha(resting ? 0.5 : 1);
  }
}

}  // namespace ui
