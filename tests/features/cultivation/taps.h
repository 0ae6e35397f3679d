#pragma once

#include "app/client.h"
#include "support/places.h"
#include "support/play/play.h"

namespace cultivation_taps {

inline constexpr const char* PAGE = "qvbingfawin";

// Drags a tile onto a slot. No time passes, so the command is still on its way.
inline void dragTile(Play& play, std::string_view tile, std::string_view slot) {
  const auto touch = [&](platform::TouchPhase phase, std::string_view id) {
    const display::Rect box = placeOf(play.part(PAGE, id));
    const platform::Input input =
        platform::TouchInput{0, phase, box.x + box.width / 2, box.y + box.height / 2};
    play.client().handle({&input, 1});
  };
  touch(platform::TouchPhase::Began, tile);
  touch(platform::TouchPhase::Moved, "instruction");
  touch(platform::TouchPhase::Moved, slot);
  touch(platform::TouchPhase::Ended, slot);
}

inline void dropTile(Play& play, std::string_view tile, std::string_view slot) {
  dragTile(play, tile, slot);
  play.settle();
}

}  // namespace cultivation_taps
