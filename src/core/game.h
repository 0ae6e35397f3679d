#pragma once

#include <string>
#include <utility>

#include "core/single.h"

namespace core {

// What the whole run has one of, and every part asks for: the screen, the build, and the account
// and server that the player has chosen.
struct Game : Single<Game> {
  static constexpr int DESIGN_WIDTH = 1080;

  int staticWidth = DESIGN_WIDTH;  // the design, in points
  int staticHeight = 1920;         // less where a screen is a little too wide
  int fullScreenWidth = 1080;      // the screen, in device pixels
  int fullScreenHeight = 1920;
  double offsetScale = 1;   // points to device pixels
  double offsetScaleX = 1;  // scales bands across the whole screen
  double offsetScaleY = 1;
  int screenWidth = 1080;  // the game's area, in device pixels
  int screenHeight = 1920;
  static constexpr int ANDROID = 2;
  int osIndex = ANDROID;  // 0 Windows, 1 Mac, 2 Linux and Android, 3 iOS, 4 any other

  std::string account;
  std::string pwd;
  std::string serverid = "0";  // none is chosen
  std::string serverName = "0";
  std::string versionnumber = "1.0.0";  // if changed, it overrides `descriptorVersion`
  std::string ceshi = "chunceshi";      // "lijxtnbeb" logs in a test user: see login::OlderStart
  bool is_regeng_res = false;  // downloaded updates of files take precedence over installed ones

  // What the application was published as.
  std::string applicationId = "com.morvane.game";
  std::string descriptorVersion = "1.0.1";
  const std::string& clientVersion() const {
    return versionnumber == "1.0.0" ? descriptorVersion : versionnumber;
  }

  void setosIndex(int value) { osIndex = value; }
  void setoffsetScale(double value) { offsetScale = value; }
  void setoffsetScaleX(double value) { offsetScaleX = value; }
  void setoffsetScaleY(double value) { offsetScaleY = value; }
  void setscreenWidth(int value) { screenWidth = value; }
  void setscreenHeight(int value) { screenHeight = value; }
  void setstaticWidth(int value) { staticWidth = value; }
  void setstaticHeight(int value) { staticHeight = value; }
  void setfullScreenWidth(int value) { fullScreenWidth = value; }
  void setfullScreenHeight(int value) { fullScreenHeight = value; }
  void setVersionnumber(std::string value) { versionnumber = std::move(value); }
  void setIsRes(bool value) { is_regeng_res = value; }
};

}  // namespace core
