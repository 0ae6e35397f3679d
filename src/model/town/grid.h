#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "model/town/path_finding.h"

namespace model {

// The older town's grid. Its places are in points of the stage.
using Place = std::array<double, 2>;

const PathFinding::Grid& map_path2();  // every cell can be walked on
Place map_path(Cell cell);             // where the cell's middle lies

Cell juli2(double x, double y);  // the cell whose middle is nearest

// Appends the way from one place to another: both of them, and the cells between at which it turns.
void juli3(double x1, double y1, double x2, double y2, std::vector<Place>& way);

}  // namespace model
