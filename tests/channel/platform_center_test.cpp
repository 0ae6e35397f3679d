/*
 * Checks how one adapter serves many channels, chosen by platform and edition: start, login, role
 * reports, leaving, pauses and the notices that come back. Calls to the SDK, the adapter's two
 * signals and the client's events all append to one journal, so a single string comparison proves
 * both what happened and in which order. Tables set a channel with build(), act, and compare
 * heard(), which empties the journal for the next step. The forms sent to the game's server are
 * compared as finished request bodies.
 */
#include "channel/platform_center.h"

#include <gtest/gtest.h>

#include "channel/login_forms.h"
#include "core/documents.h"
#include "core/entry_events.h"
#include "core/events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/sound_control.h"
#include "platform/inbox.h"
#include "support/documents.h"
#include "support/session.h"
#include "support/temporary_folder.h"

namespace channel {
namespace {

// Writes down what it is asked, and answers nothing.
struct Sdk final : ChannelSdk {
  std::string& journal;
  // Keeps only the latest data, parsed, so that a test can look at its fields after the journal
  // has noted the key.
  platform::Json data;
  explicit Sdk(std::string& all) : journal(all) {}
  void init() override { journal += "init "; }
  void login(const std::string& type) override { journal += type + " "; }
  void httpGet(const std::string& address) override { journal += address + " "; }
  void setRoleData(const std::string& id, const std::string& name, const std::string& level,
                   const std::string& server, const std::string& serverName) override {
    journal += "role(" + id + name + level + server + serverName + ") ";
  }
  void setData(const std::string& key, const std::string& json) override {
    journal += key + " ";
    data = platform::Json::parse(json);
  }
  void logout() override { journal += "logout "; }
  void exit() override { journal += "exit "; }
  void pause() override { journal += "pause "; }
  void resume() override { journal += "resume "; }
  void stop() override { journal += "stop "; }
  void destroy() override { journal += "destroy "; }
  void release() override { journal += "release "; }
};

struct ChannelTest : testing::Test, Session {
  // Stands before sdk, which holds a reference to it.
  std::string journal;  // calls and events
  const TemporaryFolder folder;
  platform::Inbox inbox{[] {}};
  platform::Files files{folder.path, folder.path, inbox};
  core::Game game;
  core::ClientData kept{clock, files, [] { return std::nullopt; }};
  platform::Audio audio{files, inbox, platform::Audio::Output::Silence};
  core::SoundControl sounds{audio, kept};
  Sdk sdk{journal};
  PlatformCenter adapter{core::Settings{}, sdk};
  core::Alert asked;
  // The watch below notes an event's type and this listener adds the token, so a login reads
  // "PLATFORM_LOGIN_SUCCESS p,c,...". The second listener keeps the question, so a test can press
  // its OK by calling fun.
  const platform::Subscription listening[2] = {
      events.addEventListener(core::CHANNEL_LOGIN, [this](auto& token) { journal += token + " "; }),
      events.addEventListener(core::OPEN_WINDOW, [this](auto& request) {
        asked = std::any_cast<core::Alert>(request.data);
      })};

  ChannelTest() {
    readDocument(*core::builtInDocument("Game_langxml"), core::Language::init);
    events.watch = [this](std::string_view type) { journal += std::string(type) + " "; };
    adapter.called.listen([this](std::string_view code, Operation operation) {
      // The names are found by the number of the operation, so they must stand in the order of the
      // enumeration. A call for uc's login is noted as "uc.login".
      constexpr const char* NAMES[] = {"init",  "login",  "report", "logout",
                                       "pause", "resume", "other"};
      journal += std::string(code) + "." + NAMES[static_cast<int>(operation)] + " ";
    });
    adapter.CallSDKFunction.listen([this](std::string_view function, const std::string& argument) {
      journal += std::string(function) + "(" + argument + ") ";
    });
    // The values from here on are short and distinct so that they can be told apart in the
    // journal: "role(RN12x9S)" is id R, name N, level 12, server x9 and server name S.
    shared.checkIP = "io";
    game.serverid = "x9";
    game.serverName = "S";
    root.initGameData();
    root.getMe().info.sid = "R";
    root.getMe().info.myName = "N";
    root.getMe().info.level = 12;
  }

  // The channel is looked up in the shared state, so one adapter can play all rows of a table one
  // after another.
  void build(std::string platform, std::string edition = "yijie") {
    shared.Loginplatform = std::move(platform);
    shared.sifuform = std::move(edition);
  }
  std::string heard() { return std::exchange(journal, ""); }
  // Drops what was noted earlier, passes a notice to the adapter and returns only what that notice
  // caused.
  std::string after(std::string type, platform::Json data) {
    heard();
    adapter.onCallbackEventYiJie({std::move(type), 0, std::move(data)});
    return heard();
  }
};

TEST_F(ChannelTest, EveryStartIsReportedOnceAndEveryLoginGoesToItsChannel) {
  // The rows show the ways to a channel: za3 with yijie calls the SDK object, guandu calls a
  // function by name with an argument, and uc and coolmart are told by code and operation. The
  // platform "me" has no login, so logIn() returns false for it.
  const struct {
    const char *platform, *edition, *journal;
  } CASES[] = {
      {"za3", "yijie", "init resume PLATFORM_INIT_SUCCESS Login "},
      {"za3", "guandu", "sdk_init(1) PLATFORM_INIT_SUCCESS sdk_login(1) "},
      {"za3", "unheard", "PLATFORM_INIT_SUCCESS "},
      {"uc", "yijie", "uc.init PLATFORM_INIT_SUCCESS uc.login "},
      {"coolmart", "yijie", "coolmart.init PLATFORM_INIT_SUCCESS coolmart.login "},
      {"me", "yijie", "PLATFORM_INIT_SUCCESS "},
  };
  for (const auto& each : CASES) {
    build(each.platform, each.edition);
    adapter.start();
    EXPECT_EQ(adapter.logIn(), std::string(each.platform) != "me");
    EXPECT_EQ(heard(), each.journal);
  }
}

TEST_F(ChannelTest, OnlyTheExactAnswerLogsInAndTheTokenKeepsItsFourParts) {
  const platform::Json user{
      {"productCode", "p"}, {"channelId", "c"}, {"channelUserId", "a,b"}, {"token", "x&y~"}};
  // The comma inside the user id is escaped as %2C. The parts are later joined by commas, and
  // without the escape the token would fall into five parts, not four.
  EXPECT_EQ(after("onLoginSuccess", user),
            "io?ac=user&md=checklogin&sns=yiJie&app=p&sdk=c&uin=a%2Cb&sess=x%26y~ ");
  EXPECT_EQ(after("executeHttpGet", "SUCCESS"), "PLATFORM_LOGIN_SUCCESS p,c,a%2Cb,x%26y~ ");
  // Near misses count as refusals: small letters, a line break at the end, nothing at all. Each
  // one sends the player back to the start and wipes what was kept of the old login.
  for (const char* answer : {"success", "SUCCESS\n", ""}) {
    shared.platform_token = shared.AnySDKUseInfo = "old";
    EXPECT_EQ(after("executeHttpGet", answer), "GAME_OTHER_START ");
    EXPECT_EQ(shared.platform_token + shared.AnySDKUseInfo, "");
  }
  EXPECT_EQ(after("onLoginSuccess", {{"token", "t"}}), "") << "no channel id, no check";
  EXPECT_EQ(after("onLogout", nullptr), "GAME_OTHER_START ");
}

TEST_F(ChannelTest, EachChannelGetsItsTokenUnderItsOwnNames) {
  // The third part is already escaped and is escaped once more in the form, from c%2C to c%252C,
  // while the commas between the parts stay as they are.
  shared.platform_token = "a,b,c%2C,d";
  shared.AnySDKUseInfo = "U";
  const std::string channel = "channelId=a&accessToken=b&channelData=c%252C&gamecode=d";
  // The same four parts go out under different names, and some are left out. For hulao a is the
  // accessToken, c the channelId and d the gamecode, while b appears only within the whole token.
  const struct {
    const char *platform, *edition;
    std::string check, login;
  } CASES[] = {
      {"za3", "yijie", "", "ac=user&md=login&sns=yiJie&email=&ios=2&app=a&sdk=b&uin=c%252C&sess=d"},
      {"anysdk", "yijie", "ac=user&md=checklogin&sns=kuaiyong&token=a,b,c%252C,d&" + channel,
       "ac=user&md=login&sns=kuaiyong&email=U&ios=2&" + channel},
      {"lenove", "yijie", "ac=user&md=checklogin&sns=lenove&token=1&" + channel,
       "ac=user&md=login&sns=lenove&email=U&ios=2&" + channel},
      {"kuaiyong", "yijie", "ac=user&md=checklogin&sns=kuaiyong&token=a,b,c%252C,d",
       "ac=user&md=login&sns=kuaiyong&email=a,b,c%252C,d&ios=2"},
      {"sfonline", "yijie",
       "ac=userapi&md=checklogin&sns=sfonline&token=a,b,c%252C,d&sdk=a&app=b&uin=c%252C&sess=d",
       "ac=userapi&md=login&sns=sfonline&email=U&ios=2&sdk=a&app=b&uin=c%252C&sess=d"},
      {"za3", "hulao",
       "ac=user&md=checklogin&sns=hulao&token=a,b,c%252C,d&accessToken=a&channelId=c%252C&gamecode="
       "d",
       "ac=user&md=login&sns=hulao&email=U&ios=2&accessToken=a&channelId=c%252C&gamecode=d"},
      {"za3", "unheard", "ac=user&md=checklogin&sns=za3&token=a,b,c%252C,d&Uid=a&Token=b",
       "ac=user&md=login&sns=za3&email=U&ios=2&Uid=a&Token=b"},
      {"me", "yijie", "", ""},
  };
  const auto body = [](const std::optional<net::Form>& form) {
    return form ? net::formBody(*form) : "";
  };
  for (const auto& [platform, edition, check, login] : CASES) {
    build(platform, edition);
    // An empty expectation means that there is no form at all, so nothing is appended to it.
    // Otherwise the version closes both forms, and the login form also carries the server.
    EXPECT_EQ(body(checkForm()), check.empty() ? "" : check + "&version=1.0.1");
    EXPECT_EQ(body(loginForm()), login.empty() ? "" : login + "&serverid=x9&version=1.0.1");
  }
}

TEST_F(ChannelTest, TheRoleIsReportedAtItsChannelsMoments) {
  // The third column is what an existing role causes when the game data and then the role are
  // reported, the fourth what a new role causes. For uc the new role brings its report and a
  // createrole event; vivo hears nothing in either case.
  const struct {
    const char *platform, *edition, *existing, *created;
  } CASES[] = {
      {"za3", "yijie", "enterServer loginGameRole role(RN12x9S) ", "createrole role(RN12x9S) "},
      {"za3", "hulao", "sdk_ingame(x9,x9,S,R,N) ", "sdk_ingame(x9,x9,S,R,N) "},
      {"za3", "chibi", "sdk_onupload(N,12,x9) ", "sdk_onupload(N,12,x9) "},
      {"uc", "yijie", "uc.report ", "uc.report createrole "},
      {"mi", "za3", "mi.report ", ""},
      {"vivo", "za3", "", ""},
  };
  for (const auto& each : CASES) {
    build(each.platform, each.edition);
    adapter.reportGameData();
    adapter.reportExistingRole();
    EXPECT_EQ(heard(), each.existing);
    adapter.reportCreatedRole(true);
    EXPECT_EQ(heard(), each.created);
  }

  // Only the first row hands data to the SDK, so this is still what its createrole sent. At that
  // moment there is no time of a level change, and -1 stands in its place.
  EXPECT_EQ(sdk.data["roleLevelMTime"], -1);
  // Both numbers are beyond 2,147,483,647, the limit of a signed 32-bit integer. They must come
  // out whole and without an exponent, and the fields in the order below.
  keys.ServerTime = 4'000'000'000;
  root.getMe().info.money = 3e9;
  adapter.YijieSetData("levelup");
  EXPECT_EQ(
      platform::writeJson(sdk.data),
      R"({"roleId":"R","roleName":"N","roleLevel":"12","zoneId":0,"zoneName":"S","balance":3000000000,)"
      R"("vip":0,"partyName":"无帮派","roleCTime":"0","roleLevelMTime":4000000000})");
}

TEST_F(ChannelTest, TheBackKeyLeavesInTheChannelsWay) {
  const std::string question = "openwindow INTER_GAME_EXIT_GAME ";
  // The key column is what the back key causes by itself, the last one what follows the player's
  // OK. Channels with a way of their own to leave ask no question, so nothing remains to be
  // confirmed.
  const struct {
    const char *platform, *edition;
    std::string key, confirmed;
  } CASES[] = {
      {"za3", "yijie", "exit ", ""},
      {"za3", "guandu", "sdk_loginout(1) ", ""},
      {"za3", "jieting", "sdk_loginout(N,12) exit_application ", ""},
      {"oppo", "za3", "oppo.logout ", ""},
      {"mi", "za3", "sdk_loginout(1) ", ""},
      {"vivo", "yijie", question, "vivo.logout "},
      {"me", "yijie", question, "exit_application "},
  };
  sounds.isEnterGame = true;
  for (const auto& each : CASES) {
    build(each.platform, each.edition);
    // Clears the question of the row before; otherwise its OK would be pressed again in a row that
    // asks nothing.
    asked = {};
    adapter.back();
    EXPECT_EQ(heard(), each.key);
    if (asked.fun) asked.fun();
    EXPECT_EQ(heard(), each.confirmed);
  }
  build("za3");
  adapter.start();
  // A failed exit leaves the player in the game without a word. When the channel has no exit
  // dialog, the game asks its own question instead.
  EXPECT_EQ(after("exitApp", "onSDKExitFail"), "");
  EXPECT_EQ(after("exitApp", "onNoExiterProvide"), question);
  asked.fun();
  EXPECT_EQ(heard(), "exit_application destroy release ");

  // Outside the game the same notice leads to an EXIT_GAME event and not to the question.
  sounds.isEnterGame = false;
  EXPECT_EQ(after("exitApp", "onNoExiterProvide"), "EXIT_GAME ");
  core::send(core::EXIT_APPLICATION);  // the login frame's OK
  EXPECT_EQ(heard(), "exit_application destroy release ");
}

TEST_F(ChannelTest, PausesReachTheSameChannelsInEveryBuild) {
  // The platform "me" has no channel of its own, and still each of these is told of the pause,
  // with the SDK last. Downjoy is expected twice.
  build("me");
  sounds.isEnterGame = true;
  adapter.pause();
  EXPECT_EQ(heard(),
            "oppo.pause downjoy.pause downjoy.pause coolmart.pause zhiyu.pause huawei.pause "
            "xinlang.pause pause ");
}

TEST_F(ChannelTest, NoticesBecomeEventsAndAChangeOfAccountWaitsForTheLoading) {
  // Six notices make four events. An empty userinfo still logs in, with an empty token, which is
  // the double space in the expected text; "fail" sends the player back to the start. The change
  // of login told by mi adds nothing here.
  adapter.statusucHandler({"init", "success"});
  adapter.onAnyStatus({"initover", ""});
  adapter.statusMiHandler({"loginchange", ""});
  adapter.statuzhiyuHandler({"userinfo", "17,t"});
  adapter.statusMiHandler({"userinfo", ""});
  adapter.statuzhiyuHandler({"userinfo", "fail"});
  EXPECT_EQ(heard(),
            "PLATFORM_INIT_SUCCESS PLATFORM_LOGIN_SUCCESS 17,t PLATFORM_LOGIN_SUCCESS  "
            "GAME_OTHER_START ");
  // The part before the comma is kept as the channel id, while the token goes on whole.
  EXPECT_EQ(shared.Loginplatform_zhiyu_ChannelId, "17");

  KYHander callbacks;
  callbacks.GETRETURNDATA.listen(
      [this](const Status& status) { adapter.onGetReturnDataFn(status); });
  // While the game is loading, a logout sends no event and only sets the change flag.
  root.is_start_game_loading = true;
  callbacks.XSDKLogOutCallBack("1", "2");
  EXPECT_TRUE(heard().empty() && root.is_start_game_loading_change);
  root.is_start_game_loading = false;
  // Once the loading is over, the callback sends the event and clears the flag. The test calls it
  // again for this and doesn't expect the end of the loading to send anything by itself.
  callbacks.XSDKLogOutCallBack("1", "2");
  EXPECT_TRUE(heard() == "GAME_OTHER_START " && !root.is_start_game_loading_change);

  // The same notice depends on the edition: guandu passes it over, and hefei resets the game where
  // the logout above sends GAME_OTHER_START.
  for (const auto& [edition, told] :
       {std::pair("guandu", ""), std::pair("hefei", "GAME_RESET_START ")}) {
    build("za3", edition);
    adapter.onZa3Status({"loginchange", ""});
    EXPECT_EQ(heard(), told);
  }
}

}  // namespace
}  // namespace channel
