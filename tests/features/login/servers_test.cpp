/*
 * Covers the way from the server list into the game: which server is preselected, which can be
 * chosen, the login that follows and the choice among several roles. list() opens the server
 * window afresh and answers it with numbered servers; tests then tap their way on and feed the
 * login replies. Success shows in entries, in the address and session kept in keys, and in the
 * remembered lastserverid.
 */
#include "support/login_fixture.h"

namespace login {
namespace {

using platform::Json;

// A single role without the brackets, so that tests can build lists of one or more from it. A
// login reply is expected to be an array.
const std::string ROLE = R"({"gamepath":"http://game/","sid":"1","username":"甲","level":3})";

struct ServersTest : LoginFixture {
  // Servers 1 to `count`; 3 and 12 are recommended, 21 is full, 22 in maintenance, 23 not open yet.
  void list(int count = 25) {
    Json servers = Json::array();
    for (int n = 1; n <= count; ++n)
      servers.push_back({{"id", std::to_string(n)},
                         {"serverindex", n},
                         {"name", "区"},
                         {"status", n == 21   ? 6
                                    : n == 22 ? 0
                                    : n == 23 ? 7
                                              : 1},
                         {"recommend", n == 3 || n == 12 ? "1" : "0"}});
    // Closing the window first makes the next line a real opening, which asks for the list again.
    screen.showwin("none");
    screen.showwin("server");
    answered(platform::writeJson({{"serverlist", servers}}));
  }
  bool listed(const std::string& name) { return shownAs(screen, name); }
};

TEST_F(ServersTest, TheLastServerComesFirstAndElseARecommendedOne) {
  // With no last server the choice is 3, the first recommended one. A last server that is in the
  // list wins over the recommended ones. One that is no longer listed, 99, gives way to 12.
  for (const auto& [last, chosen] : {std::pair(0, "3"), std::pair(7, "7"), std::pair(99, "12")}) {
    remember("lastserverid", std::to_string(last));
    list();
    EXPECT_EQ(game.serverid, chosen);
  }
  // Neither of the two servers is recommended and 99 is not among them, so nothing is chosen, and
  // the start button may only show the hint.
  list(2);
  tapOn("server", "start_btn");
  EXPECT_EQ(text("server", "hint_text"), core::Language::getstr("login_choose_server"));
}

TEST_F(ServersTest, TheListOpensAtItsLastPageAndOnlyOpenServersAreEntered) {
  // Exactly two pages of ten: the list opens at the second, and there must be no empty third one.
  list(20);
  tapOn("server", "server_bg");
  EXPECT_TRUE(listed("server_20") && !listed("page_3"));
  list();
  tapOn("server", "server_bg");
  // With 25 servers the last page holds 21 to 25, without 23, which is not open yet.
  EXPECT_TRUE(listed("server_25") && !listed("server_23") && !listed("server_20"));
  tapOn("server", "server_22");
  // Tapping the server in maintenance leaves the earlier choice in place.
  EXPECT_EQ(game.serverid, "3");
  // A full server can be chosen; it is the start button that turns the player away.
  tapOn("server", "server_21");
  tapOn("server", "start_btn");
  EXPECT_EQ(alertText(), "服务器已满，请您稍后登陆");
  tapOn("alert", "btn_shiyong");

  tapOn("server", "server_bg");
  tapOn("server", "page_1");
  tapOn("server", "server_10");
  tapOn("server", "start_btn");
  EXPECT_NE(answered("[" + ROLE + "]").find("serverid=10"), std::string::npos);
  // The id is remembered as a number, although the server is known by the text "10".
  EXPECT_EQ(std::tuple(entries, keys.SERVER, remembered("lastserverid")),
            std::tuple(1, "http://game/", 10));
}

TEST_F(ServersTest, AnotherChannelIsCheckedFirstAndAnOwnAccountSendsItsPassword) {
  shared.Loginplatform = "uc";
  list();
  tapOn("server", "start_btn");
  // On another channel the start button first sends a checklogin. Its uid then takes the place of
  // the account, so the login that follows carries email=U7.
  EXPECT_TRUE(answered(R"({"ret":0,"uid":"U7"})").starts_with("ac=user&md=checklogin&sns=uc"));
  EXPECT_NE(answered(R"({"ret":1,"msg":"封了"})").find("email=U7"), std::string::npos);
  EXPECT_TRUE(alertText() == "封了" && shows("start"));
  tapOn("alert", "close_btn");

  shared.Loginplatform = "me";
  game.account = "liu";
  game.pwd = "a&b";
  list();
  tapOn("server", "start_btn");
  // With "me" there is no check beforehand: the very first request is the login, with the password
  // in it and its & escaped.
  EXPECT_EQ(answered("[" + ROLE + "]"),
            "ac=user&md=login&sns=kuaiyong&ios=2&client=apk&email=liu&pwd=a%26b&serverid=3&t=self&"
            "packName=self");
}

TEST_F(ServersTest, ALoginThatBringsNoRoleLeadsBackToTheList) {
  // Besides failures of transport and form there are two near misses: an array whose element is no
  // object, and a role whose path is not a web address. None of them may start the game.
  const std::optional<std::string> ANSWERS[] = {
      std::nullopt,   "null", "",
      "<html>",       "[]",   "{}",
      R"({"ret":2})", "[7]",  R"([{"gamepath":"file:///etc/"}])"};
  for (const auto& answer : ANSWERS) {
    list();
    tapOn("server", "start_btn");
    answered(answer);
    EXPECT_TRUE(alertText() == "网络异常" && !shows("server"));
    // Both ways of closing the alert must lead back to the list, so the missing answer is used to
    // try the corner.
    tapOn("alert", answer ? "btn_shiyong" : "close_btn");
    EXPECT_TRUE(shows("server"));
  }
  // Neither an entry nor a remembered server may come from a failed login.
  EXPECT_EQ(entries + remembered("lastserverid"), 0);
}

TEST_F(ServersTest, WhoTriesAgainKeepsHisServerAndWhoWaitsStartsNoSecondLogin) {
  list();
  tapOn("server", "server_bg");
  tapOn("server", "server_24");
  tapOn("server", "start_btn");
  // Hiding the cover and declining to quit must not bring back the start button while the login is
  // unanswered; the waiting text has to stay.
  screen.hideLoadingFrame();
  core::send(core::EXIT_GAME);
  tapOn("alert", "btn_quxiao");
  EXPECT_TRUE(listed("waiting_text") && !shows("start"));
  answered("null");
  tapOn("alert", "btn_shiyong");
  // The list is asked for again after the failure. Server 3 is recommended, but 24, chosen before,
  // must be kept; its entry has nothing but an id, which is enough.
  answered(R"({"serverlist":[{"id":"3","recommend":"1"},{"id":"24"}]})");
  EXPECT_EQ(game.serverid, "24");
}

TEST_F(ServersTest, OneOfSeveralRolesIsChosenAndEachOpeningBeginsAtTheFirst) {
  const std::string roles = "[" + ROLE + R"(,{"gamepath":"https://b/","sid":"2","ssk":"k"}])";
  // The second role is taken in the first round, so that the next round would show a choice that
  // had wrongly been carried over.
  for (const bool second : {true, false}) {
    list();
    tapOn("server", "start_btn");
    answered(roles);
    // The server is remembered as soon as the roles arrive, before one of them is chosen.
    EXPECT_EQ(remembered("lastserverid"), 3);
    EXPECT_EQ(text("char", "title_txt") + text("char", "lv_text"), "甲等级:3");
    if (second) tapOn("char", "role_1");
    tapOn("char", "start_btn");
    EXPECT_EQ(keys.SID, second ? "2" : "1");
  }
  EXPECT_EQ(entries, 2);
  core::send(core::SHOW_RECONNECT, "断了");
  // Closing this alert leaves the choice of roles and goes back to the start.
  tapOn("alert", "close_btn");
  EXPECT_TRUE(shows("start") && !shows("char"));
}

}  // namespace
}  // namespace login
