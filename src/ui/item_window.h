#pragma once

#include "ui/game_window.h"

namespace ui {

// Sent when an item window is shown or hidden. The older scene hides and shows its decoration with
// them, and the bottom bar comes back.
inline constexpr core::ViewEvent<> DECORATION_OFF{"decoration_off"};
inline constexpr core::ViewEvent<> DECORATION_ON{"decoration_on"};

class ScrollContainer;

// What all rows share, in whichever kind of list they stand.
class ListItem : public GameWindow {
 public:
  // The list that this row was appended to; null once the row has left it.
  ScrollContainer* scrollContainer() const;
  bool isInView() const { return inView_; }
  platform::Signal<> TouchOn;  // a press begins, on a row that grows

 protected:
  using GameWindow::GameWindow;
  std::unique_ptr<DisplayObject> addTextInput(const platform::XmlElement& element) override;
  virtual void inView() {}
  virtual void outView() {}
  // Makes the row grow under the finger. Its touches go no further then, so it suits cells that
  // don't scroll.
  void growWhenPressed();

 private:
  friend class ScrollContainer;
  void onMoved() final;

  display::Watch<ScrollContainer> list_;
  bool inView_ = false;
};

// A row, a cell, or a panel that another window makes and places itself. Hiding it closes nothing,
// unless it is the level-up popup.
class GameItemWindow : public ListItem {
 public:
  void show() override;
  void hide() override;
  void hideEx() override { Window::hide(); }
  void closeSelfWindow() override;

 protected:
  using ListItem::ListItem;
};

}  // namespace ui
