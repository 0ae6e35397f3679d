/*
 * Names the city's windows and walks to their screens, so that played tests and visits share one
 * route to each. The workshop and the petitions are reached through city 1, the merchant through
 * city 3; dispatch and answer need the city window open already.
 */
#pragma once

#include "support/play/play.h"

namespace city_taps {

inline constexpr const char *CITY = "qvtyinfowin", *HOURS = "qvtysetingwin", *AID = "qvtyzylcwin",
                            *GRANARY = "qvtyliangcangtwin", *CAPACITY = "qvtylckrwin";

inline void toTaoyuan(Play& play) {
  play.open(CITY, 1);
}
inline void toChengdu(Play& play) {
  play.open(CITY, 3);
}
inline void toWorkshop(Play& play) {
  toTaoyuan(play);
  play.tap(CITY, "tab0");
}
inline void toPetitions(Play& play) {
  toTaoyuan(play);
  play.tap(CITY, "tab2");
}
inline void toMerchant(Play& play) {
  toChengdu(play);
  play.tap(CITY, "btn_dashangj");
}
inline void dispatch(Play& play, const std::string& tile) {
  // The button is tapped only if the list is not showing yet.
  if (!play.shows(CITY, "panel_wjbg")) play.tap(CITY, "btn_wjadd");
  play.tap(CITY, tile);
}
inline void answer(Play& play) {
  play.tap(CITY, "btn_set1");
  play.tap(CITY, "button_cqqueren");
}

}  // namespace city_taps
