#pragma once

#include <cstdint>
#include <vector>

namespace model {

struct Cell {
  std::int32_t x = 0, y = 0;  // column and row, from 0
  bool operator==(const Cell&) const = default;
};

// Finds a walk on a grid, from neighbour to neighbour. A cell of value 0 can be walked on. Any
// other is an obstacle, but only 1 also stands in the way of a straight line.
class PathFinding {
 public:
  using Grid = std::vector<std::vector<std::int32_t>>;  // row by row, all equally long

  explicit PathFinding(const Grid& grid);

  // The way from the start to the end, both included; empty where there is none. Both must lie on
  // the grid, and may be obstacles themselves.
  const std::vector<Cell>& path4(Cell start, Cell end);
  std::vector<Cell> optimizePath() const;  // only the cells at which the last walk turns

  std::vector<Cell> path;  // the last walk

 private:
  struct Node {
    Cell cell;
    std::int32_t value = 0;
    bool closed = false, open = false;
    std::int32_t g = 0, f = 0;  // the way so far, and the least that the whole way can be
    Node* parent = nullptr;
  };

  Node& at(Cell cell) { return nodes_[static_cast<std::size_t>(cell.y * width_ + cell.x)]; }
  std::int32_t valueAt(Cell cell) const {
    return nodes_[static_cast<std::size_t>(cell.y * width_ + cell.x)].value;
  }
  void score(Node& node, Node& from, Cell end);
  const std::vector<Cell>& walkBack(const Node& end, Cell start);
  void insert(Node& node);
  Node* takeFirst();  // null when no cell is left to try
  void remove(std::size_t place);

  std::int32_t width_, height_;
  std::vector<Node> nodes_;
  // Sorted by f. Among equals, the order depends on the mean f at the time of each insertion, and
  // decides which of several walks is found.
  std::vector<Node*> open_;
  double mean_ = 0;
};

struct Diagonal {
  // The cells that the straight line between the middles of two cells passes through. One may come
  // twice.
  static std::vector<Cell> each(Cell a, Cell b);
};

}  // namespace model
