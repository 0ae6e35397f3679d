#include "channel/platform_center.h"

#include "channel/login_forms.h"
#include "core/entry_events.h"
#include "core/events.h"
#include "core/language.h"

namespace channel {

PlatformCenter::PlatformCenter(const core::Settings&) {}
void PlatformCenter::start() {
  core::send(core::PLATFORM_INIT_SUCCESS);
}
bool PlatformCenter::logIn() {
  return false;
}
void PlatformCenter::reportGameData() {}
void PlatformCenter::reportExistingRole() {}
void PlatformCenter::reportCreatedRole(bool) {}
void PlatformCenter::YijieSetData(const std::string&) {}
void PlatformCenter::YijieInGame() {}
void PlatformCenter::AnySDKgameInformation(const std::string&, const std::string&) {}
std::optional<net::Form> checkForm() {
  return std::nullopt;
}
std::optional<net::Form> loginForm() {
  return std::nullopt;
}

void PlatformCenter::exitGame(const std::string& title) {
  core::send(core::OPEN_WINDOW,
             {"alert", core::Alert{.text = core::Language::getstr("title_tuichu"),
                                   .title = title,
                                   .fun = [] { core::send(core::EXIT_APPLICATION); },
                                   .cancel = true,
                                   .cancelfun = [] { core::send(core::INTER_GAME_BACK_GAME); }}});
  core::send(core::INTER_GAME_EXIT_GAME);
}

}  // namespace channel
