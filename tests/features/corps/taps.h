/*
 * Holds the window names and the ways through the corps windows that the tests share. The ways
 * build on each other: each begins at home and goes by way of the residence, so it can be called
 * from wherever the player stands. tapAndAgree() and foundACorps() are different, as they need
 * their window to be open already.
 */
#pragma once

#include "support/play/play.h"

namespace corps_taps {

inline constexpr const char* HALL = "qvzzmainwin";
inline constexpr const char* TOURNAMENT = "qvzzbwdhwin";
inline constexpr const char* LETTERS = "shouyaoxinxi";
inline constexpr const char* CREATION = "chuangjiangame";
inline constexpr const char* STANDINGS = "qvzzbwpmwin";

// Finds the words anywhere in the text; an empty search text is therefore always found.
inline bool holds(const std::string& text, std::string_view words) {
  return text.find(words) != std::string::npos;
}

// Suits buttons that ask for confirmation. If the tap raises no alert, the second tap has nothing
// to confirm.
inline void tapAndAgree(Play& play, const char* window, const char* id) {
  play.tap(window, id);
  play.tap("alert", "ok_btn");
}

inline Arrival withoutACorps() {  // he has no corps, but the gold to found one
  return {.player = "newcomer", .orders = {"recruit 30", "recharge 198 newcomer"}};
}

// Residence and hall are tabs of one window, which is why the next step still taps in HALL.
inline void toTheResidence(Play& play) {
  play.goHome();
  play.tap("mainwin", "btn_5");
}

inline void toTheHall(Play& play) {
  toTheResidence(play);
  play.tapText(HALL, "演武堂");
}

inline void toTheManagement(Play& play) {
  toTheHall(play);
  play.tapText(HALL, "战队管理");
}

// Doesn't check the outcome: the window may stay open or show an alert, and the caller has to
// look.
inline void foundACorps(Play& play, const std::string& name) {
  play.tap(CREATION, "name_text");
  play.type(name);
  play.tap(CREATION, "btn_queding");
}

inline void toTheExchange(Play& play) {
  toTheHall(play);
  play.tapText(HALL, "威望兑换");
}

inline void toTheApplications(Play& play) {
  toTheManagement(play);
  play.tap(HALL, "btn_applications");
}

inline void toTheInvitations(Play& play) {
  toTheHall(play);
  play.tap(HALL, "btn_invitations");
}

inline void toTheTournament(Play& play) {
  toTheResidence(play);
  play.tap(HALL, "btn_tournament");
}

}  // namespace corps_taps
