/*
 * Plays the friends' windows from tap to server and back: welcome, applications, recommendations,
 * a higher cap, hire, gift and parting. The tests act through the windows, then compare the
 * counts, the purse and the stores with what the steps should have left. Several end with a new
 * login, which shows that the server holds the same list as the client. The tables at the end
 * reuse small steps, `opening` and `tapping`, to reach each command for the shared checks of dead
 * ends and slow lines.
 */
#include "../bag/taps.h"
#include "features/friends/commands.h"
#include "model/jdata.h"
#include "model/tasks.h"
#include "model/team.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "ui/blocks/marks.h"

namespace {

// Keeps the order of the list, so comparing two results also compares the order. Without friends
// it is an empty string.
std::string friendIds() {
  std::string ids;
  for (const auto& each : model::FriendLibQV::getInstance().getItemArray()) ids += each.id + " ";
  return ids;
}

// Goes down the rows until the name matches. Nothing else ends the loop, so `name` has to be on
// the player's list.
void openDetailsOf(Play& play, const std::string& name) {
  play.tap("bar", "btFriend");
  for (int nth = 0;; ++nth)
    if (play.text("friendQV", "name_text", nth) == name) return play.tap("friendQV", "face", nth);
}

// The window has to be open already. The tap on the field comes first because the typing goes to
// whatever has the focus.
void applyById(Play& play, const std::string& id) {
  play.tap("friendtianjia", "text_name");
  play.type(id);
  play.tap("friendtianjia", "btn_queren");
}

struct FriendsPlayedTest : PlayedFixture {
  // The ids are noted before the new login and compared after it, once the list has been opened
  // again. `arrival` has to name the role that is playing, or the list of another would be
  // compared.
  void expectTheSameAfterANewLogin(const Arrival& arrival = {}) {
    expectToAgreeWithTheServer();
    const std::string held = friendIds();
    enterAgain(arrival);
    tap("bar", "btFriend");
    EXPECT_EQ(friendIds(), held);
  }
  bool marksApplications() { return part<ui::Mark>("friendQV", "applications_mark").shown(); }
};

TEST_F(FriendsPlayedTest, ANewRoleClaimsHisWelcomeAndMakesThreeFriends) {
  enter({.player = "newcomer"});
  tap("bar", "btYoujia");
  tap("youxiang", "btn_claim");
  EXPECT_EQ(me().getPackCount(20016), 1);
  tap("youxiang", "close_btn");

  tap("bar", "btFriend");
  EXPECT_EQ(text("friendQV", "num_text"), "0/5");
  tap("friendQV", "btn_shenqing");
  tap("friendshenqing", "btn_accept");
  tap("friendshenqing", "close_btn");
  EXPECT_EQ(text("friendQV", "num_text"), "1/5");

  tap("friendQV", "btn_tuijian");
  const std::string firstBatch = text("friendtuijian", "container");
  // Another tap has to bring other players, so the text of the whole batch is compared with the
  // one before.
  tap("friendtuijian", "tuijian_btn");
  EXPECT_NE(text("friendtuijian", "container"), firstBatch);
  tap("friendtuijian", "btn_add");
  tap("friendtuijian", "close_btn");
  tap("friendQV", "btn_tianjia");
  applyById(*this, "30a040");  // only the digits get through
  tap("friendQV", "close_btn");

  // The list is closed and opened again to be asked for anew. It then holds the accepted
  // applicant, one from the recommendations and 30040, whose id was typed with a letter in it.
  tap("bar", "btFriend");
  EXPECT_EQ(text("friendQV", "num_text"), "3/5");
  EXPECT_TRUE(friendIds().starts_with("30040 "));
  expectTheSameAfterANewLogin({.player = "newcomer"});

  goHome();
  tap("bar", "btFight");
  // The task opens at level 5, and the news of it comes with a fight.
  until([] { return model::QVTaskLib::getInstance().list.at("3001")->curStatus == 1; },
        std::chrono::minutes{30});
  goHome();
  tap("bar", "btTask");
  tap("Task", "tab2");
  EXPECT_EQ(text("Task", "title_text"), "桃园结义");
  // Clears the older toasts, so that the reward found below can only come from the claim.
  toasts();
  tap("Task", "claim_btn");
  EXPECT_NE(toasts().find("银币\t+30000"), std::string::npos);
}

TEST_F(FriendsPlayedTest, TheVeteranFillsHisListAndRaisesItsCap) {
  enter();
  const double gold = info().money;
  tap("bar", "btFriend");
  tap("friendQV", "btn_shenqing");
  tap("friendshenqing", "btn_accept");
  // The first acceptance fills the last free place and sends its command, which is dropped here.
  // The second then has to show its toast and send nothing.
  commands();
  tap("friendshenqing", "btn_accept");
  EXPECT_EQ(toasts() + commands(), "好友已满，请先扩充上限|");
  tap("friendshenqing", "close_btn");
  // One application is still waiting, so the mark stays until it is accepted below.
  EXPECT_TRUE(marksApplications());

  tap("friendQV", "button_kuozhan");
  EXPECT_EQ(text("friendkuochong", "moneytext"), "300 ,");
  tap("friendkuochong", "btn_queren");
  // The cap rises from 8 to 9 for 300 gold, which leaves one place for the application that was
  // refused.
  EXPECT_EQ(text("friendQV", "num_text"), "8/9");
  EXPECT_EQ(info().money, gold - 300);
  tap("friendQV", "btn_shenqing");
  tap("friendshenqing", "btn_accept");
  EXPECT_FALSE(shows("friendshenqing", "btn_accept"));
  EXPECT_FALSE(marksApplications());
  EXPECT_EQ(text("friendQV", "num_text"), "9/9");
  expectTheSameAfterANewLogin();
}

TEST_F(FriendsPlayedTest, TheVeteranHiresAFriendSendsHimAGiftAndPartsFromHim) {
  enter();
  const double silver = info().coin;
  openDetailsOf(*this, "八百里快哉风");
  tapText("friendinfo", "雇 佣");
  tap("friendguyong", "btn_queren");
  EXPECT_EQ(info().coin, silver - 160'000);
  EXPECT_TRUE(model::TeamLibQV::getInstance().isshangzhen(30031));
  tapText("friendinfo", "互 惠");
  tap("friendhuhui", "btn_know");

  toasts();
  // Only the first gift of a day goes through, so the two rounds give one toast of success and one
  // of refusal.
  for (int gift = 0; gift < 2; ++gift) {
    tapText("friendinfo", "赠 礼");
    tap("friendzengli", "btn_queren");
  }
  EXPECT_EQ(toasts(), "已赠予好友领悟果|今日已赠过礼，明日再来|");

  tapText("friendinfo", "删 除");
  tap("friendshanchu", "btn_queren");
  // Parting closes the details as well as the question, and leaves the list on top with six of the
  // seven friends he came with.
  EXPECT_EQ(dialogs(), std::vector<std::string>{"friendQV"});
  EXPECT_EQ(text("friendQV", "num_text"), "6/8");
  expectTheSameAfterANewLogin();
}

TEST_F(FriendsPlayedTest, AFriendIsInvitedToTheTeamAndTheHireDialogLeadsToTheDeployment) {
  // He arrives without a team, so the count of 2 below is himself and the friend he invites.
  enter({.orders = {"disband"}});
  openDetailsOf(*this, "风满楼");
  tapText("friendinfo", "组 队");
  EXPECT_EQ(toasts(), "");
  EXPECT_EQ(info().zuduicount, 2);
  EXPECT_NE(text("qvzudui").find("风满楼"), std::string::npos);

  goHome();
  openDetailsOf(*this, "八百里快哉风");
  tapText("friendinfo", "雇 佣");
  // This button leads on to the deployment, where the friend invited before has to be listed.
  tap("friendguyong", "btn_querenshangzhen");
  EXPECT_NE(text("zuduishangzhen").find("风满楼"), std::string::npos);
  expectToAgreeWithTheServer();
}

TEST_F(FriendsPlayedTest, NeitherTheFriendsNorTheViewedPlayerReachTheNextRole) {
  enter();
  openDetailsOf(*this, "八百里快哉风");
  tap("friendinfo", "head_bg");
  // Makes sure that the flag was set in the first place; otherwise the check after the change of
  // role would prove nothing. Both stores are singletons and outlast the role that filled them.
  ASSERT_TRUE(model::JData::getInstance().isFriend);
  enterAgain({.player = "newcomer"});
  EXPECT_FALSE(model::JData::getInstance().isFriend);
  EXPECT_EQ(friendIds(), "");
}

// Captures by value, because the steps run long after the table was built and the arguments are
// gone by then.
std::function<void(Play&)> opening(std::string window, std::any data = {}) {
  return [=](Play& play) { play.open(window, data); };
}

std::function<void(Play&)> tapping(std::string window, std::string id) {
  return [=](Play& play) { play.tap(window, id); };
}

// An intimacy of 3 is enough for a hire and for a gift. It stands above the table because the rows
// copy it while they are being built at start-up.
const model::FriendData CLOSE_FRIEND{.id = "10003", .qinmi = 3};

const DeadEnd FRIENDS_COMMANDS[] = {
    {.command = "fd_list", .window = "friendQV", .send = tapping("bar", "btFriend")},
    {.command = "fd_appmsg", .window = "friendshenqing", .send = opening("friendshenqing")},
    {.command = "fd_online",
     .window = "friendtuijian",
     .reach = opening("friendtuijian"),
     .send = tapping("friendtuijian", "tuijian_btn")},
    {.command = "fd_add",
     .window = "friendtuijian",
     .reach = opening("friendtuijian"),
     .send = tapping("friendtuijian", "btn_add"),
     .refusal = R"({"ret":4})",
     .once = true},
    {.command = "fd_confirm",
     .window = "friendshenqing",
     .send =
         [](Play& play) {
           play.open("friendshenqing");  // its buttons don't come back until it is opened again
           play.tap("friendshenqing", "btn_refuse");
         }},
    {.command = "fd_max",
     .window = "friendQV",
     .reach = opening("friendQV"),
     .send =
         [](Play& play) {
           play.tap("friendQV", "button_kuozhan");
           play.tap("friendkuochong", "btn_queren");
         },
     .refusal = R"({"ret":2})"},
    {.command = "fd_gy",
     .window = "friendinfo",
     .reach = opening("friendinfo", CLOSE_FRIEND),
     .send =
         [](Play& play) {
           play.tapText("friendinfo", "雇 佣");
           play.tap("friendguyong", "btn_queren");
         },
     .once = true},
    {.command = "fd_sendgift",
     .window = "friendinfo",
     .reach = opening("friendinfo", CLOSE_FRIEND),
     .send =
         [](Play& play) {
           play.tapText("friendinfo", "赠 礼");
           play.tap("friendzengli", "btn_queren");
         },
     .refusal = R"({"ret":4})",
     .once = true},
    {.command = "fd_del",
     .window = "friendQV",
     .reach = opening("friendQV"),
     .send =
         [](Play& play) {
           // Parting closes the details, so each sending starts from the list and opens them
           // again.
           play.tap("friendQV", "face");
           play.tapText("friendinfo", "删 除");
           play.tap("friendshanchu", "btn_queren");
         }},
    {.command = "getuserinfo",
     .window = "friendinfo",
     .send =
         [](Play& play) {
           play.open("friendinfo", CLOSE_FRIEND);
           play.tap("friendinfo", "head_bg");
         }},
};
NO_DEAD_END(friends, FRIENDS_COMMANDS);

// A hire costs more from level to level. `type` is that of the request.
SlowLine aHire(std::string name, std::int32_t type, std::string command) {
  return {.name = std::move(name),
          .arrival = {.orders = {R"(veteran {"level": 50, "packdata": "40001,2"})"}},
          .reach = bag_taps::toTheItems,
          .first =
              [](Play& play) {
                // The level is raised by order before the item is used, so he arrives at 50 and
                // the hire in `then` comes when he is at 51.
                play.order(R"(veteran {"level": 51})");
                play.order(R"(with {"curlevel": 51})");
                bag_taps::useItem(play, 40001, "L");
              },
          .then =
              [type](Play& play) {
                play.open("friendguyong", friends::HireRequest{CLOSE_FRIEND, type});
                play.tap("friendguyong", "btn_queren");
              },
          .mayNotSend = std::move(command)};
}

const SlowLine FRIENDS_SLOW_LINES[] = {
    aHire("a friend's hire, as he reaches the next level", 0, "fd_gy"),
    aHire("a guild mate's hire, as he reaches the next level", 1, "s_gang_gy"),
};
NO_SURPRISE(friends, FRIENDS_SLOW_LINES);

}  // namespace
