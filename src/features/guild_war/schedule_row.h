#pragma once

#include <string>

#include "ui/item_window.h"

namespace guild_war {

inline constexpr int BATTLES_A_DAY = 3, BATTLES = 5 * BATTLES_A_DAY;

// A line of the schedule: the sign-up, or a battle.
struct Appointment {
  static constexpr int SIGN_UP = 99;

  int index = 0;        // the battle's number, from 0
  std::string state{};  // "0" not signed up, "1" or "" to come, "2" fought, "3" no opponent
  bool firstWeek = false;
  bool signedUp = false;  // only the sign-up's line shows it
};

// The three rows of a day make one card. They are drawn from the war page's atlas.
class QvJuntuanLiuchItemWin final : public ui::GameItemWindow {
 public:
  QvJuntuanLiuchItemWin();

  void setData(const Appointment& appointment);

 private:
  void showSignUp(bool signedUp);
  void showBattle(const Appointment& battle);
  void showStatus(const std::string& words, bool red);
  void showPicture(const char* id, const std::string& name);
  void replay() const;

  int index_ = 0;
};

}  // namespace guild_war
