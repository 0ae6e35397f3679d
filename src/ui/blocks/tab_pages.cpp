#include "ui/blocks/tab_pages.h"

#include "core/events.h"

namespace ui {

TabPages::TabPages(GameNewWindow& host, TabSet& tabs, std::string panel, std::vector<Make> makers)
    : Block(host), host_(host), tabs_(tabs), makers_(std::move(makers)), pages_(makers_.size()) {
  host.setVisible(false);
  host.whenBuilt([=, this] { panel_ = owner_.ui<BrelPanel>(panel); });
  // On the stage it has been given its data, which may choose the tab, and whom to tell that it is
  // ready.
  host.addListener(host.added, [this] {
    panel_->parent()->put(*panel_, 1);  // above the background, below title and tabs
    open(tabs_.current());
  });
  host.addListener(tabs.chosen, [this](std::size_t index) {
    if (host_.stage()) open(index);
  });
}

void TabPages::open(std::size_t index) {
  if (page(index)) return showOnly(index);
  platform::attempt(std::function<void()>([&] { make(index); }));
  if (!page(index)) return failed(index);
  page(index)->visible() ? showOnly(index) : core::send(core::SHOW_BUSY);
}

void TabPages::make(std::size_t index) {
  auto page = makers_[index]();
  if (page->has("cover")) {
    page->ui("cover")->setVisible(false);  // a tap on it would leave the tab blank
    const display::Point corner = panel_->fromStage(host_.toStage({}));
    page->moveTo(corner.x, corner.y);
  }
  page->loadui_complete_fun = [this, index] { ready(index); };
  page->loadui_failed_fun = [this, index] { failed(index); };
  pages_[index] = display::Watch(*page);
  panel_->add(std::move(page));
}

// A page may say so again after each reply, also when the player has long chosen another.
void TabPages::ready(std::size_t index) {
  if (index != tabs_.current()) return page(index)->setVisible(index == shown_);
  if (index == shown_) return;
  core::send(core::HIDE_BUSY);
  showOnly(index);
}

void TabPages::failed(std::size_t index) {
  if (index == shown_) return;
  if (page(index)) std::exchange(pages_[index], {})->dispose();
  if (index != tabs_.current()) return;
  core::send(core::HIDE_BUSY);
  shown_ ? tabs_.mark(*shown_) : host_.giveUp();
}

void TabPages::showOnly(std::size_t index) {
  for (std::size_t each = 0; each < pages_.size(); ++each)
    if (page(each)) page(each)->setVisible(each == index);
  if (!std::exchange(shown_, index)) host_.show();
}

}  // namespace ui
