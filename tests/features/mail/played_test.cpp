/*
 * Plays the mailbox, gift codes and the player's own card against the test server, by tapping
 * through the windows as a player would. Orders such as veteran set up the server's side, and
 * expectToAgreeWithTheServer() compares both sides after a change. The small functions at the top
 * are the shared ways through the windows, used by the tests and by the table of commands at the
 * end.
 */
#include <set>

#include "core/events.h"
#include "core/snsdata.h"
#include "features/equipment/commands.h"
#include "features/mail/commands.h"
#include "support/dead_ends.h"

namespace {

using MailPlayedTest = PlayedFixture;

// Starts from the own card, which has to be open already. The window for the code is opened anew
// each time.
void redeem(Play& play, const std::string& code) {
  play.tap("gerenxinxi", "btn_libao");
  play.tap("libaocdk", "text_shuru");
  play.type(code);
  play.tap("libaocdk", "btn_queding");
}

void writeLetter(Play& play) {
  play.tap("youxiang", "btn_reply");
  play.tap("gerenliuyan", "text_liuyan");
  play.type("明日午时，虎牢关见");
  play.tap("gerenliuyan", "btn_baochun");
}

void goToMailbox(Play& play) {
  play.tap("bar", "btYoujia");
}

// What the letters say, wherever the list has been scrolled to.
std::set<std::string> letters(Play& play) {
  std::set<std::string> words;
  // Scrolls far beyond both ends, because the text is read from what the list currently holds.
  // Letters seen at both ends fall together in the set.
  for (const double way : {-3000, 3000}) {
    play.scroll("youxiang", way);
    for (std::string& each : core::splitToKeep(play.text("youxiang", "container"), '|'))
      words.insert(std::move(each));
  }
  return words;
}

TEST_F(MailPlayedTest, TheVeteranClaimsOneMailMakesRoomAndClaimsTheRest) {
  enter();
  info().pack_max = me().packlib_new.getPackEquipNum();
  // The server must be told the same limit as the client. It equals the gear already carried, so
  // there is room for no further piece.
  order(R"(veteran {"bagmax": )" + std::to_string(info().pack_max) + "}");
  const double silver = info().coin, gold = info().money;
  goToMailbox(*this);
  tap("youxiang", "btn_claim");
  EXPECT_EQ(info().coin, silver + 5000);
  EXPECT_EQ(text("youxiang", "info_text"), "尚有5封邮件未领取");

  // This and the next line clear what has gathered so far; the comparison below should hold only
  // the two attempts.
  toasts();
  commands();
  tap("youxiang", "btn_claim");  // the gear
  tap("youxiang", "lingqubtu");
  // Two toasts and no command: the client turns both attempts away itself, without asking the
  // server.
  EXPECT_EQ(toasts() + commands(), "行囊已满|行囊已满|");

  // Sells gear to make room; the reply has to be in before claiming again, or the bag would still
  // count as full.
  equipment::sallEquip(0);
  settle();
  tap("youxiang", "lingqubtu");
  EXPECT_EQ(info().money, gold + 70);
  EXPECT_FALSE(shows("youxiang", "btn_claim"));
  tap("youxiang", "btn_delete");
  expectToAgreeWithTheServer();

  const std::set<std::string> held = letters(*this);
  enterAgain();
  goToMailbox(*this);
  // The list now comes fresh from the server, so equal letters mean that the deletion was made
  // there as well.
  EXPECT_EQ(letters(*this), held);
  EXPECT_EQ(text("youxiang", "info_text"), "共有邮件6封");
  tap("youxiang", "shanchubtu");
  goToMailbox(*this);
  EXPECT_EQ(text("youxiang", "info_text"), "鸿雁未至，暂无邮件");
}

TEST_F(MailPlayedTest, ACodeWorksOnceAndItsGiftComesByMail) {
  enter();
  int lit = 0;
  // The subscription is held in a variable for as long as the signal is to be counted.
  const auto counting =
      core::ViewControl::getInstance().addEventListener(core::SERVER_NEW_EMAIL, [&lit] { ++lit; });
  const double gold = info().money;
  open("gerenxinxi");
  redeem(*this, "MORVANE");
  redeem(*this, "MORVANE");
  EXPECT_EQ(toasts(), "兑换成功，礼包已寄到邮箱|礼包码有误，或已经用过|");
  goHome();
  goToMailbox(*this);
  tap("youxiang", "btn_claim");
  EXPECT_EQ(info().money, gold + 100);
  // The code was sent twice, but only the accepted one may announce new mail.
  EXPECT_EQ(lit, 1);
  expectToAgreeWithTheServer();
}

TEST_F(MailPlayedTest, EveryButtonOfTheOwnCardLeadsSomewhere) {
  enter();
  // A map is walked in the order of its keys, so btn_chenghao comes first and not btn_gaim. Each
  // round ends at home, which makes the order irrelevant.
  for (const auto& [button, window] :
       std::map<std::string, std::string>{{"btn_gaim", "qvgaimingwin"},
                                          {"btn_chenghao", "chenghao"},
                                          {"btn_shuoming", "gameshuoming"},
                                          {"btn_vip", "gameVip"},
                                          {"btn_shezhi", "qvguajishezhiwin"},
                                          {"btn_gonggao", "qvgonggaowin"}}) {
    tap("mainwin", "status_bar");
    tap("gerenxinxi", button);
    EXPECT_TRUE(shows(window)) << window;
    goHome();
  }
  logged();  // there is no login server to give the announcement
}

TEST_F(MailPlayedTest, TheOwnCardLearnsOfItsDaysFromTheSignIn) {
  enter();
  tap("mainwin", "btn_qiandao");
  tap("qiandaowin", "qiandao_btn");
  goHome();
  tap("mainwin", "status_bar");
  EXPECT_EQ(text("gerenxinxi", "yuekashenyu") + text("gerenxinxi", "niankashengyu"),
            "月卡尚余17天年卡尚余203天");  // the day that has begun is no whole one
}

TEST_F(MailPlayedTest, TheOwnCardCountsWholeDaysAndFollowsARename) {
  enter();
  const double now = core::snsdata::getInstance().ServerTime;
  // 36 hours are a day and a half and count as 1. The other card ran out a day ago and must show
  // 0, not a negative number.
  info().vipcard1 = now + 36 * 3600;
  info().vipcard2 = now - 24 * 3600;
  open("gerenxinxi");
  EXPECT_EQ(text("gerenxinxi", "yuekashenyu") + text("gerenxinxi", "niankashengyu"),
            "月卡尚余1天年卡尚余0天");
  info().myName = "<b>";
  // The card is already open and has to redraw its name on this event. The name looks like markup
  // and must appear as written.
  core::send(core::HEADCOUNT_CHANGED);
  EXPECT_EQ(text("gerenxinxi", "text_name"), "姓名：<b>");
}

// One row for each command the mail windows send. reach leads up to the point from which send
// triggers the command; getGiftList has no reach because opening the mailbox is what sends it. A
// gift code is used up by its first success, hence once in the last row.
const DeadEnd MAIL_COMMANDS[] = {
    {.command = "getGiftList", .window = "youxiang", .send = goToMailbox},
    {.command = "opengift",
     .window = "youxiang",
     .reach = goToMailbox,
     .send = [](Play& play) { play.tap("youxiang", "btn_claim"); }},
    {.command = "opengiftall",
     .window = "youxiang",
     .reach = goToMailbox,
     .send = [](Play& play) { play.tap("youxiang", "lingqubtu"); }},
    {.command = "s_email_delete",
     .window = "youxiang",
     .reach = goToMailbox,
     .send = [](Play& play) { play.tap("youxiang", "shanchubtu"); }},
    {.command = "fd_msg", .window = "youxiang", .reach = goToMailbox, .send = writeLetter},
    {.command = "codegift",
     .window = "gerenxinxi",
     .reach = [](Play& play) { play.open("gerenxinxi"); },
     .send = [](Play& play) { redeem(play, "TAOYUAN"); },
     .once = true},
};
NO_DEAD_END(mail, MAIL_COMMANDS);

}  // namespace
