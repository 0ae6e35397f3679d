/*
 * Turns places on the stage into cells of an 18 by 13 grid and back, and builds a way by snapping
 * both ends to cells, letting PathFinding join them and adding the middles of the cells it keeps.
 */
#include "model/town/grid.h"

#include <algorithm>
#include <cmath>

namespace model {
namespace {

constexpr std::int32_t COLUMNS = 18, ROWS = 13;
// LEFT and TOP are the middle of the first cell, not its corner.
constexpr double SIDE = 64, LEFT = 509, TOP = 422;

std::int32_t nearestOf(std::int32_t count, double place) {
  const double index = std::ceil(place / SIDE - 0.5);  // half-way between two, the first counts
  // Places outside the grid go to its edge.
  return static_cast<std::int32_t>(std::clamp(index, 0.0, count - 1.0));
}

}  // namespace

const PathFinding::Grid& map_path2() {
  static const PathFinding::Grid grid(ROWS, std::vector<std::int32_t>(COLUMNS));
  return grid;
}

Place map_path(Cell cell) {
  return {LEFT + SIDE * cell.x, TOP + SIDE * cell.y};
}

Cell juli2(double x, double y) {
  return {nearestOf(COLUMNS, x - LEFT), nearestOf(ROWS, y - TOP)};
}

void juli3(double x1, double y1, double x2, double y2, std::vector<Place>& way) {
  PathFinding walks(map_path2());
  walks.path4(juli2(x1, y1), juli2(x2, y2));
  way.push_back({x1, y1});
  for (const Cell cell : walks.optimizePath()) way.push_back(map_path(cell));
  way.push_back({x2, y2});
}

}  // namespace model
