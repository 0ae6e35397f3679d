/*
 * Draws a grid of cells and lets a figure walk on it. The ground is laid once, in the constructor;
 * all that changes lies in a layer above it, which each walk clears and draws anew. A tap is
 * turned into a cell, the path finder looks for a way there from the figure's place, and either
 * the way is drawn and the place moves on, or the goal is crossed out and the figure stays.
 */
#include "features/gallery/town/walk_grid.h"

#include <cmath>

#include "display/image.h"
#include "ui/widgets/pictures.h"

namespace gallery {
namespace {

constexpr display::Rgb GROUND[] = {0xE9DBBB, 0xE1D1AC}, WALL = 0x4A3028, WALL_TOP = 0x6B4A3C,
                       WATER = 0x7FA8B8, STEP = 0xC2402F, LINE = 0x8F6328;

// Cell {2, 0} has its middle at (125, 25).
display::Point middle(model::Cell cell) {
  return {(cell.x + 0.5) * WalkGrid::SIDE, (cell.y + 0.5) * WalkGrid::SIDE};
}

}  // namespace

// walks_ is built from grid_, so grid_ must stay declared ahead of it.
WalkGrid::WalkGrid(model::PathFinding::Grid grid, model::Cell start)
    : grid_(std::move(grid)), place_(start) {
  const auto lay = [this](std::size_t column, std::size_t row, double height, display::Rgb colour) {
    add<display::Quad>(SIDE, height, colour)
        .moveTo(SIDE * static_cast<double>(column), SIDE * static_cast<double>(row));
  };
  for (std::size_t row = 0; row < grid_.size(); ++row)
    for (std::size_t column = 0; column < grid_[row].size(); ++column) {
      const std::int32_t value = grid_[row][column];
      // A wall shows its front if it is in the last row or the cell below isn't a wall. Its top
      // then covers 35 of 50, and the lower 15 keep the darker colour. The last row is tested
      // first, so no row beyond it is read; the rows must be equally long.
      const bool showsFront = row + 1 == grid_.size() || grid_[row + 1][column] != 1;
      lay(column, row, SIDE, value == 0 ? GROUND[(row + column) % 2] : value == 1 ? WALL : WATER);
      if (value == 1) lay(column, row, showsFront ? SIDE * 0.7 : SIDE, WALL_TOP);
    }
  way_ = &add<display::Container>();
  // The layer covers the ground, so it lets touches through to the grid.
  way_->setTouchable(false);
  mark("user_face_1", place_, SIDE);
}

void WalkGrid::onTouch(display::TouchEvent& event) {
  Component::onTouch(event);
  if (!event.taps(*this)) return;
  const display::Point point = event.in(*this);
  // The cast cuts off the fraction: a tap at x 149 gives 2.98 and so column 2.
  goTo({static_cast<std::int32_t>(point.x / SIDE), static_cast<std::int32_t>(point.y / SIDE)});
}

// The goal must lie within the grid, as it is used as an index without a check.
void WalkGrid::goTo(model::Cell goal) {
  way_->clear();
  // The finder itself would step onto a wall that is the goal.
  const bool isFree =
      grid_[static_cast<std::size_t>(goal.y)][static_cast<std::size_t>(goal.x)] == 0;
  // The finder is asked only if the goal is free, and an empty path means that there is no way.
  if (isFree && !walks_.path4(place_, goal).empty()) {
    for (const model::Cell cell : walks_.path) step(cell);
    const std::vector<model::Cell> turns = walks_.optimizePath();
    for (std::size_t n = 1; n < turns.size(); ++n) line(turns[n - 1], turns[n]);
    for (const model::Cell cell : turns) mark("red_image", cell, SIDE * 0.7);
    place_ = goal;
  } else {
    mark("nui_icon_error", goal, SIDE);
  }
  // Clearing the layer has removed the figure too, so it is drawn again in both cases, at the goal
  // or where it stood.
  mark("user_face_1", place_, SIDE);
}

void WalkGrid::step(model::Cell cell) {
  constexpr double SIZE = SIDE / 5;
  const display::Point centre = middle(cell);
  way_->add<display::Quad>(SIZE, SIZE, STEP).moveTo(centre.x - SIZE / 2, centre.y - SIZE / 2);
}

void WalkGrid::line(model::Cell from, model::Cell to) {
  constexpr double WIDTH = 6;
  // A flat bar as long as the distance, turned about the middle of its left edge, which lies on
  // the start. From {0, 0} to {0, 2} it is 100 long and turned by a quarter.
  const display::Point start = middle(from), end = middle(to);
  auto& drawn = way_->add<display::Quad>(std::hypot(end.x - start.x, end.y - start.y), WIDTH, LINE);
  drawn.setPivot(0, WIDTH / 2);
  drawn.moveTo(start.x, start.y);
  drawn.setRotation(std::atan2(end.y - start.y, end.x - start.x));
}

void WalkGrid::mark(const char* picture, model::Cell cell, double size) {
  const display::Point centre = middle(cell);
  auto& drawn = way_->add<display::Image>(ui::picture(picture));
  drawn.resize(size, size);
  drawn.moveTo(centre.x - size / 2, centre.y - size / 2);
}

}  // namespace gallery
