/*
 * Directs start, login, role reports, the back key, pause and resume to the channel of this build.
 * The tables in channels.h decide the way: "yijie" speaks to sdk_, the other editions of "za3" go
 * through hook(), and the remaining channels through call(). What the game has to know is sent as
 * events of core.
 */
#include "channel/platform_center.h"

#include "channel/channels.h"
#include "core/entry_events.h"
#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "core/sound_control.h"
#include "model/jdata.h"
#include "platform/log.h"

namespace channel {
namespace {

bool inTheGame() {
  return core::SoundControl::getInstance().isEnterGame;
}

bool isZa3() {
  return core::PublicData::getInstance().Loginplatform == "za3";
}

// The editions that hook() serves are the listed ones except "yijie", whatever the login platform
// is.
const Edition* hookedEdition() {
  const Edition* edition = thisEdition();
  return edition && edition->code != "yijie" ? edition : nullptr;
}

// Before the session is entered the role's letters give an empty text, so "nl" yields just a
// comma. A letter other than s, S, r and n gives the level.
std::string valueFor(char letter) {
  const core::Game& game = core::Game::getInstance();
  if (letter == 's') return game.serverid;
  if (letter == 'S') return game.serverName;
  const model::JData& session = model::JData::getInstance();
  if (!session.entered()) return "";
  const model::UserInfo& role = session.getMe().info;
  return letter == 'r' ? role.sid : letter == 'n' ? role.myName : std::to_string(role.level);
}

}  // namespace

PlatformCenter::PlatformCenter(const core::Settings& settings, ChannelSdk& sdk)
    : Single("Error -- PlatformCenter"),
      applicationKey_(settings.channel_application + "," + settings.channel_key),
      sdk_(sdk) {}

void PlatformCenter::start() {
  if (isYijie()) return YijieInit();
  const Channel* channel = thisChannel();
  if (channel) {
    isZa3() ? Za3Init() : callThisChannel(Operation::Init);
    platform::log("no SDK is connected for the channel ", channel->code);
  }
  // For "coolmart" call() sends this event after Init, so sending it here too would double it.
  if (!channel || channel->code != "coolmart") core::send(core::PLATFORM_INIT_SUCCESS);
}

// True means that the login was handed on, not that it worked; false means that there is no
// channel to ask.
bool PlatformCenter::logIn() {
  if (!thisChannel()) return false;
  isYijie() ? YijieLogin() : isZa3() ? Za3Login() : callThisChannel(Operation::Login);
  return true;
}

void PlatformCenter::reportGameData() {
  if (thisChannel() && thisChannel()->report == Report::GameData)
    callThisChannel(Operation::Report);
}

void PlatformCenter::reportExistingRole() {
  if (!thisChannel() || thisChannel()->report != Report::NamedRole) return;
  if (!isYijie()) return isZa3() ? Za3InGame() : callThisChannel(Operation::Report);
  YijieSetData("enterServer");
  YijieSetData("loginGameRole");
  YijieInGame();
}

// With the creation time, a channel other than "za3" reports as for an existing role, and "yijie"
// adds "createrole". A build of "za3" reports the entry into the game in either case.
void PlatformCenter::reportCreatedRole(bool withCreationTime) {
  if (withCreationTime) {
    if (!isZa3()) reportExistingRole();
    if (core::PublicData::getInstance().sifuform == "yijie") YijieSetData("createrole");
  }
  if (isZa3()) isYijie() ? YijieInGame() : Za3InGame();
}

// Handles the back key. Before the game the login frame asks whether to quit, because a channel
// without an SDK would never answer.
void PlatformCenter::back() {
  if (isYijie()) return YiJieexitSDK();
  if (!inTheGame()) return core::send(core::EXIT_GAME);
  const Logout logout = thisChannel() ? thisChannel()->logout : Logout::Never;
  // "za3" also has Logout::BackKey, but it has to leave through its hook, so it is kept out here.
  if (logout == Logout::BackKey && !isZa3()) return callThisChannel(Operation::Logout);
  if (isZa3() || (thisEdition() && thisEdition()->leavesByChannel)) return Za3GameloginOut();
  // Here "vivo" logs out once the player agrees, while "mi" or a build without a channel leaves
  // the application.
  askBeforeLeaving(core::Language::getstr("qv_ac_143"), [this, logout] {
    logout == Logout::ExitConfirmed ? callThisChannel(Operation::Logout)
                                    : core::send(core::EXIT_APPLICATION);
  });
}

void PlatformCenter::pause() {
  callThoseThatPause(Operation::Pause);
  GameOnPause();
  YijiePause();
  // YijieInit() makes this subscription, so the other channels don't reach sdk_ here.
  if (callbacks_.active()) sdk_.stop();  // nothing is drawn in the background
}

void PlatformCenter::resume() {
  callThoseThatPause(Operation::Resume);
  GameOnResume();
  YijieResume();
}

// Goes through the whole table, not just this build's channel. "downjoy" gets two calls in the
// game and one before it.
void PlatformCenter::callThoseThatPause(Operation operation) {
  for (const Channel& channel : CHANNELS) {
    if (channel.pause != Pause::Never) call(channel.code, operation);
    if (channel.pause == Pause::TwiceInGame && inTheGame()) call(channel.code, operation);
  }
}

void PlatformCenter::call(std::string_view code, Operation operation) {
  called(code, operation);
  if (code == "coolmart" && operation == Operation::Init) core::send(core::PLATFORM_INIT_SUCCESS);
}

// Needs a listed channel: thisChannel() isn't tested here, so the callers make sure of it first.
void PlatformCenter::callThisChannel(Operation operation) {
  call(thisChannel()->code, operation);
}

// Before the game there is no dialog layer: the login frame asks by itself.
void PlatformCenter::askBeforeLeaving(std::string title, std::function<void()> leave) {
  if (!inTheGame()) return core::send(core::EXIT_GAME);
  core::alertWindowTitle(std::move(title), core::Language::getstr("title_tuichu"), std::move(leave),
                         true, [] { core::send(core::INTER_GAME_BACK_GAME); });
  core::send(core::INTER_GAME_EXIT_GAME);
}

// Clears what is left of the login before GAME_OTHER_START goes out, so its listeners find no old
// token.
void PlatformCenter::fail() {
  core::PublicData& shared = core::PublicData::getInstance();
  shared.platform_token = shared.AnySDKUseInfo = "";
  model::JData::getInstance().is_start_game_loading_change = false;
  core::send(core::GAME_OTHER_START);
}

// Joins the values with commas: "nls" with the name Ann, level 12 and server 3 gives "Ann,12,3".
// Without letters the argument is "1", and an edition that names no function makes no call.
void PlatformCenter::hook(std::string_view function, std::string_view values) {
  if (!hookedEdition() || function.empty()) return;
  std::string argument = values.empty() ? "1" : valueFor(values[0]);
  for (std::size_t at = 1; at < values.size(); ++at) argument += "," + valueFor(values[at]);
  CallSDKFunction(function, argument);
}

void PlatformCenter::Za3Init() {
  hookedEdition() && hookedEdition()->initWithKey ? CallSDKFunction("sdk_init", applicationKey_)
                                                  : hook("sdk_init");
}

void PlatformCenter::Za3InGame() {
  if (const Edition* edition = hookedEdition())
    hook(edition->inGame.function, edition->inGame.values);
}

void PlatformCenter::Za3LeveUp() {
  if (const Edition* edition = hookedEdition())
    hook(edition->levelUp.function, edition->levelUp.values);
}

void PlatformCenter::Za3GameloginOut() {
  const Edition* edition = hookedEdition();
  if (!edition) return;
  // The hook comes first, so the SDK hears of the logout before the application is told to exit.
  hook("sdk_loginout", edition->logoutValues);
  if (edition->logoutExits) core::send(core::EXIT_APPLICATION);
}

}  // namespace channel
