#pragma once

#include <functional>
#include <string>

#include "core/single.h"

namespace app {

// The channel through which the player came to the game: on phones its SDK, here a stand-in that
// answers every channel code alike.
class PlatformCenter : public core::Single<PlatformCenter> {
 public:
  explicit PlatformCenter(std::function<void()> exit) : exit_(std::move(exit)) {}

  void initialise();                        // has reported by the time it returns
  void exitGame(const std::string& title);  // asks the player first

  std::string puclic_token;  // of the last login

 private:
  const std::function<void()> exit_;
};

}  // namespace app
