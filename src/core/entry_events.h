#pragma once

#include <string>

#include "core/view_control.h"

namespace core {

// From the start to the login screen, into the game and back, in this order.
inline constexpr ViewEvent<> REMOVE_DEFAULT_PNG{"REMOVEDEFAULTPNG"};  // the login screen stands
inline constexpr ViewEvent<> SHOW_LOGIN{"SHOWLOGIN"};
inline constexpr ViewEvent<> PLATFORM_INIT_SUCCESS{"PLATFORM_INIT_SUCCESS"};
inline constexpr ViewEvent<const std::string&> CHANNEL_LOGIN{
    "PLATFORM_LOGIN_SUCCESS"};                                        // the channel's token
inline constexpr ViewEvent<> ADD_OTHER_FRAME{"AddOtherFrame"};        // the records are filled
inline constexpr ViewEvent<> REMOVE_LOGIN_FRAME{"RemoveLoginFrame"};  // the first page is ready

// These return to the login screen. A channel that has changed the account logs in by itself;
// otherwise the player is shown the start button.
enum class NextLogin { ByChannel, ByPlayer };
inline constexpr ViewEvent<NextLogin> GAME_RESET_START{"GAME_RESET_START"};
inline constexpr ViewEvent<> GAME_OTHER_START{"GAME_OTHER_START"};
inline constexpr ViewEvent<> GAME_OTHER_START_EX{"GAME_OTHER_START_Ex"};  // logs in again at once

// The back key. Before the game, EXIT_GAME makes the login frame ask whether to quit. In the game,
// the other two tell text fields to hide while that question shows and to come back, because a
// phone draws such fields over everything.
inline constexpr ViewEvent<> EXIT_GAME{"EXIT_GAME"};
inline constexpr ViewEvent<> INTER_GAME_EXIT_GAME{"INTER_GAME_EXIT_GAME"};
inline constexpr ViewEvent<> INTER_GAME_BACK_GAME{"INTER_GAME_BACK_GAME"};

// Requests to the application itself, which `src/app` carries out.
inline constexpr ViewEvent<> EXIT_APPLICATION{"exit_application"};
inline constexpr ViewEvent<const std::string&> OPEN_IN_BROWSER{"open_in_browser"};  // an address

}  // namespace core
