#pragma once

#include <cstdint>

#include "core/fields.h"

namespace guidance {

// What opens "videowin": the introduction of the features around a level.
struct Introduction {
  enum Type { FIRST_ENTRY = 0, REPLAY = 1 };
  std::int32_t lv = 0;  // 0 is the welcome to the game
  std::int32_t showtype = FIRST_ENTRY;

  static Introduction read(const core::Fields& event) {
    return {event.integer("lv"), event.integer("showtype")};
  }
};

}  // namespace guidance
