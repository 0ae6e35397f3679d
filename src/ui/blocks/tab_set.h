#pragma once

// Tabs that share the width of a panel, one for each text key; the first is chosen. For tabs that
// are windows of their own, see tab_pages.h.
//
//   ui::TabSet tabs_{*this, "tabs", {"wj_fujiang", "wj_junshi"}};
//   addListener(tabs_.chosen, [this] { refresh(); });  // which asks for tabs_.current()

#include "ui/blocks/block.h"

namespace ui {

struct TabSkin {
  const char* plain;
  const char* chosen;
  double gap = 8;  // between two tabs
};

class TabSet : public Block {
 public:
  using Skin = TabSkin;
  static constexpr Skin LARGE{"AbuttonTab", "AbuttonTabSelected"};    // 230 by 90
  static constexpr Skin SMALL{"AbuttonTabs", "AbuttonTabSelecteds"};  // 182 by 75
  static constexpr Skin LOW{"AbuttonTabfr", "AbuttonTabSelectedfr"};  // 180 by 70

  TabSet(Window& owner, std::string panel, std::vector<std::string> keys, Skin skin = LARGE);

  std::function<bool(std::size_t)> allowed;  // may refuse a tab; it tells the player why
  platform::Signal<std::size_t> chosen;      // not for the tab that is chosen already

  std::size_t current() const { return current_; }
  void choose(std::size_t index);  // as a tap does
  void mark(std::size_t index);    // moves the mark without `allowed` and `chosen`
  // This tab couldn't be filled: while it stays chosen, a tap on it signals `chosen` once more.
  void offerAgain(std::size_t index);
  BrelNewButton& button(std::size_t index) const { return *buttons_.at(index); }

 private:
  void addButtons(BrelPanel& panel, const std::vector<std::string>& keys);

  const Skin skin_;
  std::vector<BrelNewButton*> buttons_;
  std::size_t current_ = 0;
  bool offered_ = false;  // it may be chosen again
};

}  // namespace ui
