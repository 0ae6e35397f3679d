/*
 * Plays registration and login with an account through the screen: text goes into the fields of
 * the login and reg panels, buttons are tapped, and the request that left is compared with what
 * the player then sees. The fixture sets the platform to "me" and a ready notice, and each test
 * calls reopen() itself, so stored values can be put in place first. answered() both gives the
 * reply and returns the request, so it has to follow the tap that sends.
 */
#include "display/entry_field.h"
#include "support/login_fixture.h"

namespace login {
namespace {

using namespace std::chrono_literals;
using display::EntryField;

struct AccountsTest : LoginFixture {
  AccountsTest() {
    shared.Loginplatform = "me";
    shared.noticeinfo = "告";
  }
  void reopen() {
    screen.showwin("none");
    screen.showLogin();
  }
  void fill(const char* panel, const char* id, const std::string& text) {
    widget<EntryField>(panel, id).setText(text);
  }
  std::string field(const char* id) { return widget<EntryField>("login", id).text(); }
  void join(const std::string& account, const std::string& password) {
    fill("reg", "account", account);
    fill("reg", "password", password);
    fill("reg", "password2", password);
    tapOn("reg", "reg_btn");
  }
};

TEST_F(AccountsTest, ThePasswordIsRememberedOnlyInTheSecureStoreAndOnlyIfWanted) {
  // The record starts with the password in it. After the login its "pwd" must be empty and the
  // secure store must hold "older" instead.
  kept.setObject("login", {{"account", "liubei"}, {"pwd", "older"}});
  reopen();
  EXPECT_FALSE(shows("start"));
  tapOn("login", "login_btn");
  // This tap and the next come while the first login is still unanswered; the reg panel must not
  // open because of them.
  tapOn("login", "login_btn");
  tapOn("login", "reg_btn");
  // The result code is a string here and a number in the second login below; both have to count as
  // success.
  EXPECT_EQ(
      answered(R"({"ret":"0"})"),
      "ac=user&md=checklogin&sns=zz&t=self&version=1.0.1&email=liubei&pwd=older&packName=self");
  EXPECT_TRUE(shows("qvgonggaowin") && !shows("reg"));
  EXPECT_EQ(kept.getObject("login")["pwd"], "");
  EXPECT_EQ(store.get("loginpwd"), "older");
  tapOn("qvgonggaowin", "ok_btn");

  reopen();
  EXPECT_EQ(field("password"), "older");
  // Switches remembering off. The next success must keep the account but drop the password, so the
  // two fields joined read just "liubei".
  tapOn("login", "accountcheckbtn");
  tapOn("login", "login_btn");
  answered(R"({"ret":0})");
  reopen();
  EXPECT_EQ(field("account") + field("password"), "liubei");
}

TEST_F(AccountsTest, AfterEveryRefusalThePlayerCanTryAgain) {
  reopen();
  fill("login", "account", "liubei");
  fill("login", "password", "x");
  // A refusal with a msg is told in its own words. An object without a result, text that is not
  // JSON and a missing answer all give the general network message.
  const std::pair<std::optional<std::string>, const char*> CASES[] = {
      {R"({"ret":1,"msg":"错了"})", "错了"},
      {"{}", "网络异常"},
      {"<html>", "网络异常"},
      {std::nullopt, "网络异常"}};
  for (const auto& [answer, told] : CASES) {
    tapOn("login", "login_btn");
    answered(answer);
    EXPECT_EQ(alertText(), told);
    EXPECT_FALSE(shownAs(screen, "account"));
    tapOn("alert", "close_btn");
    EXPECT_EQ(field("account"), "liubei");
  }
  core::send(core::EXIT_GAME);
  // Declining to quit must bring the account field back, which was hidden while the alert was up.
  tapOn("alert", "btn_quxiao");
  EXPECT_TRUE(shownAs(screen, "account"));
  EXPECT_FALSE(store.get("loginpwd"));
}

TEST_F(AccountsTest, ARegisteredAccountIsFilledInAndLogsInWithItsPassword) {
  reopen();
  tapOn("login", "reg_btn");
  // The empty string is the round in which nothing is typed at all. The other two differ from the
  // accepted DOOR7 in more than meets the eye: door7 is the same word in lower case, so the check
  // depends on the case.
  for (const char* refused : {"", "door7", "band7"}) {
    *refused ? join(refused, "secret1") : tapOn("reg", "reg_btn");  // first with the hints in place
    EXPECT_EQ(alertText(), core::Language::getstr("text_newname2")) << refused;
    tapOn("alert", "btn_shiyong");
  }
  join("DOOR7", "secret1");
  EXPECT_EQ(answered("null"),
            "ac=user&md=join&sns=com.morvane.game&face=1&username=none&email=DOOR7&pwd=secret1&"
            "pwd2=secret1&packName=self");
  // Six stars stand for the seven characters of secret1, so the field gives away neither the
  // password nor its length, yet the login below must send the real one.
  EXPECT_EQ(field("account") + field("password"), "DOOR7******");
  tapOn("login", "login_btn");
  EXPECT_NE(answered(R"({"ret":0})").find("pwd=secret1&"), std::string::npos);
}

TEST_F(AccountsTest, AShortEntryIsWarnedOfWhenTheKeyboardCloses) {
  reopen();
  tapOn("login", "reg_btn");
  tapOn("reg", "account");
  EntryField::take(platform::TextInput{"a-b中c"});
  tapOn("reg", "password");
  pass(1s);
  // The dash and the Chinese character are dropped, which leaves abc. The alert text joined to it
  // must still be empty, because the focus has only moved on to the password field; the warning
  // comes once that field is left too.
  EXPECT_EQ(widget<EntryField>("reg", "account").text() + alertText(), "abc");
  widget<EntryField>("reg", "password").unfocus();
  pass(1s);
  EXPECT_EQ(alertText(), core::Language::getstr("text_shurutaiduan"));
}

}  // namespace
}  // namespace login
