/*
 * Draws a grid as coloured tiles and, at a tap on it, has a way searched from the present cell to
 * the tapped one and drawn. place_ is where the next search begins, and it moves on only when a
 * way was found. What belongs to the latest way goes into way_, which goTo empties first.
 */
#include "features/town/shared/walk_grid.h"

#include <cmath>

#include "display/image.h"
#include "ui/widgets/pictures.h"

namespace town {
namespace {

constexpr display::Rgb GROUND[] = {0xE9DBBB, 0xE1D1AC}, WALL = 0x4A3028, WALL_TOP = 0x6B4A3C,
                       WATER = 0x7FA8B8, STEP = 0xC2402F, LINE = 0x8F6328;

display::Point middle(model::Cell cell) {
  return {(cell.x + 0.5) * WalkGrid::SIDE, (cell.y + 0.5) * WalkGrid::SIDE};
}

}  // namespace

WalkGrid::WalkGrid(const model::PathFinding::Grid& grid, model::Cell start)
    : walks_(grid), place_(start), way_(add<display::Container>()) {
  std::size_t ground = 0;
  for (std::size_t row = 0; row < grid.size(); ++row)
    for (std::size_t column = 0; column < grid[row].size(); ++column) {
      const std::int32_t value = grid[row][column];
      const display::Rgb colour = value == 0   ? GROUND[(row + column) % 2]
                                  : value == 1 ? WALL
                                               : WATER;
      const auto lay = [&](double height, display::Rgb shade) {
        auto tile = std::make_unique<display::Quad>(SIDE, height, shade);
        tile->moveTo(SIDE * static_cast<double>(column), SIDE * static_cast<double>(row));
        // way_ is a child already, so inserting at a rising index from 0 keeps it above the tiles.
        // A wall uses up two indices, which is why tiles are counted and not cells.
        add(std::move(tile), ground++);
      };
      lay(SIDE, colour);
      // The lighter slab covers the upper 70 percent of a wall and leaves a dark strip below it.
      if (value == 1) lay(SIDE * 0.7, WALL_TOP);
    }
  way_.setTouchable(false);
  mark("meridian_orb", place_, SIDE);
}

void WalkGrid::onTouch(display::TouchEvent& event) {
  Component::onTouch(event);
  const display::Point point = event.in(*this);
  // The cast cuts off the fraction, so a point 2.6 sides across falls in column 2. The extent test
  // before it keeps points outside the grid from becoming cells.
  if (event.is(display::TouchPhase::Ended) && !event.touch.together && extent().contains(point))
    goTo({static_cast<std::int32_t>(point.x / SIDE), static_cast<std::int32_t>(point.y / SIDE)});
}

void WalkGrid::goTo(model::Cell goal) {
  way_.clear();
  const std::vector<model::Cell>& walk = walks_.path4(place_, goal);
  for (const model::Cell cell : walk) step(cell);
  // Takes no way as an argument and works on the one just found, so it has to follow path4.
  const std::vector<model::Cell> turns = walks_.optimizePath();
  for (std::size_t n = 1; n < turns.size(); ++n) line(turns[n - 1], turns[n]);
  for (const model::Cell cell : turns) mark("meridian_point", cell, SIDE * 0.7);
  if (walk.empty())
    mark("nui_icon_error", goal, SIDE);
  else
    place_ = goal;
  // Drawn last, so the orb lies over the steps, lines and points.
  mark("meridian_orb", place_, SIDE);
}

void WalkGrid::step(model::Cell cell) {
  constexpr double SIZE = SIDE / 5;
  const display::Point centre = middle(cell);
  way_.add<display::Quad>(SIZE, SIZE, STEP).moveTo(centre.x - SIZE / 2, centre.y - SIZE / 2);
}

void WalkGrid::line(model::Cell from, model::Cell to) {
  constexpr double WIDTH = 6;
  const display::Point start = middle(from), end = middle(to);
  auto& drawn = way_.add<display::Quad>(std::hypot(end.x - start.x, end.y - start.y), WIDTH, LINE);
  // With the pivot in the middle of its left end, the bar turns about the centre of the first cell
  // and its far end meets that of the second.
  drawn.setPivot(0, WIDTH / 2);
  drawn.moveTo(start.x, start.y);
  drawn.setRotation(std::atan2(end.y - start.y, end.x - start.x));
}

void WalkGrid::mark(const char* picture, model::Cell cell, double size) {
  const display::Point centre = middle(cell);
  auto& drawn = way_.add<display::Image>(ui::picture(picture));
  drawn.resize(size, size);
  drawn.moveTo(centre.x - size / 2, centre.y - size / 2);
}

}  // namespace town
