/*
 * Carries a "yijie" login from the SDK to the game and reports the role back to the SDK. Requests
 * go out through sdk_, and their answers arrive in onCallbackEventYiJie(). A login is kept in
 * login_, checked by a request through the SDK, and passed on as CHANNEL_LOGIN once the answer is
 * SUCCESS. YijieInit() has to run first, since it subscribes to the answers.
 */
#include "channel/platform_center.h"
#include "core/entry_events.h"
#include "core/game.h"
#include "core/public_data.h"
#include "core/sound_control.h"
#include "model/jdata.h"
#include "net/form.h"

namespace channel {

// PLATFORM_INIT_SUCCESS is sent at once, without waiting for the SDK's "initResponse".
void PlatformCenter::YijieInit() {
  // Subscribes before init(), so that the SDK's first answer already finds its handler.
  callbacks_ = sdk_.called.subscribe([this](const Callback& each) { onCallbackEventYiJie(each); });
  // The player may also leave from the login screen, which knows of no SDK.
  leaving_ = core::ViewControl::getInstance().addEventListener(core::EXIT_APPLICATION, [this] {
    sdk_.destroy();
    sdk_.release();
  });
  sdk_.init();
  sdk_.resume();
  core::send(core::PLATFORM_INIT_SUCCESS);
}

void PlatformCenter::onCallbackEventYiJie(const Callback& callback) {
  const core::Fields data(callback.data);
  // Plain values are compared as text. An object or an array gives an empty text, so as an answer
  // to executeHttpGet it counts as a failure.
  const std::string text = callback.data.is_structured() ? "" : core::toText(callback.data);
  if (callback.type == "initResponse") {
    if (data.text("tag") == "success") core::send(core::PLATFORM_INIT_SUCCESS);
  } else if (callback.type == "onLoginSuccess") {
    // Kept beyond this callback, because CHANNEL_LOGIN needs the same four values after the check.
    login_ = {data.text("productCode"), data.text("channelId"), data.text("channelUserId"),
              data.text("token")};
    YijieLoginCheck_clickHandler();
  } else if (callback.type == "onLoginFailed" || callback.type == "onLogout") {
    login_ = {};
    fail();
  } else if (callback.type == "executeHttpGet") {
    if (text != "SUCCESS") return fail();
    // The parts stand in the order of the "yijie" layout in EDITIONS: app, sdk, uin, sess.
    core::send(core::CHANNEL_LOGIN, login_.mProductCode + "," + login_.mChannelId + "," +
                                        net::uriComponent(login_.mChannelUserId) + "," +
                                        net::uriComponent(login_.mToken));
  } else if (callback.type == "isMusicEnable" && (text == "true" || text == "false")) {
    core::SoundControl::getInstance().soundSwitch(text == "true");
    core::SoundControl::getInstance().musicSwitch(text == "true");
  } else if (callback.type == "exitApp") {
    onExitResult(text);
  } else if (callback.type == "getMetaData") {
    core::PublicData::getInstance().packName = text;
  }
}

// Without a channel id there is no address, and no check is sent.
void PlatformCenter::YijieLoginCheck_clickHandler() {
  if (const auto address = createLoginURLYijie()) sdk_.httpGet(*address);
}

std::optional<std::string> PlatformCenter::createLoginURLYijie() const {
  if (login_.mChannelId.empty()) return std::nullopt;
  return core::PublicData::getInstance().checkIP + "?ac=user&md=checklogin&sns=yiJie" +
         "&app=" + login_.mProductCode + "&sdk=" + login_.mChannelId +
         "&uin=" + net::uriComponent(login_.mChannelUserId) +
         "&sess=" + net::uriComponent(login_.mToken);
}

// "onSDKExitSuccess" leaves at once, "onNoExiterProvide" makes the game ask first, and another
// result changes nothing.
void PlatformCenter::onExitResult(const std::string& result) {
  const auto leave = [] { core::send(core::EXIT_APPLICATION); };
  if (result == "onSDKExitSuccess") leave();
  if (result == "onNoExiterProvide") askBeforeLeaving("退出", leave);
}

void PlatformCenter::YijieSetData(const std::string& kind) {
  const model::JData& session = model::JData::getInstance();
  const model::UserInfo& role = session.getMe().info;
  const core::Game& game = core::Game::getInstance();
  // Only a "levelup" report carries the server's time; the other kinds send -1.
  const std::int64_t levelTime =
      kind == "levelup" ? std::int64_t{session.getSnsData().ServerTime} : -1;
  // The level goes out as text. The balance is parsed, so that "250" is sent as the number 250,
  // and 0 takes its place where the text can't be parsed.
  sdk_.setData(kind, platform::writeJson({
                         {"roleId", role.sid},
                         {"roleName", role.myName},
                         {"roleLevel", std::to_string(role.level)},
                         {"zoneId", core::toInteger(game.serverid)},
                         {"zoneName", game.serverName},
                         {"balance", platform::parseJson(core::toText(role.money)).value_or(0)},
                         {"vip", role.vip},
                         {"partyName", role.clanname.empty() ? "无帮派" : role.clanname},
                         {"roleCTime", role.cjTime},
                         {"roleLevelMTime", levelTime},
                     }));
}

void PlatformCenter::YijieInGame() {
  const model::UserInfo& role = model::JData::getInstance().getMe().info;
  const core::Game& game = core::Game::getInstance();
  sdk_.setRoleData(role.sid, role.myName, std::to_string(role.level), game.serverid,
                   game.serverName);
}

}  // namespace channel
