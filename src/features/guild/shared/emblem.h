#pragma once

#include "ui/blocks/face_button.h"

namespace guild {

// A guild's nation in a list. One that is neither 1 nor 2 counts as the third.
inline display::Texture emblemOf(std::int32_t nation) {
  return ui::nationBadge(nation == 1 || nation == 2 ? nation : 3);
}

}  // namespace guild
