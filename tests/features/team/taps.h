/*
 * Names the team's windows and collects the ways to them that the tests and visits share. Most
 * begin at home, so they work from wherever the player is.
 */
#pragma once

#include "support/play/play.h"

namespace team_taps {

inline constexpr const char* PAGE = "qvzudui";
inline constexpr const char* MATCHING = "zuduipipei";
inline constexpr const char* DEPLOYMENT = "zuduishangzhen";
inline constexpr const char* DUNGEONS = "zuduifubenwin";
inline constexpr const char* PASSES = "zuduifubenguanqia";

inline Arrival withoutATeam() {
  return {.orders = {"disband"}};
}

inline void toTheTeam(Play& play) {
  play.goHome();
  play.tap("bar", "btZudui");
}

inline auto byTheTeamsButton(const char* button) {
  return [=](Play& play) {
    toTheTeam(play);
    play.tap(PAGE, button);
  };
}

inline void toTheDungeons(Play& play) {
  play.goHome();
  play.tap("mainwin", "btn_3");
}

inline void toRedCliff(Play& play) {
  toTheDungeons(play);
  // The faces are counted from 0, so this is the fourth dungeon.
  play.tap(DUNGEONS, "btn_face", 3);
}

// Expects the message dialog to be open already. The tap on the field comes first so that the
// typed words go into it.
inline void leaveAMessage(Play& play, const std::string& words) {
  play.tap("zuiduiliuyanAlert", "text_liuyan");
  play.type(words);
  play.tap("zuiduiliuyanAlert", "btn_baochun");
}

}  // namespace team_taps
