#pragma once

#include "model/town/path_finding.h"
#include "ui/component.h"

namespace gallery {

// A grid with somebody on it, who walks to the cell that is tapped. His steps are drawn, and the
// way-points at which he turns. If he can't get there, he stays, and the cell is crossed out.
class WalkGrid : public ui::Component {
 public:
  static constexpr double SIDE = 50;  // a cell's side

  WalkGrid(model::PathFinding::Grid grid, model::Cell start);

  void goTo(model::Cell goal);
  void onTouch(display::TouchEvent& event) override;

 private:
  void step(model::Cell cell);
  void line(model::Cell from, model::Cell to);
  void mark(const char* picture, model::Cell cell, double size);

  const model::PathFinding::Grid grid_;
  model::PathFinding walks_{grid_};
  model::Cell place_;
  display::Container* way_;
};

}  // namespace gallery
