/*
 * Plays the life of a corps against a server: applying, inviting, founding, kicking, handing over
 * and disbanding. The tests walk through the windows with the helpers of taps.h and compare client
 * and server, some of them again after a new entry. Others delay or replace a reply to see that a
 * late one doesn't move the player and that typed text stays text. The table at the end gives the
 * way to each command.
 */
#include "core/language.h"
#include "support/dead_ends.h"
#include "support/played_fixture.h"
#include "taps.h"
#include "ui/blocks/marks.h"

namespace {

using namespace corps_taps;

// Adds a comparison of what the hall shows before and after a new entry, since a state that lives
// in the client alone would be lost there.
struct CorpsPlayedTest : PlayedFixture {
  // The captain and all members, or the corps that he may join.
  std::string corpsShown() {
    // Starts from home, so it works from wherever the test stands. The button for founding tells
    // the two cases apart: it is there as long as he has no corps.
    toTheHall(*this);
    if (shows(HALL, "btn_create")) return text(HALL, "corps_list");
    tapText(HALL, "战队管理");
    return text(HALL, "management_view");
  }

  // The text is read before the new entry and must be the same after it. The arrival has to name
  // the player of the test, or another one's corps would be compared.
  void expectTheSameCorpsAtTheNextEntry(const Arrival& arrival = {}) {
    const std::string held = corpsShown();
    expectToAgreeAlsoAtTheNextEntry(arrival);
    EXPECT_EQ(corpsShown(), held);
  }
};

// Covers both ways into a corps in one session. He must quit the first corps before he can accept
// an invitation to another.
TEST_F(CorpsPlayedTest, ASeekerJoinsQuitsAcceptsAnInvitationAndEntersTheTournament) {
  enter(withoutACorps());
  toTheHall(*this);
  tap(HALL, "btn_apply", 1);
  // Only the button that was tapped may change; its neighbour still offers an application.
  EXPECT_EQ(text(HALL, "btn_apply", 1), "已申请");
  EXPECT_EQ(text(HALL, "btn_apply", 0), "申请");
  // The application is answered after some time. As a plain member he then sees no button for
  // kicking.
  order("later 60");
  toTheManagement(*this);
  EXPECT_FALSE(shows(HALL, "btn_kick"));
  tapAndAgree(*this, HALL, "btn_quit");

  tap(HALL, "btn_invitations");
  // Drops the toasts so far, so that the next check sees the refusal alone.
  toasts();
  tap(LETTERS, "btn_agree", 0);
  EXPECT_EQ(toasts(), "该战队已满员|");
  // The refusal by the full corps leaves the list open, so a further letter can be accepted.
  // Success closes it.
  tap(LETTERS, "btn_agree", 2);
  EXPECT_FALSE(shows(LETTERS));
  EXPECT_TRUE(holds(text(HALL, "chronicle"), "加入了战队"));
  tapText(HALL, core::Language::getstr("qv_zz_qt"));
  tap(HALL, "btn_tournament");
  EXPECT_TRUE(shows(TOURNAMENT));
  // Names the player without the orders of withoutACorps(), which belong to the first arrival.
  expectTheSameCorpsAtTheNextEntry({.player = "newcomer"});
}

// The reply is held back for three seconds and he changes tabs meanwhile. After four seconds it
// has come and changed his rank, but the chronicle that he chose must still be in front.
TEST_F(CorpsPlayedTest, ALateTransferDoesNotCallHimBackToItsTab) {
  enter();
  toTheManagement(*this);
  delayReply(std::chrono::seconds(3));
  tapAndAgree(*this, HALL, "btn_transfer");
  tapText(HALL, core::Language::getstr("qv_ac_275"));
  pass(std::chrono::seconds(4));
  EXPECT_EQ(lastReply("s_corps_zhuanrang").ret(), 0);
  EXPECT_TRUE(shows(HALL, "chronicle"));
  tapText(HALL, "战队管理");
  EXPECT_FALSE(shows(HALL, "btn_kick"));  // he is no longer the captain
}

// Each choice takes five seconds, so he picks the third tab at second 10, while the first reply is
// held until second 15. Ten seconds more go past it, and the chronicle must still be shown.
TEST_F(CorpsPlayedTest, ALateTabDoesNotCallHimBackFromTheOneThatHeHasChosenSince) {
  enter();
  toTheHall(*this);
  const auto choose = [this](const char* tab) {
    tapText(HALL, tab);
    pass(std::chrono::seconds(5));  // the busy cover ends before the reply comes
  };
  delayReply(std::chrono::seconds(15));
  choose("战队管理");
  choose("威望兑换");
  tapText(HALL, core::Language::getstr("qv_ac_275"));
  EXPECT_TRUE(shows(HALL, "chronicle"));
  pass(std::chrono::seconds(10));
  EXPECT_EQ(lastReply("s_pespect_open").ret(), 0);
  EXPECT_TRUE(shows(HALL, "chronicle"));

  // The second round ends on a tab that needs a reply itself. The reply for the management, due at
  // second 8, falls into the wait for the exchange, and the offers must win.
  goHome();
  toTheHall(*this);
  delayReply(std::chrono::seconds(8));
  choose("战队管理");
  tapText(HALL, "威望兑换");
  pass(std::chrono::seconds(8));
  EXPECT_TRUE(shows(HALL, "offers"));
}

// Opening the list is not enough to remove the mark; the last application has to be answered. Each
// refusal takes its button away, which ends the loop.
TEST_F(CorpsPlayedTest, TheApplicationsAreMarkedAsLongAsOneWaits) {
  enter();
  toTheManagement(*this);
  // Looks the mark up anew at each call, because the taps in between may rebuild the page.
  const auto marked = [this] { return part<ui::Mark>(HALL, "applications_mark").shown(); };
  EXPECT_TRUE(marked());
  tap(HALL, "btn_applications");
  EXPECT_TRUE(marked());
  while (shows(LETTERS, "btn_refuse")) tap(LETTERS, "btn_refuse");
  EXPECT_FALSE(marked());
}

TEST_F(CorpsPlayedTest, AFounderNeedsAFreeNameOfTheRightLengthInvitesAFriendAndDisbands) {
  enter(withoutACorps());
  // The newcomer accepts a friend first, as there must be someone to invite later on.
  tap("bar", "btFriend");
  tap("friendQV", "btn_shenqing");
  tap("friendshenqing", "btn_accept");
  toTheHall(*this);
  tap(HALL, "btn_create");
  // One name is too short and one too long. Both are stopped by the client, which shows an alert
  // that has to be closed before the next try.
  for (const char* name : {"abc", "七个字的战队名"}) {
    // Empties the record, so that the check below sees what this name alone has sent.
    commands();
    foundACorps(*this, name);
    EXPECT_FALSE(holds(commands(), "s_corps_cre")) << name;
    close("alert");
  }
  // This name has the right length but belongs to an existing corps, so here the refusal comes as
  // a toast and the window stays open for another name.
  foundACorps(*this, "五虎堂");
  EXPECT_TRUE(holds(toasts(), "另取一个"));
  foundACorps(*this, "听雨楼");
  EXPECT_FALSE(shows(CREATION));
  expectToAgreeWithTheServer();

  tapText(HALL, "战队管理");
  tap(HALL, "btn_invite");
  toasts();
  tap("myfriend", "btn_invite");
  EXPECT_EQ(toasts(), "邀请已送出，静候回音|");
  close("myfriend");
  // The friend accepts after a while, which makes the corps two members strong.
  order("later 60");
  toTheManagement(*this);
  EXPECT_EQ(lastReply("s_corps_admin").list("list").size(), 2u);
  expectTheSameCorpsAtTheNextEntry({.player = "newcomer"});

  // Disbanding is at first only announced on the button. The corps is gone once the time has been
  // moved on, and he may found one again.
  tapAndAgree(*this, HALL, "btn_disband");
  EXPECT_EQ(text(HALL, "btn_disband"), "解散中");
  order("later 86400");
  toTheHall(*this);
  EXPECT_TRUE(shows(HALL, "btn_create"));
  expectTheSameCorpsAtTheNextEntry({.player = "newcomer"});
}

// The friend at index 0 already has a corps, the one at index 4 can be invited. The corps has room
// for three: the first application fills it, and the second is refused without being marked as
// accepted.
TEST_F(CorpsPlayedTest, TheCaptainInvitesFillsKicksAndHandsOver) {
  enter();
  toTheManagement(*this);
  tap(HALL, "btn_invite");
  toasts();
  tap("myfriend", "btn_invite", 0);
  tap("myfriend", "btn_invite", 4);
  EXPECT_EQ(toasts(), "这位好友已有战队|邀请已送出，静候回音|");
  close("myfriend");
  tap(HALL, "btn_applications");
  tap(LETTERS, "btn_agree");
  EXPECT_TRUE(holds(text(LETTERS, "msg_text", 0), "已同意"));
  tap(LETTERS, "btn_agree");
  EXPECT_EQ(toasts(), "战队已满三人|");
  EXPECT_FALSE(holds(text(LETTERS, "msg_text", 1), "已同意"));
  close(LETTERS);

  tap(HALL, "btn_kick");
  // The first button for kicking belongs to the second member of the list, and the alert must name
  // him before it is confirmed. Two members remain.
  EXPECT_TRUE(
      holds(text("alert", "text"), lastReply("s_corps_admin").list("list").at(1).text("username")));
  tap("alert", "ok_btn");
  EXPECT_EQ(lastReply("s_corps_kick").list("list").size(), 2u);
  // With the rank he loses the captain's rights in the same window: quitting is offered and the
  // applications are refused.
  tapAndAgree(*this, HALL, "btn_transfer");
  EXPECT_TRUE(shows(HALL, "btn_quit"));
  tap(HALL, "btn_applications");
  EXPECT_EQ(toasts(), "只有队长才能查看申请|");
  expectTheSameCorpsAtTheNextEntry();
}

// Square brackets written by the server are markup and vanish from the text. Angle brackets, and
// square ones that arrive as character references, are a player's words and must be shown as they
// are: &#x5B;/br&#x5D; appears as [/br] and breaks no line.
TEST_F(CorpsPlayedTest, WhatPlayersTypedIsNoMarkup) {
  enter();
  answerNext("s_corps_open", R"({"ret":0,"lst":2,"cid":4,"list":[
      {"ctime":1,"msg":"[font color='#8e2016' font]<b>甲</b>&#x5B;/br&#x5D;[/font]创建了战队"}]})");
  toTheHall(*this);
  EXPECT_TRUE(holds(text(HALL, "chronicle"), "<b>甲</b>[/br]创建了战队"));
  toTheTournament(*this);
  EXPECT_EQ(text(TOURNAMENT, "header_text"), "第1名<S21:五虎堂>");
}

// This and the next two factories copy the pointers, not the text behind them, so they are to be
// given literals or the constants of taps.h.
auto tapping(const char* window, const char* id) {
  return [=](Play& play) { play.tap(window, id); };
}

auto agreeing(const char* window, const char* id) {
  return [=](Play& play) { tapAndAgree(play, window, id); };
}

auto opening(const char* window) {
  return [=](Play& play) { play.open(window); };
}

// The way to a window stands in reach and the tap that sends the command in send, so that the
// command is the first thing to follow the preparation. Rows without reach send it by opening the
// window itself. The invitation goes to friend 4, since friend 0 already has a corps.
const DeadEnd CORPS_COMMANDS[] = {
    {.command = "s_corps_open",
     .window = HALL,
     .reach = toTheResidence,
     .send = [](Play& play) { play.tapText(HALL, "演武堂"); }},
    {.command = "s_corps_admin",
     .window = HALL,
     .reach = toTheHall,
     .send = [](Play& play) { play.tapText(HALL, "战队管理"); }},
    {.command = "s_pespect_open",
     .window = HALL,
     .reach = toTheHall,
     .send = [](Play& play) { play.tapText(HALL, "威望兑换"); }},
    {.command = "s_pespect_coupon",
     .window = HALL,
     .reach = toTheExchange,
     .send = tapping(HALL, "btn_buy")},
    {.command = "s_corps_cre",
     .window = CREATION,
     .arrival = withoutACorps(),
     .reach = opening(CREATION),
     .send = [](Play& play) { foundACorps(play, "听雨楼"); },
     .once = true},
    {.command = "s_corps_aly",
     .window = HALL,
     .arrival = withoutACorps(),
     .reach = toTheHall,
     .send = tapping(HALL, "btn_apply"),
     .once = true},
    {.command = "s_corps_inv",
     .window = HALL,
     .arrival = withoutACorps(),
     .reach = toTheHall,
     .send = tapping(HALL, "btn_invitations")},
    {.command = "s_corps_invis",
     .window = LETTERS,
     .arrival = withoutACorps(),
     .reach = toTheInvitations,
     .send = tapping(LETTERS, "btn_refuse")},
    {.command = "s_corps_aly_open",
     .window = HALL,
     .reach = toTheManagement,
     .send = tapping(HALL, "btn_applications")},
    {.command = "s_corps_aly_pro",
     .window = LETTERS,
     .reach = toTheApplications,
     .send = tapping(LETTERS, "btn_refuse")},
    {.command = "s_corps_kick",
     .window = HALL,
     .reach = toTheManagement,
     .send = agreeing(HALL, "btn_kick"),
     .once = true},
    {.command = "s_corps_zhuanrang",
     .window = HALL,
     .reach = toTheManagement,
     .send = agreeing(HALL, "btn_transfer"),
     .once = true},
    {.command = "s_corps_dis",
     .window = HALL,
     .reach = toTheManagement,
     .send = agreeing(HALL, "btn_disband"),
     .once = true},
    {.command = "s_corps_exit",
     .window = HALL,
     .reach =
         [](Play& play) {
           toTheManagement(play);
           // A captain has no button for quitting and must hand over first. The condition lets the
           // same way serve a player who is already a plain member.
           if (play.shows(HALL, "btn_transfer")) tapAndAgree(play, HALL, "btn_transfer");
         },
     .send = agreeing(HALL, "btn_quit"),
     .once = true},
    {.command = "s_corps_invfriend",
     .window = "myfriend",
     .reach = opening("myfriend"),
     .send = [](Play& play) { play.tap("myfriend", "btn_invite", 4); }},
    {.command = "s_corps_hismsg", .window = "lishizhanji", .send = opening("lishizhanji")},
    {.command = "s_biwu_open", .window = TOURNAMENT, .send = toTheTournament},
    {.command = "s_biwu_enrol",
     .window = TOURNAMENT,
     .reach = toTheTournament,
     .send = agreeing(TOURNAMENT, "cur_2"),
     .once = true},
    {.command = "s_biwu_seevid",
     .window = TOURNAMENT,
     .reach = toTheTournament,
     .send = tapping(TOURNAMENT, "btn_see"),
     .once = true},
    {.command = "s_biwu_rank", .window = STANDINGS, .send = opening(STANDINGS)},
};
NO_DEAD_END(corps, CORPS_COMMANDS);

}  // namespace
