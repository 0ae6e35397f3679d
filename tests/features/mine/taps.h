#pragma once

#include "support/play/play.h"

namespace mine_taps {

inline constexpr const char *MINE = "qvkuangwin", *SLOT = "qvwakuangstarwin";

inline void toTheMine(Play& play) {
  play.goHome();
  play.tap("mainwin", "btn_8");
  play.pass(std::chrono::seconds{3});  // a tap on the strip of levels would only stop its scrolling
}

// Opens the slot if it isn't, and digs there or stops.
inline void actOn(Play& play, const char* slot) {
  if (!play.shows(SLOT)) play.tap(MINE, slot);
  play.tap(SLOT, "btn_act");
}

}  // namespace mine_taps
