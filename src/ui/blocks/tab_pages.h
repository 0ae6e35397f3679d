#pragma once

// A window for each tab, made when that is first chosen and then kept: a hidden one goes on hearing
// its events. One that is invisible when it has been made is waited for until it calls `show`, and
// the one before it stays meanwhile. The host is shown as soon as the first one is.
//
//   ui::TabSet tabs_{*this, "tabs", {"qv_ac_434", "qv_ac_435"}};
//   ui::TabPages pages_{*this, tabs_, "scalingWin", {ui::tabPage<Ladder>, ui::tabPage<Teams>}};
//
// A window with a "cover" is laid out as a whole page and lies exactly over its host; any other
// begins at the corner of the panel.

#include "ui/blocks/tab_set.h"
#include "ui/game_window.h"

namespace ui {

template <std::derived_from<GameNewWindow> W>
std::unique_ptr<GameNewWindow> tabPage() {
  return std::make_unique<W>();
}

class TabPages : public Block {
 public:
  using Make = std::function<std::unique_ptr<GameNewWindow>()>;

  TabPages(GameNewWindow& host, TabSet& tabs, std::string panel, std::vector<Make> makers);

  GameNewWindow* page(std::size_t index) const { return pages_.at(index).get(); }  // or none yet

 private:
  void open(std::size_t index);
  void make(std::size_t index);
  void ready(std::size_t index);
  void failed(std::size_t index);
  void showOnly(std::size_t index);

  GameNewWindow& host_;
  TabSet& tabs_;
  const std::vector<Make> makers_;
  BrelPanel* panel_ = nullptr;
  std::vector<display::Watch<GameNewWindow>> pages_;
  std::optional<std::size_t> shown_;
};

}  // namespace ui
