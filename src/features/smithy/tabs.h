#pragma once

// The smithy's own three tabs. Each is laid out as a whole page, and leaves its top to the host.

#include <algorithm>
#include <memory>
#include <vector>

#include "core/view_control.h"
#include "model/bag.h"
#include "ui/game_window.h"

namespace smithy {

using Row = model::PackItemLibQV::Row;

// What the two choice dialogs report to their tabs.
inline constexpr core::ViewEvent<const std::vector<Row>&> QUE_REN_ZB_RL{"QueRenZBRL"};
inline constexpr core::ViewEvent<const Row&> GET_SELECT_ITEM_LINGWU{"GetSelectItemlingwu"};

std::vector<Row> bagRowsWhere(bool (*test)(const model::PackItemDataQV&));  // keeps the bag's order

std::unique_ptr<ui::GameNewWindow> smeltingTab();
std::unique_ptr<ui::GameNewWindow> forgingTab(const Row& recipe);  // chosen at first, unless null
std::unique_ptr<ui::GameNewWindow> lostBookTab();

// What the tabs fit to the screen's height with, from `reSetScalingWin` on.
class SmithyTab : public ui::GameNewWindow {
 protected:
  // The factor on sizes. A screen that is higher than the design is no wider, so nothing grows.
  double shrinkage() const { return std::min(scalingProportion, 1.0); }

  void fitTop(std::string_view id);      // moves the widget, which keeps its size
  void fitControl(std::string_view id);  // scales about the centre, which keeps its column
  void fitNumberedControls(int count);   // fits "compt_1" and onwards
  void fitGround(std::string_view id);   // stretches a frame, which keeps its corners
  void fitPainting(std::string_view id) { ui(id)->setScaleY(scalingProportion); }
};

}  // namespace smithy
