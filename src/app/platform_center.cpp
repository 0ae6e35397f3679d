/*
 * Reports the channel as ready at once, and leaves the decision to quit to an alert window.
 */
#include "app/platform_center.h"

#include "core/entry_events.h"
#include "core/events.h"
#include "core/language.h"

namespace app {

void PlatformCenter::initialise() {
  core::send(core::PLATFORM_INIT_SUCCESS);
}

void PlatformCenter::exitGame(const std::string& title) {
  // Nothing quits here: `exit_` only goes along as the alert's `fun`, and cancelling sends
  // INTER_GAME_BACK_GAME.
  core::send(core::OPEN_WINDOW,
             {"alert", core::Alert{.text = core::Language::getstr("title_tuichu"),
                                   .title = title,
                                   .fun = exit_,
                                   .cancel = true,
                                   .cancelfun = [] { core::send(core::INTER_GAME_BACK_GAME); }}});
  core::send(core::INTER_GAME_EXIT_GAME);
}

}  // namespace app
