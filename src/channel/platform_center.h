#pragma once

#include <functional>
#include <optional>
#include <string>

#include "channel/channel_sdk.h"
#include "channel/members.h"
#include "channel/status.h"
#include "core/settings.h"
#include "core/single.h"

namespace channel {

enum class Operation { Init, Login, Report, Logout, Pause, Resume, Other };

// The one place where the game speaks to the channel through which the player came, for the whole
// run. What the channel says comes back as the events of core/entry_events.h.
class PlatformCenter : public core::Single<PlatformCenter> {
 public:
  PlatformCenter(const core::Settings& settings, ChannelSdk& sdk);

  // The game calls these at the moments that they name; channels.h says what each channel does
  // then.
  void start();  // leads to PLATFORM_INIT_SUCCESS
  bool logIn();  // false where there is no channel, and the player needs an account of his own
  void reportGameData();      // called at every entry into the game
  void reportExistingRole();  // called after `reportGameData`, unless the role is new
  void reportCreatedRole(bool withCreationTime);
  void back();
  void pause();
  void resume();

  std::string puclic_token;  // for a login that is repeated without the channel

  // The edition "yijie", which has an SDK. Reports and pauses reach it in every edition.
  void YijieInit();
  void YijieLogin() { sdk_.login("Login"); }
  void YijieSetData(const std::string& kind = "loginGameRole");
  void YijieInGame();
  void YiJieexitSDK() { sdk_.exit(); }
  void YijiePause() { sdk_.pause(); }
  void YijieResume() { sdk_.resume(); }
  void YijieDistroy() { sdk_.destroy(); }
  void logout() { sdk_.logout(); }
  void onCallbackEventYiJie(const Callback& callback);

  // No other channel has an SDK connected yet. One would subscribe to these two signals, and answer
  // through the status handlers below.
  platform::Signal<std::string_view, Operation> called;  // passes the channel's code
  platform::Signal<std::string_view, const std::string&> CallSDKFunction;  // name and argument

#define X(member, code, operation)    \
  void member() {                     \
    call(code, Operation::operation); \
  }
  CHANNEL_MEMBERS(X)
#undef X
  void AnySDKgameInformation(const std::string& /*level*/, const std::string& /*name*/) {
    call("anysdk", Operation::Report);
  }
  void XiXiLogin(const std::string&) {
    call("", Operation::Login);
  }
  void XiXiLoginSelf(const std::string&) {
    call("", Operation::Login);
  }

  void Za3Init();
  void Za3Login() {
    hook("sdk_login");
  }
  void Za3InGame();
  void Za3LeveUp();
  void Za3GameloginOut();
  void GameOnPause() {
    hook("sdk_onpause");
  }
  void GameOnResume() {
    hook("sdk_onresume");
  }

#define X(handler)                     \
  void handler(const Status& status) { \
    onStatus(status);                  \
  }
  COMMON_STATUS_HANDLERS(X)
#undef X
  void statuzhiyuHandler(const Status& status);
  void onZa3Status(const Status& status);
  void onAnyStatus(const Status& status);
  void onGetReturnDataFn(const Status& status);

 private:
  void call(std::string_view code, Operation operation);
  void callThisChannel(Operation operation);
  void callThoseThatPause(Operation operation);
  void hook(std::string_view function, std::string_view values = "");
  void askBeforeLeaving(std::string title, std::function<void()> leave);
  void fail();  // leads back to the start button

  void YijieLoginCheck_clickHandler();
  std::optional<std::string> createLoginURLYijie() const;
  void onExitResult(const std::string& result);

  void onStatus(const Status& status);
  void initialised();

  const std::string applicationKey_;
  ChannelSdk& sdk_;
  platform::Subscription callbacks_, leaving_;
  struct Login {
    std::string mProductCode, mChannelId, mChannelUserId, mToken;
  } login_;
  bool is_init = false;
};

}  // namespace channel
