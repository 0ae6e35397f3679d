/*
 * Fits a built window to the screen and reports how its loading went. For a layout of version 2,
 * onBuilt wires the tap on the cover, notes the panels the layout brought along, lets the subclass
 * finish, and then centres the root or hands it to stretch. Other layouts go straight to
 * onInitUIComplete. The later calls show, giveUp, hide and hideEx check for disposal, since a
 * callback or a dialog's closing can end the window midway.
 */
#include "ui/game_window.h"

#include <algorithm>

#include "core/events.h"
#include "core/game.h"
#include "ui/game_area.h"

namespace ui {

void GameNewWindow::onBuilt() {
  if (layoutVersion_ != 2) return onInitUIComplete();
  if (has("cover")) {
    ui("cover")->touched.listen([this](display::TouchEvent& event) {
      if (event.is(display::TouchPhase::Ended) && coverCloses && windowName != "qvzhuangbeiwin")
        hide();
    });
  }
  if (!has("rootWin")) return onInitUIComplete();

  BrelPanel& root = *ui<BrelPanel>("rootWin");
  std::vector<display::Watch<BrelPanel>> panels;  // the layout's, not those that the window adds
  for (DisplayObject* child : root.children())
    if (auto* panel = dynamic_cast<BrelPanel*>(child); panel && panel->name() != "scalingWin")
      panels.emplace_back(*panel);
  onInitUIComplete();

  const DisplayObject& cover = *ui("cover");
  root.setX((cover.width() - root.width()) / 2);
  if (has("scalingWin"))
    stretch(root, *ui<BrelPanel>("scalingWin"), panels);
  else
    root.setY((cover.height() - root.height()) / 2);
}

void GameNewWindow::stretch(BrelPanel& root, BrelPanel& middle,
                            const std::vector<display::Watch<BrelPanel>>& panels) {
  // The watches were taken before onInitUIComplete ran, so a panel that ended there is empty now
  // and is passed over.
  std::vector<BrelPanel*> lower;
  for (const auto& panel : panels)
    if (panel && panel->y() > middle.y()) {
      lower.push_back(panel.get());
      otherH += panel->height();
    }

  // A low screen takes from the page's head first, and then from its middle.
  const double height = gameArea().height;
  // For a root area of 1000, a screen of 900 and a crop of 60, cropped is 60. With the middle at
  // 200 and 100 below it, scalingHeight is 900 + 60 - 200 - 100 = 660. An old height of 700 then
  // moves the lower panels up by 40.
  const double cropped = std::clamp(root.area().height - height, 0.0, root.crop);
  root.setY(root.y() - cropped);
  scalingoldHeight = middle.height();
  scalingHeight = height + cropped - middle.y() - otherH;
  scalingProportion = scalingoldHeight > 0 ? scalingHeight / scalingoldHeight : 1;
  getup = scalingoldHeight - scalingHeight;
  middle.setHeight(scalingHeight);
  middle.refurbishSize();
  root.put(middle);
  for (BrelPanel* panel : lower) panel->setY(panel->y() - getup);
  reSetScalingWin();
}

void GameNewWindow::show() {
  setVisible(true);
  // Calls a copy, so that the function survives if the call clears or replaces the member.
  if (const auto ready = loadui_complete_fun; ready && !disposed()) ready();
}

void GameNewWindow::giveUp() {
  if (const auto failed = loadui_failed_fun; failed && !disposed()) failed();
  if (isDialog) dispose();
}

void GameNewWindow::hide() {
  setVisible(false);
  dropListeners();
  if (isDialog) dispose();
}

void GameNewWindow::hideEx() {
  // The qualified call passes over a subclass's own hide. A dialog is disposed of by it, so only
  // the others still need closeSelfWindow.
  GameNewWindow::hide();
  if (!disposed()) closeSelfWindow();
}

GameWindow::GameWindow(std::string atlas) : Window(std::move(atlas)) {
  // These two windows hide the one below them while they are open, so they bring it back.
  ended.listen([this] {
    if (windowName == "fubenstagewin") core::send(core::SHOW_WINDOW, "fubenmapwin");
    if (windowName == "warmonsterwin") core::send(core::SHOW_WINDOW, "fubenstagewin");
  });
}

}  // namespace ui
