#pragma once

#include <functional>

#include "ui/window.h"

namespace ui {

// The base of nearly all pages and dialogs. It fits its layout to the screen: "rootWin" goes to the
// middle, "scalingWin" takes the height that is left, and a tap on "cover" hides it.
class GameNewWindow : public Window {
 public:
  // Tells the page stack, or the tab's host, that the window is ready; `show` calls it.
  std::function<void()> loadui_complete_fun;
  // Tells them that the window will never be ready; `giveUp` calls it.
  std::function<void()> loadui_failed_fun;
  bool isDialog = false;  // the dialog layer holds it

  void show() override;
  void hide() override;  // ends its listeners; a dialog is closed when this returns
  void hideEx() override;
  void giveUp();  // a page or a tab leaves the previous one in sight; a dialog closes

 protected:
  explicit GameNewWindow(std::string atlas = atlasOf(nullptr)) : Window(std::move(atlas)) {}

  bool coverCloses = true;

  // Called once "scalingWin" has its final height and lies on top of the rest of "rootWin".
  virtual void reSetScalingWin() {}
  double scalingoldHeight = 0, scalingHeight = 0, scalingProportion = 1;
  double otherH = 0;  // the height of the panels below "scalingWin"
  double getup = 0;   // how far those panels were moved up

 private:
  void onBuilt() final;
  void stretch(BrelPanel& root, BrelPanel& middle,
               const std::vector<display::Watch<BrelPanel>>& panels);
};

// The older base: its layout stays as it is written, and a hidden one goes on listening.
class GameWindow : public Window {
 protected:
  explicit GameWindow(std::string atlas = atlasOf(nullptr));
};

}  // namespace ui
