#pragma once

#include "display/container.h"
#include "frame/window_table.h"

namespace frame {

class WorkTimeFrame;

// Everything that is drawn during one entry into the game, from the land up to the marquee. Each
// layer is reached through its own `getInstance`.
class Layers final : public display::Container {
 public:
  explicit Layers(const WindowTable& table);
};

// Lays the older town's popup over everything, during an entry into the game.
WorkTimeFrame& addWorkTimeFrame();

}  // namespace frame
