/*
 * Finds walks on a grid with an A* search over the four neighbours of a cell, and shortens them to
 * their turning points. path4 resets the nodes, expands the open cell with the smallest f and
 * follows the parents back from the end. optimizePath then works on the walk left in path, so
 * path4 has to run first. It asks Diagonal::each which cells a straight line touches.
 */
#include "model/town/path_finding.h"

#include <algorithm>
#include <cstdlib>

namespace model {
namespace {

constexpr std::int32_t STEP = 10;

// The cells of a line that is longer along one axis than across it: how far along, and how far
// across. It may pass through two cells at one place along.
std::vector<Cell> slantedLine(std::int32_t length, double slope) {
  // Column 0 needs no second cell: the slope is below 1, so the line leaves it less than half a
  // cell across. Length 2 with slope 0.5 gives (0,0), (1,0), (1,1), (2,1).
  std::vector<Cell> cells{{0, 0}};
  std::int32_t across = 0;
  const auto isInRow = [&across](double place) {
    return across - 0.5 < place && place < across + 0.5;
  };
  for (std::int32_t along = 1; along <= length; ++along) {
    const double enters = (along - 0.5) * slope, leaves = (along + 0.5) * slope;
    if (!isInRow(enters) && !isInRow(leaves)) continue;
    cells.push_back({along, across});
    if (isInRow(leaves)) continue;
    cells.push_back({along, ++across});
  }
  return cells;
}

// A line from corner to corner, with the cells on both sides.
std::vector<Cell> evenLine(std::int32_t length) {
  // Length 1 gives all four cells of a 2 by 2 block, so an obstacle beside the diagonal blocks it
  // too. The two conditions keep the side cells within the square.
  std::vector<Cell> cells;
  for (std::int32_t n = 0; n <= length; ++n) {
    cells.push_back({n, n});
    if (n > 0) cells.push_back({n - 1, n});
    if (n < length) cells.push_back({n + 1, n});
  }
  return cells;
}

}  // namespace

// Computes the line as if it ran right and down with its longer side along x, then swaps and
// mirrors the cells into place. From (0,2) to (2,1) they are (0,2), (1,2), (1,1), (2,1). Equal
// cells go to evenLine(0), which avoids dividing by zero.
std::vector<Cell> Diagonal::each(Cell a, Cell b) {
  const Cell origin = a.x < b.x ? a : b;
  const std::int32_t columns = std::abs(a.x - b.x), rows = std::abs(a.y - b.y);
  const std::int32_t down = (a.x < b.x) == (a.y < b.y) ? 1 : -1;
  const bool isSteep = columns < rows;
  std::vector<Cell> cells =
      columns == rows
          ? evenLine(columns)
          : slantedLine(std::max(columns, rows),
                        static_cast<double>(std::min(columns, rows)) / std::max(columns, rows));
  for (Cell& cell : cells) {
    if (isSteep) std::swap(cell.x, cell.y);
    cell = {origin.x + cell.x, origin.y + down * cell.y};
  }
  return cells;
}

PathFinding::PathFinding(const Grid& grid)
    : width_(grid.empty() ? 0 : static_cast<std::int32_t>(grid.front().size())),
      height_(static_cast<std::int32_t>(grid.size())) {
  // Row by row, as at() and valueAt() compute their index. Later code keeps pointers to these
  // nodes, so nodes_ must not grow after this.
  for (std::int32_t y = 0; y < height_; ++y)
    for (std::int32_t x = 0; x < width_; ++x)
      nodes_.push_back({.cell = {x, y},
                        .value = grid[static_cast<std::size_t>(y)][static_cast<std::size_t>(x)]});
}

const std::vector<Cell>& PathFinding::path4(Cell start, Cell end) {
  path.clear();
  open_.clear();
  // Clears the marks, costs and parents of the last search but keeps cell and value.
  for (Node& node : nodes_) node = {.cell = node.cell, .value = node.value};
  for (Node* current = &at(start);; current = takeFirst()) {
    if (!current) return path;
    current->closed = true;
    const auto [x, y] = current->cell;
    for (const Cell next : {Cell{x, y - 1}, Cell{x - 1, y}, Cell{x + 1, y}, Cell{x, y + 1}}) {
      if (next.x < 0 || next.x >= width_ || next.y < 0 || next.y >= height_) continue;
      Node& node = at(next);
      // Tested before the value, so an end that is an obstacle can still be reached.
      if (next == end) {
        node.parent = current;
        return walkBack(node, start);
      }
      if (node.value == 0 && !node.closed) score(node, *current, end);
    }
  }
}

const std::vector<Cell>& PathFinding::walkBack(const Node& end, Cell start) {
  // If the end is also the start, the parents form a ring.
  const Node* node = &end;
  for (; node->cell != start; node = node->parent) path.push_back(node->cell);
  path.push_back(start);
  std::ranges::reverse(path);
  return path;
}

void PathFinding::score(Node& node, Node& from, Cell end) {
  const std::int32_t g = from.g + STEP;
  // An open node is scored again when the new way is no longer than the old one. It must leave
  // open_ before f changes, because the sorting and the mean both rely on the old f.
  if (node.open) {
    if (node.g < g) return;
    remove(static_cast<std::size_t>(std::ranges::find(open_, &node) - open_.begin()));
  }
  node.g = g;
  // With from.g at 20 and the end two columns and one row away, g is 30 and f is 60.
  node.f = g + STEP * (std::abs(node.cell.x - end.x) + std::abs(node.cell.y - end.y));
  node.parent = &from;
  insert(node);
}

void PathFinding::insert(Node& node) {
  node.open = true;
  // Below the mean a node goes before those with equal f, otherwise after them. Changing this can
  // change which walk is found.
  const bool isBelowMean = !open_.empty() && node.f < mean_;
  const auto place = isBelowMean ? std::ranges::lower_bound(open_, node.f, {}, &Node::f)
                                 : std::ranges::upper_bound(open_, node.f, {}, &Node::f);
  open_.insert(place, &node);
  // Starts the mean afresh, since remove leaves the old value when the list empties. Adding 60 to
  // a lone 40 then gives 50.
  if (open_.size() == 1) mean_ = node.f;
  mean_ += (node.f - mean_) / static_cast<double>(open_.size());
}

PathFinding::Node* PathFinding::takeFirst() {
  if (open_.empty()) return nullptr;
  Node* first = open_.front();
  remove(0);
  return first;
}

void PathFinding::remove(std::size_t place) {
  Node& node = *open_[place];
  node.open = false;
  open_.erase(open_.begin() + static_cast<std::ptrdiff_t>(place));
  if (!open_.empty()) mean_ += (mean_ - node.f) / static_cast<double>(open_.size());
}

std::vector<Cell> PathFinding::optimizePath() const {
  if (path.empty()) return {};
  std::vector<Cell> turns{path.front()};
  // Starts at the third cell. When the line from the last turn to path[n] touches a 1, the cell
  // before path[n] becomes the next turn.
  for (std::size_t n = 2; n < path.size(); ++n)
    if (std::ranges::any_of(Diagonal::each(turns.back(), path[n]),
                            [this](Cell cell) { return valueAt(cell) == 1; }))
      turns.push_back(path[n - 1]);
  turns.push_back(path.back());
  return turns;
}

}  // namespace model
