#pragma once

#include <string>
#include <vector>

#include "features/login/loginframe.h"

namespace login {

// The login steps and version checks of earlier editions. Today's login doesn't run them. To use
// one, add this as a child of the login frame: frame.add<OlderStart>().getData().
class OlderStart final : public ui::Component {
 public:
  void getData();  // asks whether the server is in maintenance, or wants an update

  // If `version` isn't this client's, asks the player to update and returns true.
  bool checkStatus(const std::string& version, const std::string& size);
  static void updateGame();
  static void cancelupdateGame();
  static void gotoUrl(const std::string& url);

  void onClick_old();
  void autoLogin();
  static void ClearAutofunction() { remember("loginauto", 0); }

  // The login of a channel whose page has handed over `payarray`. In the test mode of `Game::ceshi`
  // it is that of `testUser`, without a signature.
  std::vector<std::string> payarray;
  std::string testUser;
  void logingame();

  void showHint();
  void hideHint();
  void pulseStartButton();
  void showLoggingIn();
  void countDots();  // adds dots to the words under the loading bar

 private:
  void post(const std::string& address, const net::Form& form,
            std::function<void(const std::optional<std::string>&)> answer);
  void offerSmallStart();
  void replaceStartButton(const std::string& picture, double width, double height);

  Loginframe& frame_ = Loginframe::getInstance();
  display::Watch<DisplayObject> hint_, replacement_;
};

}  // namespace login
