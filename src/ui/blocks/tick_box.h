#pragma once

// Buttons of the layout with the picture "AbuttonCheckNO", as a switch or as a choice of one.
//
//   ui::TickBox payGold_{*this, "btn_sel"};
//   ui::TickChoice hours_{*this, {"btn_1", "btn_2", "btn_3"}};
//   addListener(payGold_.changed, [this] { refresh(); });  // which asks for payGold_.ticked()

#include "ui/blocks/block.h"

namespace ui {

class TickBox : public Block {
 public:
  TickBox(Window& owner, std::string button);

  std::function<bool()> allowed;   // may refuse the tick; it tells the player why
  platform::Signal<bool> changed;  // the player has tapped it

  bool ticked() const { return ticked_; }
  void ticked(bool ticked);

 private:
  BrelNewButton* button_ = nullptr;
  bool ticked_ = false;
};

class TickChoice : public Block {
 public:
  TickChoice(Window& owner, std::vector<std::string> buttons);

  platform::Signal<std::size_t> changed;  // the player has chosen another

  std::optional<std::size_t> chosen() const { return chosen_; }  // none at first
  void chosen(std::optional<std::size_t> index);

 private:
  std::vector<BrelNewButton*> buttons_;
  std::optional<std::size_t> chosen_;
};

}  // namespace ui
