#pragma once

#include "display/container.h"
#include "frame/window_table.h"

namespace frame {

// Everything that is drawn during one entry into the game, from the land up to the marquee. Each
// layer is reached through its own `getInstance`.
class Layers final : public display::Container {
 public:
  explicit Layers(const WindowTable& table);
};

}  // namespace frame
