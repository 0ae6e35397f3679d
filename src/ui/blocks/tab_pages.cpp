#include "ui/blocks/tab_pages.h"

#include "core/events.h"

namespace ui {

TabPages::TabPages(GameNewWindow& host, TabSet& tabs, std::string panel, std::vector<Tab> makers,
                   Start when)
    : Block(host), host_(host), tabs_(tabs), makers_(std::move(makers)), pages_(makers_.size()) {
  host.setVisible(false);
  host.whenBuilt([=, this] { panel_ = owner_.ui<BrelPanel>(panel); });
  // The first tab is opened once the host is on the stage. By then the host has its data, which may
  // choose another tab, and knows whom to tell that it is ready.
  if (when == Start::OnStage) host.addListener(host.added, [this] { start(); });
  host.addListener(tabs.chosen, [this](std::size_t index) {
    if (host_.stage()) open(index);
  });
}

void TabPages::start() {
  panel_->parent()->put(*panel_, 1);  // above the background, below title and tabs
  open(tabs_.current());
}

void TabPages::renew(std::size_t index) {
  if (index != tabs_.current() || !host_.stage()) return tabs_.choose(index);
  close(index);
  open(index);
}

void TabPages::open(std::size_t index) {
  if (page(index) && page(index)->content == Window::Content::Refused) close(index);
  if (!page(index)) platform::attempt(std::function<void()>([&] { make(index); }));
  page(index) ? showWhenReady(index) : failed(index);
}

void TabPages::make(std::size_t index) {
  auto made = makers_[index].make();
  if (made->has("cover")) {
    made->ui("cover")->setVisible(false);  // a tap on it would leave the tab blank
    const display::Point corner = panel_->fromStage(host_.toStage({}));
    made->moveTo(corner.x, corner.y);
  }
  made->loadui_complete_fun = [this, index] { ready(index); };
  made->loadui_failed_fun = [this, index] { failed(index); };
  pages_[index] = {display::Watch(*made)};
  panel_->add(std::move(made));
  if (page(index) && page(index)->visible()) pages_[index].ready = true;
}

void TabPages::showWhenReady(std::size_t index) {
  pages_[index].ready ? showOnly(index) : core::send(core::SHOW_BUSY);
}

// A page may call `show` again after each reply, even when the player has chosen another tab since.
void TabPages::ready(std::size_t index) {
  const bool again = std::exchange(pages_[index].ready, true);
  if (again && index == shown_) return;
  if (index == tabs_.current())
    core::send(core::HIDE_BUSY);
  else if (index != shown_)
    return putAway(index);
  showOnly(index);
}

void TabPages::failed(std::size_t index) {
  if (index == shown_ && pages_[index].ready) return;
  close(index);
  if (index != tabs_.current()) return;
  core::send(core::HIDE_BUSY);
  if (!shown_) return host_.giveUp();
  tabs_.mark(*shown_);
  page(*shown_) ? showWhenReady(*shown_) : tabs_.offerAgain(*shown_);
}

void TabPages::showOnly(std::size_t index) {
  const std::optional<std::size_t> previous = std::exchange(shown_, index);
  page(index)->setVisible(true);
  if (page(index)->content == Window::Content::Refused) tabs_.offerAgain(index);
  if (!previous)
    host_.show();
  else if (previous != index)
    putAway(*previous);
}

void TabPages::putAway(std::size_t index) {
  if (makers_[index].anew)
    close(index);
  else if (page(index))
    page(index)->setVisible(false);
}

void TabPages::close(std::size_t index) {
  if (const Page closing = std::exchange(pages_[index], {}); closing.window)
    closing.window->dispose();
}

}  // namespace ui
