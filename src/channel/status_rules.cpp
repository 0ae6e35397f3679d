/*
 * Turns the status notices of the SDKs into the game's entry events. Each handler compares codes
 * in its own spelling, and two of them end in the shared onStatus. A finished start goes through
 * initialised, and a changed account through accountChanged, which decides whether the login
 * restarts at once.
 */
#include "channel/channels.h"
#include "channel/platform_center.h"
#include "core/entry_events.h"
#include "core/public_data.h"
#include "model/jdata.h"

namespace channel {
namespace {

// Forgets the channel's token, and returns whether the login should start again now. While the game
// is loading, the change is only noted, and handled when the game data has come.
bool accountChanged() {
  core::PublicData::getInstance().platform_token.clear();
  model::JData& session = model::JData::getInstance();
  session.is_start_game_loading_change = session.is_start_game_loading;
  return !session.is_start_game_loading;
}

void logInAnew() {
  if (accountChanged()) core::send(core::GAME_RESET_START, core::NextLogin::ByChannel);
}

}  // namespace

void PlatformCenter::initialised() {
  // The exchange sets is_init in the same step as it reads it, so a repeated notice sends no
  // second event.
  if (!std::exchange(is_init, true)) core::send(core::PLATFORM_INIT_SUCCESS);
}

void PlatformCenter::onStatus(const Status& status) {
  if (status.code == "init" && status.level == "success") initialised();
  if (status.code == "userinfo")
    status.level == "fail" ? fail() : core::send(core::CHANNEL_LOGIN, status.level);
  if (status.code == "loginout") core::send(core::EXIT_APPLICATION);
}

// Keeps the part of the level before the first comma, so "abc,xyz" stores "abc"; without a comma
// the whole level is stored. This comes before onStatus, so that the id is in place when
// CHANNEL_LOGIN is sent.
void PlatformCenter::statuzhiyuHandler(const Status& status) {
  if (status.code == "userinfo" && status.level != "fail")
    core::PublicData::getInstance().Loginplatform_zhiyu_ChannelId =
        status.level.substr(0, status.level.find(','));
  onStatus(status);
}

void PlatformCenter::onZa3Status(const Status& status) {
  if (status.code == "loginchange" && thisEdition() && thisEdition()->changesAccount) logInAnew();
  onStatus(status);
}

void PlatformCenter::onAnyStatus(const Status& status) {
  if (status.code == "initover") initialised();
  if (status.code == "LoginSuccess") core::send(core::CHANNEL_LOGIN, status.level);
  if (status.code == "othercach") fail();
}

void PlatformCenter::onGetReturnDataFn(const Status& status) {
  if (status.code == "intover") initialised();
  if (status.code == "loginsucess") core::send(core::CHANNEL_LOGIN, status.level);
  if (status.code == "loginchange") logInAnew();
  // accountChanged has side effects, so it stands last: other codes must not clear the token.
  if ((status.code == "loginchange_xiaohao" || status.code == "loginchange_out") &&
      accountChanged())
    core::send(core::GAME_OTHER_START);
}

}  // namespace channel
