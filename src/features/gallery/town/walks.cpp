/*
 * Builds a small map out of lines of digits and puts a walker on it, in a panel that fits it
 * exactly.
 */
#include "features/gallery/town.h"
#include "features/gallery/town/walk_grid.h"
#include "ui/widgets/panel.h"

namespace gallery {

void fillTownWalks(Shelf& shelf) {
  shelf.heading("寻路");
  // 1 is a wall; 2 is water, which can't be walked on but doesn't hide what lies behind.
  const char* const ROWS[] = {"000000010000000000", "011111010111110000", "010001010100010220",
                              "010101000101010220", "010100010100010000", "010111110111011110",
                              "000000000000000010", "111011111101111010", "000010000100001010",
                              "022010110101101010", "022000100001001000", "000011111111001111",
                              "000000000000000100"};
  model::PathFinding::Grid grid;
  // The loop's first part adds an empty row, which the digits then fill as numbers. All lines need
  // the same length, since WalkGrid compares each wall with the cell below.
  for (const std::string_view row : ROWS)
    for (grid.emplace_back(); const char value : row) grid.back().push_back(value - '0');
  constexpr double MARGIN = 40;
  // 18 columns of 50 and two margins make 980, the shelf's width; 13 rows make the panel 730 high.
  auto& map = shelf.place<ui::BrelPanel>("点一处，便走过去", "AframeBox10", Shelf::WIDTH,
                                         std::size(ROWS) * WalkGrid::SIDE + 2 * MARGIN);
  // The walk begins at the upper left, which has to be a free cell.
  auto& walk = map.add<WalkGrid>(grid, model::Cell{0, 0});
  walk.setName("walk");
  walk.moveTo(MARGIN, MARGIN);
}

}  // namespace gallery
