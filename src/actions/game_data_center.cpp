#include "actions/game_data_center.h"

#include "actions/steps.h"
#include "channel/platform_center.h"
#include "core/entry_events.h"
#include "core/language.h"
#include "core/memory.h"
#include "core/public_data.h"
#include "core/sound_control.h"
#include "display/toolkit.h"
#include "frame/top_alert_frame.h"
#include "net/http_request.h"

namespace actions {
namespace {

void tellFailure() {
  core::send(core::SHOW_RECONNECT, core::Language::getstr("text_neterror"));
}

}  // namespace

void GameDataCenter::getGameData() {
  model::JData& session = model::JData::getInstance();
  core::snsdata& keys = session.getSnsData();
  net::HTTPRequest::getInstance().setHttpUrl(keys.SERVER + "game.php?");
  core::PublicData::getInstance().resetPos();
  session.resetData();
  session.initGameData();
  keys.OnlineTime = keys.ServerTime;
  Command("getGameData")
      .busyUntilShown()
      .answered([this](const Reply& reply) { getGameDataFn(reply); })
      .always([](const Reply& reply) {
        // The connector shows no alert for an unreadable reply or error 9000, and the player has no
        // page yet to go on from.
        if (!reply.result && (!reply.has("errorNum") || reply.text("errorNum") == "9000"))
          tellFailure();
      })
      .send();
}

void GameDataCenter::getGameDataFn(const Reply& reply) {
  model::JData& session = model::JData::getInstance();
  try {
    session.setHomeDataFirst(reply);
  } catch (...) {  // the game can't run on a half-filled record
    tellFailure();
    throw;
  }
  session.is_start_game_loading = false;
  if (std::exchange(session.is_start_game_loading_change, false))
    return core::send(core::GAME_RESET_START, core::NextLogin::ByChannel);

  core::send(UPDATE_LEFT_UP_FACE_IMAGE);
  core::send(core::HEADCOUNT_CHANGED);
  core::send(core::ADD_OTHER_FRAME);

  // The settings come first: a return to the login has blocked all music, also the game's own.
  core::SoundControl& sound = core::SoundControl::getInstance();
  sound.isEnterGame = true;
  sound.restoreSettings();
  sound.playerOneMusic(core::SoundControl::SOUND_BG);

  session.socketInit();
  channel::PlatformCenter::getInstance().reportGameData();
  openFirstPage();
}

// For a new role, the report to the channel and the start of the toasts wait until it has a name:
// see features/role/commands.cpp.
void GameDataCenter::openFirstPage() {
  firstPage_ = core::ViewControl::getInstance().addEventListener(core::FIRST_NAME_READY, [] {
    core::send(core::REMOVE_LOGIN_FRAME);
    core::send(core::HIDE_BUSY);
    core::GC();
  });
  info().lixianFist = info().isFirst;
  if (info().isFirst) return core::openPage("qvfirstname");
  channel::PlatformCenter::getInstance().reportExistingRole();
  core::openPage("mainwin");
  frame::TopAlertFrame::getInstance().startTime();
}

void GameDataCenter::checknetstate() {
  networkWatch_ = std::make_unique<platform::NetworkWatch>(display::Toolkit::get().timers,
                                                           [] { core::send(NETWORK_CHANGE); });
  networkChange_ = core::ViewControl::getInstance().addEventListener(NETWORK_CHANGE, [this] {
    myMonitor = net::HTTPRequest::getInstance().probe(
        core::snsdata::getInstance().SERVER, [](bool reachable) {
          core::send(core::HIDE_BUSY);
          if (reachable) return;
          core::send(core::CLOSE_WINDOW, std::nullopt);
          core::send(core::SHOW_RECONNECT, "网络连接超时，请检查网络重新登录");
        });
  });
}

void GameDataCenter::retire() {
  for (platform::Subscription* each : {&firstPage_, &networkChange_, &myMonitor}) each->end();
  networkWatch_.reset();
}

}  // namespace actions
