#pragma once

#include <functional>

#include "core/events.h"
#include "core/single.h"

namespace app {

// The channel through which the player came to the game: on phones its SDK, here a stand-in that
// answers every channel code alike.
class PlatformCenter : public core::Single<PlatformCenter> {
 public:
  explicit PlatformCenter(std::function<void()> exit) : exit_(std::move(exit)) {}

  void initialise();  // has reported by the time it returns
  void exitGame();    // asks the player first

  std::string puclic_token;  // of the last login

 private:
  const std::function<void()> exit_;
};

inline constexpr core::ViewEvent<> PLATFORM_INIT_SUCCESS{"PLATFORM_INIT_SUCCESS"};
// Fields for typing are native on phones and lie over everything: they hide while the question
// stands.
inline constexpr core::ViewEvent<> INTER_GAME_EXIT_GAME{"INTER_GAME_EXIT_GAME"};
inline constexpr core::ViewEvent<> INTER_GAME_BACK_GAME{"INTER_GAME_BACK_GAME"};

}  // namespace app
