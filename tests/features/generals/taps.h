#pragma once

#include "support/play/play.h"

namespace generals_taps {

// A new role beats the first two stages' bosses, who leave the souls of a general.
inline void winTheFirstSouls(Play& play) {
  const auto& player = Play::info();
  for (const int stage : {1, 2}) {
    play.tap("bar", "btFight");
    play.until([&] { return player.level >= 2 * stage; }, std::chrono::minutes{30});
    if (stage == 2) play.tap("qvwarwindow", "btn_nextfb");
    play.tap("qvwarwindow", "btn_tiaozhan");
    play.until([&] { return player.fubenid > stage; });
    play.pass(std::chrono::seconds{10});
    play.goHome();
  }
}

}  // namespace generals_taps
