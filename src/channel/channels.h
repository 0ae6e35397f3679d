#pragma once

#include <array>
#include <string_view>

namespace channel {

// The names under which the login server gets the parts of a token; "" leaves a part out.
using TokenLayout = std::array<std::string_view, 4>;

enum class Report { Never, GameData, NamedRole };  // reports the role at every entry, or once named
enum class Logout { Never, BackKey, ExitConfirmed };
enum class Pause { Never, Always, TwiceInGame };  // the SDK hears it in every channel's build

// A distribution channel, by the login platform's code. Any other code means own accounts.
struct Channel {
  std::string_view code;
  Report report = Report::Never;
  Logout logout = Logout::Never;
  Pause pause = Pause::Never;
  std::string_view sns{};  // its name at the login server, where that isn't the code
  TokenLayout layout{"channelId", "accessToken", "channelData", "gamecode"};
  std::string_view ac = "user";
  std::string_view checkToken{};  // sent in place of the token when the account is checked
  bool tokenIsAccount = false;
};

// An edition of the platform "za3". All but "yijie" speak to their SDK through a hook.
struct Edition {
  std::string_view code;
  std::string_view application{};  // the application id that selects this edition
  std::string_view sns = "za3";
  TokenLayout layout{"Uid", "Token"};
  bool initWithKey = false;
  // A call of the hook. Each letter of `values` stands for one argument: s server id, S server
  // name, r role id, n role name, l level.
  struct Call {
    std::string_view function{}, values{};
  };
  Call inGame{}, levelUp{};
  std::string_view logoutValues{};
  bool logoutExits = false;
  bool changesAccount = false;
  bool leavesByChannel = false;  // the back key logs out through the hook, on any channel
};

inline constexpr TokenLayout NO_PARTS{};
inline constexpr Channel CHANNELS[] = {
    {.code = "kuaiyong", .layout = NO_PARTS, .tokenIsAccount = true},
    {.code = "anysdk", .sns = "kuaiyong"},
    {"uc", Report::NamedRole, Logout::BackKey},
    {"360", Report::GameData, Logout::BackKey},
    {"mi", Report::GameData},
    {"dw", Report::GameData},
    {"bsj", Report::GameData},
    {"oppo", Report::GameData, Logout::BackKey, Pause::Always},
    {.code = "lenove", .report = Report::GameData, .logout = Logout::BackKey, .checkToken = "1"},
    {"downjoy", Report::GameData, Logout::BackKey, Pause::TwiceInGame},
    {"letv", Report::GameData},
    {"coolmart", Report::GameData, Logout::Never, Pause::Always},
    {"zhiyu", Report::GameData, Logout::BackKey, Pause::Always},
    {"muzhiwan", Report::Never, Logout::ExitConfirmed},
    {"huawei", Report::Never, Logout::ExitConfirmed, Pause::Always},
    {"vivo", Report::Never, Logout::ExitConfirmed},
    {"xinlang", Report::Never, Logout::ExitConfirmed, Pause::Always},
    {"jinli", Report::GameData, Logout::ExitConfirmed},
    {"oacg", Report::GameData, Logout::ExitConfirmed},
    {.code = "sfonline", .layout = {"sdk", "app", "uin", "sess"}, .ac = "userapi"},
    {"za3", Report::NamedRole, Logout::BackKey},  // see EDITIONS for the rest
};

inline constexpr Edition EDITIONS[] = {
    {"yijie", "com.morvane.game", "yiJie", {"app", "sdk", "uin", "sess"}},
    {.code = "za3", .application = "com.morvane.za3", .leavesByChannel = true},
    {.code = "chibi",
     .application = "com.morvane.chibi",
     .sns = "chibi",
     .initWithKey = true,
     .inGame = {"sdk_onupload", "nls"},
     .logoutValues = "nl"},
    {"guandu", "com.morvane.guandu", "guandu"},
    {"yiling", "com.morvane.yiling", "yiling", {"logintime", "username", "sign"}},
    {.code = "hulao",
     .sns = "hulao",
     .layout = {"accessToken", "", "channelId", "gamecode"},
     .inGame = {"sdk_ingame", "ssSrn"},
     .levelUp = {"sdk_leveup", "ssSln"}},
    {.code = "changban", .sns = "changban", .logoutValues = "nl", .logoutExits = true},
    {.code = "jieting", .logoutValues = "nl", .logoutExits = true},
    {.code = "hefei", .logoutValues = "nl", .changesAccount = true},
    {.code = "qishan", .logoutValues = "nl", .logoutExits = true, .changesAccount = true},
};

// The channel and the edition of this build; null for a code that isn't listed.
const Channel* thisChannel();
const Edition* thisEdition();
bool isYijie();  // the edition "yijie" of "za3", the only one with an SDK

}  // namespace channel
