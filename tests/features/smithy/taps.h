/*
 * Names two smithy windows and takes a played role to the smithy and through one smelt of whatever
 * auto-fill chooses.
 */
#pragma once

#include "support/play/play.h"

namespace smithy_taps {

inline constexpr const char *SMITHY = "qvronglianwin", *MAKING = "qvzbdazaowin";

inline void toTheSmithy(Play& play) {
  play.goHome();
  play.tap("mainwin", "btn_7");
}

inline void smeltWhatComesFirst(Play& play) {
  play.pass(std::chrono::seconds{1});  // an earlier smelt ends
  play.tap(SMITHY, "btn_9");
  play.tap(SMITHY, "btn_8");
  // An enhanced piece among them raises a question first.
  if (play.shows("alert")) play.tap("alert", "ok_btn");
}

}  // namespace smithy_taps
