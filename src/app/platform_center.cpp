#include "app/platform_center.h"

#include "core/language.h"

namespace app {

void PlatformCenter::initialise() {
  core::send(PLATFORM_INIT_SUCCESS);
}

void PlatformCenter::exitGame() {
  core::send(core::OPEN_WINDOW,
             {"alert", core::Alert{.text = core::Language::getstr("title_tuichu"),
                                   .title = "退出",
                                   .fun = exit_,
                                   .cancel = true,
                                   .cancelfun = [] { core::send(INTER_GAME_BACK_GAME); }}});
  core::send(INTER_GAME_EXIT_GAME);
}

}  // namespace app
