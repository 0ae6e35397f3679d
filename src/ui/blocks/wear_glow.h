#pragma once

// The lights that run round enhanced gear. They rest while nobody sees them.
//
//   slot.add<WearGlow>(158, 158).show(piece.sxv);

#include <cstdint>
#include <vector>

#include "display/object.h"
#include "display/texture.h"
#include "platform/timers.h"

namespace ui {

class WearGlow : public display::DisplayObject {
 public:
  WearGlow(double width, double height);  // the size of the cell, at whose corner it stands

  void show(std::int32_t enhancement);                   // 0: no glow
  const std::string& effect() const { return effect_; }  // how its frames are named, or ""

  void draw(display::Painter& painter) const override;

 private:
  void tick();

  const display::Rect place_;
  std::string effect_;
  std::vector<display::Texture> frames_;
  std::size_t frame_ = 0;
  mutable platform::Timer timer_;  // mutable, because `draw` starts it
  mutable bool seen_ = false;      // drawn since the last tick
};

}  // namespace ui
