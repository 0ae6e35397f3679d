#pragma once

// A window for each tab. It is made when its tab is first chosen, and then kept: while hidden it
// goes on hearing its events. A tab marked `anew` is closed when the player leaves it, and so is
// made again at each choice.
//
//   ui::TabSet tabs_{*this, "tabs", {"qv_ac_434", "qv_ac_435"}};
//   ui::TabPages pages_{*this, tabs_, "scalingWin",
//                       {ui::tabPage<Ladder>, ui::anew(ui::tabPage<Offers>), teams::ladderTab}};
//
// If a new window is invisible (see hidden_until.h), the previous tab stays in sight until it calls
// `show`. If it calls `giveUp` instead, it is closed, the mark returns, and the next tap makes it
// again. So does the next tap on a tab that shows unfilled after a refusal. The host shows with its
// first tab, or gives up with it.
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
  struct Tab {
    Tab(std::convertible_to<Make> auto maker) : make(std::move(maker)) {}
    Make make;
    bool anew = false;
  };

  // The first tab is made when the host comes onto the stage, or else when the host calls `start`.
  enum class Start { OnStage, ByHost };
  TabPages(GameNewWindow& host, TabSet& tabs, std::string panel, std::vector<Tab> makers,
           Start when = Start::OnStage);

  void start();
  void renew(std::size_t index);  // chooses the tab and, if it is chosen already, makes it again

  GameNewWindow* page(std::size_t index) const { return pages_.at(index).window.get(); }  // or null

 private:
  struct Page {
    display::Watch<GameNewWindow> window;
    bool ready = false;
  };

  void open(std::size_t index);
  void make(std::size_t index);
  void showWhenReady(std::size_t index);
  void ready(std::size_t index);
  void failed(std::size_t index);
  void showOnly(std::size_t index);
  void putAway(std::size_t index);
  void close(std::size_t index);

  GameNewWindow& host_;
  TabSet& tabs_;
  const std::vector<Tab> makers_;
  BrelPanel* panel_ = nullptr;
  std::vector<Page> pages_;
  std::optional<std::size_t> shown_;  // its page may be on its way again, after a refusal
};

inline TabPages::Tab anew(TabPages::Tab tab) {
  tab.anew = true;
  return tab;
}

}  // namespace ui
