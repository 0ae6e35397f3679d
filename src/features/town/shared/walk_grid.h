#pragma once

#include "model/town/path_finding.h"
#include "ui/component.h"

namespace town {

// A grid with somebody on it, who walks to the cell that is tapped. His steps are drawn, and the
// way-points at which he turns. Where there is no way, he stays, and the goal is crossed out.
class WalkGrid : public ui::Component {
 public:
  static constexpr double SIDE = 52;  // of a cell

  WalkGrid(const model::PathFinding::Grid& grid, model::Cell start);

  void goTo(model::Cell goal);
  void onTouch(display::TouchEvent& event) override;

 private:
  void step(model::Cell cell);
  void line(model::Cell from, model::Cell to);
  void mark(const char* picture, model::Cell cell, double size);

  model::PathFinding walks_;
  model::Cell place_;
  display::Container& way_;
};

}  // namespace town
