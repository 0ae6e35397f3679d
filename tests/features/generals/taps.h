#pragma once

#include "display/container.h"
#include "support/play/play.h"

namespace generals_taps {

inline constexpr const char* ROSTER = "qvwujiangwin";
inline constexpr const char* RESTING = "wujiangshagnzhenwin";
inline constexpr const char* EXCHANGE = "wujiangwupinduihuanWin";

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

// Without a general, it asks whether he will recruit one.
inline void openRoster(Play& play) {
  play.tap("bar", "btWujiang");
  play.tap("qvzhuangbeiwin", "wujiang_btn");
}

inline void recruitByTaps(Play& play, int type) {
  auto& tablet = play.part<display::Container>(EXCHANGE, "offer_" + std::to_string(type));
  play.tap(*tablet.find("btn_duihuan"));
  play.tap("alert", "ok_btn");
}

inline void deployFirst(Play& play) {
  play.tap(ROSTER, "button_98");
  play.tap(RESTING, "btn_deploy");
}

}  // namespace generals_taps
