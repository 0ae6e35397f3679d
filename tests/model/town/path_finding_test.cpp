/*
 * Checks the search for a walk on a grid and the steps that make straight lines of it. The walks
 * are compared with a plain flood fill on random grids, which tells the right length without
 * sharing code with the search. Small grids drawn by hand then pin down the exact cells and the
 * turns. In a grid 0 is free, 1 is a wall and 2 is water, which can't be walked on but doesn't
 * break a straight line.
 */
#include "model/town/path_finding.h"

#include <gtest/gtest.h>
#include <random>

#include "model/town/grid.h"

namespace model {

// The test library finds this by the namespace of Cell, so it must stay in model and outside the
// unnamed namespace. Without it failures would show raw bytes.
void PrintTo(const Cell& cell, std::ostream* out) {
  *out << cell.x << "," << cell.y;
}

namespace {

using Cells = std::vector<Cell>;

int distance(Cell a, Cell b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

// How many steps each cell is away from the start; -1 where none leads to.
PathFinding::Grid flood(const PathFinding::Grid& grid, Cell start) {
  PathFinding::Grid steps(grid.size(), std::vector<std::int32_t>(grid.front().size(), -1));
  steps[start.y][start.x] = 0;
  Cells reached{start};
  // The vector serves as a queue: cells are appended while it is walked through, so an index is
  // used, which stays valid when the vector grows. Taking the cells in this order reaches each by
  // its fewest steps.
  for (std::size_t n = 0; n < reached.size(); ++n) {
    // This is a copy, because push_back() below may move the cells in memory.
    const auto [x, y] = reached[n];
    for (const Cell next : {Cell{x + 1, y}, Cell{x - 1, y}, Cell{x, y + 1}, Cell{x, y - 1}}) {
      // The bounds come first, so that the grid is read inside its edges. A cell with steps
      // already set has been reached on a walk at least as short.
      if (next.y < 0 || next.y >= std::ssize(grid) || next.x < 0 ||
          next.x >= std::ssize(grid.front()) || grid[next.y][next.x] != 0 ||
          steps[next.y][next.x] >= 0)
        continue;
      steps[next.y][next.x] = steps[y][x] + 1;
      reached.push_back(next);
    }
  }
  return steps;
}

TEST(PathFindingTest, FindsTheShortestWalkWhereverThereIsOne) {
  // The seed is fixed, so a failing round can be repeated with the same standard library.
  std::mt19937 dice(23);
  const auto upTo = [&dice](int most) { return std::uniform_int_distribution(0, most)(dice); };
  int found = 0, none = 0;
  for (int round = 0; round < 300; ++round) {
    PathFinding::Grid grid(2 + upTo(12), std::vector<std::int32_t>(2 + upTo(16)));
    // The share of walls in percent, from none to 60, so both open and divided grids turn up.
    const int walls = upTo(60);
    for (auto& row : grid)
      for (auto& value : row) value = upTo(99) < walls ? 1 + upTo(1) : 0;
    // Clears the cell that it picks, so it must run before the grid is given to the search or the
    // flood.
    const auto freeCell = [&] {
      const Cell cell{upTo(int(grid.front().size()) - 1), upTo(int(grid.size()) - 1)};
      grid[cell.y][cell.x] = 0;
      return cell;
    };
    const Cell start = freeCell(), end = freeCell();
    if (start == end) continue;

    PathFinding finder(grid);
    finder.path4(end, start);  // an earlier search leaves nothing behind
    const Cells& walk = finder.path4(start, end);
    const int steps = flood(grid, start)[end.y][end.x];
    // A walk includes both ends, hence one more cell than steps. Where none exists, -1 + 1 = 0
    // asks for an empty walk.
    ASSERT_EQ(std::ssize(walk), steps + 1) << "round " << round;
    ++(steps < 0 ? none : found);
    if (walk.empty()) continue;
    ASSERT_EQ(walk.front(), start);
    ASSERT_EQ(walk.back(), end);
    for (std::size_t n = 1; n < walk.size(); ++n) {
      ASSERT_EQ(distance(walk[n - 1], walk[n]), 1) << "round " << round;
      ASSERT_EQ(grid[walk[n].y][walk[n].x], 0) << "round " << round;
    }
  }
  // Makes sure that the grids have tried both outcomes often enough for the comparison to mean
  // something.
  EXPECT_GT(found, 100);
  EXPECT_GT(none, 30);
}

TEST(PathFindingTest, TurnsOnlyAtWalls) {
  struct Case {
    const char* what;
    PathFinding::Grid grid;
    Cell start, end;
    Cells walk, turns;
  };
  // Walls at the start or end don't stop a walk, but they do keep the line from being drawn past
  // the cell between them. Standing still gives one cell if there is room to move, and nothing
  // otherwise.
  const Case cases[] = {
      {"straight on",
       {{0, 0, 0, 0}},
       {0, 0},
       {3, 0},
       {{0, 0}, {1, 0}, {2, 0}, {3, 0}},
       {{0, 0}, {3, 0}}},
      {"round a wall",
       {{0, 1, 0}, {0, 0, 0}},
       {0, 0},
       {2, 0},
       {{0, 0}, {0, 1}, {1, 1}, {2, 1}, {2, 0}},
       {{0, 0}, {0, 1}, {2, 1}, {2, 0}}},
      {"water is seen across",
       {{0, 2, 0}, {0, 0, 0}},
       {0, 0},
       {2, 0},
       {{0, 0}, {0, 1}, {1, 1}, {2, 1}, {2, 0}},
       {{0, 0}, {2, 0}}},
      {"out of a wall into another",
       {{1, 0, 1}},
       {0, 0},
       {2, 0},
       {{0, 0}, {1, 0}, {2, 0}},
       {{0, 0}, {1, 0}, {2, 0}}},
      {"to where one stands", {{0, 0}}, {0, 0}, {0, 0}, {{0, 0}}, {{0, 0}, {0, 0}}},
      {"with no room to move", {{0, 1}}, {0, 0}, {0, 0}, {}, {}},
      {"walled off", {{0, 1, 0}}, {0, 0}, {2, 0}, {}, {}},
  };
  for (const Case& each : cases) {
    PathFinding finder(each.grid);
    EXPECT_EQ(finder.path4(each.start, each.end), each.walk) << each.what;
    // This takes no cells of its own but shortens the walk found last, so path4() must have run
    // before.
    EXPECT_EQ(finder.optimizePath(), each.turns) << each.what;
  }
}

TEST(PathFindingTest, ALineNamesTheCellsThatItPasses) {
  // Cells are listed from the end with the smaller x, or from the second one if both are equal. A
  // line through a corner, as from 0,0 to 1,1, names the cells on both sides of it.
  EXPECT_EQ(Diagonal::each({0, 0}, {2, 1}), (Cells{{0, 0}, {1, 0}, {1, 1}, {2, 1}}));
  EXPECT_EQ(Diagonal::each({0, 0}, {1, 1}), (Cells{{0, 0}, {1, 0}, {1, 1}, {0, 1}}));
  EXPECT_EQ(Diagonal::each({4, 2}, {4, 2}), (Cells{{4, 2}}));
  EXPECT_EQ(Diagonal::each({1, 0}, {0, 2}), (Cells{{0, 2}, {0, 1}, {1, 1}, {1, 0}}));
  EXPECT_EQ(Diagonal::each({3, 1}, {3, 3}), (Cells{{3, 3}, {3, 2}, {3, 1}}));
}

TEST(PathFindingTest, TheTownIsCrossedInAStraightLine) {
  EXPECT_EQ(juli2(0, 0), (Cell{0, 0}));
  EXPECT_EQ(juli2(541, 455), (Cell{0, 1})) << "half-way between two, the first one counts";
  // Points far outside are drawn to the last cell.
  EXPECT_EQ(juli2(9999, 9999), (Cell{17, 12}));
  std::vector<Place> way{{1, 1}};
  // Appends to the places that are there already. The first and last are the exact points given,
  // and those between are the places of cells.
  juli3(500, 420, 700, 560, way);
  EXPECT_EQ(way, (std::vector<Place>{{1, 1}, {500, 420}, {509, 422}, {701, 550}, {700, 560}}));
}

}  // namespace
}  // namespace model
