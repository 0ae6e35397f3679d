#pragma once

#include <string>

#include "core/settings.h"
#include "core/single.h"

namespace channel {

// The channel through which the player came to the game.
class PlatformCenter : public core::Single<PlatformCenter> {
 public:
  explicit PlatformCenter(const core::Settings& settings);

  // The moments at which the game turns to its channel. What each means there is the table's.
  void start();  // leads to PLATFORM_INIT_SUCCESS
  bool logIn();  // false where there is no channel, and the player needs an account of his own
  void reportGameData();      // at every entry into the game
  void reportExistingRole();  // after that, unless the role is new
  void reportCreatedRole(bool withCreationTime);
  void exitGame(const std::string& title);  // asks the player first

  void YijieSetData(const std::string& kind = "loginGameRole");
  void YijieInGame();
  void AnySDKgameInformation(const std::string& level, const std::string& name);

  std::string puclic_token;  // of the last login
};

}  // namespace channel
