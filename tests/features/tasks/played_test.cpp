/*
 * Plays the task window through taps against a server whose replies can be replaced, delayed or
 * left as they are. The tests claim rewards, hand in bounties and pay for new ones, then compare
 * the client's tasks and goods with the server's record. Two tables at the end give the same
 * window to shared checks, as steps that lead to a command and steps that send it. toasts() and
 * commands() hand over what has gathered and forget it, so many bare calls to them merely clear
 * the way for the next check.
 */
#include "core/language.h"
#include "model/records.h"
#include "model/tasks.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "ui/blocks/marks.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;

// On the bounty tab the two plaques come before the three posters.
enum BoardButton { LAST_REWARD, RING, FIRST_POSTER, SECOND_POSTER, THIRD_POSTER };

void openBounties(Play& play) {
  play.tap("bar", "btTask");
  play.tap("Task", "tab3");
}

struct TasksPlayedTest : PlayedFixture {
  static std::string said(const char* key) { return core::Language::getstr(key) + "|"; }
  bool badgeShows() const { return text("bar", "btTask") == core::Language::getstr("qv_ac_278"); }
  bool enabled(const char* id, int nth = 0) const {
    return part<ui::BrelNewButton>("Task", id, nth).enabledEx();
  }
  bool lists(std::string_view words) const { return text("Task").find(words) != std::string::npos; }
  // What the first `count` parts with this id say, with a blank after each.
  std::string column(const char* id, int count) const {
    std::string all;
    for (int nth = 0; nth < count; ++nth) all += text("Task", id, nth) + " ";
    return all;
  }

  // The commands that the client sends by itself after an entry are out of the way then.
  void enterAndRest() {
    enter();
    pass(20s);
    commands();
  }

  // Goes home first because the board asks for its data anew when the window is opened again. The
  // prepared answer has to be in place before openBounties sends s_taskxs_open. The given fields
  // are pasted behind "ret":0, so they must be the inside of a JSON object without its braces.
  void openBountiesAs(const std::string& fields) {
    goHome();
    answerNext("s_taskxs_open", R"({"ret":0,)" + fields + "}");
    openBounties(*this);
    commands();
  }

  void expectTheSameTasksAndGoods() {
    for (const core::Fields& entry : serverRecord().list("taski")) {
      // The client may no longer hold a task that the server still lists. Such a task counts as
      // status 2 here, so the check fails if the server has any other status for it.
      const auto task = model::recordAt(model::QVTaskLib::getInstance().list, entry.text("taskid"));
      EXPECT_EQ(task ? task->curStatus : 2, entry.integer("taskstau")) << entry.text("taskid");
    }
    expectToAgreeWithTheServer();
  }
};

TEST_F(TasksPlayedTest, ANewRoleFightsToTheFifthLevelAndClaimsItsReward) {
  enter({.player = "newcomer", .idleFight = true});
  EXPECT_FALSE(badgeShows());
  tap("bar", "btFight");  // the guide lets him tap nothing else
  toasts();
  tap("bar", "btTask");
  tap("Task", "tab3");
  // The new role is refused on the bounty tab, and the window stays with the daily list, as the
  // next line confirms.
  EXPECT_EQ(toasts(), said("qv_ac_121"));
  EXPECT_TRUE(lists("晨起点卯"));

  tap("bar", "btFight");
  // Level and badge have to hold at the same moment, since the badge is what tells the player that
  // the level's reward can be claimed. The 30 minutes are time for the idle fight to get there.
  until([this] { return info().level >= 5 && badgeShows(); }, 30min);
  enterAgain({.player = "newcomer", .idleFight = true});
  // After a new entry the badge must come back by itself, without another fight won or a window
  // opened.
  until([this] { return badgeShows(); });

  tap("bar", "btTask");
  tap("Task", "tab1");
  EXPECT_EQ(text("Task", "title_text"), "五级英雄");
  const double gold = info().money;
  tap("Task", "claim_btn");
  EXPECT_EQ(text("Task", "moneynum"), core::toText(gold + 20));
  EXPECT_FALSE(lists("五级英雄"));
  // The next level's task has moved into the list but may lie further down, so the list is
  // scrolled before its words are looked for.
  scroll("Task", 2000);
  EXPECT_TRUE(lists("十级英雄"));
  EXPECT_FALSE(badgeShows());
  expectTheSameTasksAndGoods();
}

TEST_F(TasksPlayedTest, TheVeteranClaimsEveryKindOfRewardAndANewDayOpensTheDailyTasksAgain) {
  enter();
  tap("bar", "btTask");
  EXPECT_EQ(column("title_text", 5), "以武会友 精雕细琢 熔旧铸新 沙场练兵 晨起点卯 ");
  for (const display::DisplayObject* child : part<display::Container>("Task", "tab0").children())
    EXPECT_FALSE(dynamic_cast<const ui::RedDot*>(child)) << "the open list shows what is done";
  EXPECT_EQ(text("Task", "progress_text"), "0/1");
  EXPECT_TRUE(shows("Task", "reward_word"));
  tap("Task", "claim_btn");
  EXPECT_FALSE(shows("Task", "reward_word")) << "the row that said 声望 now has a picture";
  for (const char* tab : {"tab0", "tab1", "tab2"}) {
    // The first tab is open already and isn't tapped again. The badge is checked before each tab
    // is emptied, so it must outlast the claims of the tabs before it and go out after the last
    // one.
    if (tab != std::string("tab0")) tap("Task", tab);
    EXPECT_TRUE(badgeShows());
    while (shows("Task", "claim_btn")) tap("Task", "claim_btn");
    EXPECT_FALSE(shows("Task", "highlight"));
  }
  EXPECT_FALSE(badgeShows());
  // Nothing has read the toasts since the window was opened, so this holds the words of all the
  // claims on the three tabs together.
  const std::string gained = toasts();
  for (const char* kind : {"金币", "银币", "声望", "陨铁x200", "x2"})
    EXPECT_NE(gained.find(kind), std::string::npos) << kind;
  expectTheSameTasksAndGoods();

  goHome();
  tap("mainwin", "btn_1");
  tap("qvsellmainwin", "btn_buy");
  // One purchase in the market finishes a daily task. That lights the badge again and puts the
  // task at the head of the list, which is why the claim below can take the first button.
  tap("alert", "ok_btn");
  EXPECT_TRUE(badgeShows());
  tap("bar", "btTask");
  EXPECT_EQ(text("Task", "title_text"), "市集一游");
  tap("Task", "claim_btn");
  expectTheSameTasksAndGoods();

  // 86400 seconds are one day. The daily tasks claimed above are back in the list, but none of
  // them can be claimed yet.
  enterAgain({.orders = {"later 86400"}});
  tap("bar", "btTask");
  EXPECT_EQ(column("title_text", 3), "晨起点卯 沙场练兵 熔旧铸新 ");
  EXPECT_FALSE(shows("Task", "claim_btn"));
  expectTheSameTasksAndGoods();
}

TEST_F(TasksPlayedTest, TheVeteranFinishesHisTenthRingAndTheBoardCloses) {
  enterAndRest();
  openBounties(*this);
  EXPECT_EQ(column("progress_text", 2), "9/10 8/10 ");
  EXPECT_EQ(column("reward_text", 2), "x800W x550000 ");
  // All three taps are refused, and the toasts come in the order of the taps: 9 of 10 rings, 8 of
  // 10 bounties, and too few goods for the third poster.
  for (const BoardButton early : {LAST_REWARD, RING, THIRD_POSTER}) tap("Task", "claim_btn", early);
  EXPECT_EQ(toasts(), said("qv_ac_292") + said("qv_ac_293") + "物品不足，需要12个|");

  commands();
  // Both posters ask whether substitutes may be used. For the first, "cancel" means paying with
  // his own goods and sends replace=0. For the second, "cancel" sends nothing, so it is tapped
  // again and confirmed with replace=1. That is why three questions lead to two commands.
  tap("Task", "claim_btn", FIRST_POSTER);
  tap("alert", "cancel_btn");
  tap("Task", "claim_btn", SECOND_POSTER);
  tap("alert", "cancel_btn");  // his own goods are too few
  tap("Task", "claim_btn", SECOND_POSTER);
  tap("alert", "ok_btn");
  EXPECT_EQ(commands(),
            "s_taskxs_getreward&t=1&taskid=1&replace=0 s_taskxs_getreward&t=1&taskid=2&replace=1 ");
  EXPECT_EQ(column("claim_btn", 5), "领赏 领赏 已上交 已上交 上交 ");
  EXPECT_EQ(me().packlib_new.getCountByItemid(21105), 0);

  tap("Task", "shuaxin_btn");
  // The delay is set after the question has appeared and before it is confirmed, so it falls on
  // the reply to the refresh. During these three seconds a tap on an old poster must do nothing.
  delayReply(3s);
  tap("alert", "ok_btn");
  toasts();
  tap("Task", "claim_btn", THIRD_POSTER);
  EXPECT_EQ(toasts(), "") << "another poster is coming";
  pass(3s);
  EXPECT_EQ(text("Task", "needmoney_text"), "100");
  // The refresh replaces the two posters that were handed in as well, so all three are open again.
  EXPECT_EQ(column("claim_btn", 5), "领赏 领赏 上交 上交 上交 ");

  const double silver = info().coin;
  // The order matters: two handed-in posters have raised 8/10 to 10/10, and claiming this ring
  // makes the tenth one, which the last reward waits for.
  tap("Task", "claim_btn", RING);
  tap("Task", "claim_btn", LAST_REWARD);
  // The plaque's x800W is 8,000,000, and the ring's 550,000 on top of it make 8,550,000.
  EXPECT_EQ(text("Task", "yinzinum"), core::toText(silver + 8'550'000));
  // The first round looks at the board as the replies left it, the second at one built from fresh
  // data after the window was opened again.
  for (const char* when : {"at once", "when it is opened again"}) {
    EXPECT_EQ(column("claim_btn", 5), "已领取 已领取 已完结 已完结 已完结 ") << when;
    for (int nth = 0; nth < 5; ++nth) EXPECT_FALSE(enabled("claim_btn", nth)) << when;
    EXPECT_FALSE(enabled("shuaxin_btn")) << when;
    goHome();
    openBounties(*this);
  }
  expectTheSameTasksAndGoods();
}

TEST_F(TasksPlayedTest, TheBountyTabIsAnnouncedOnceAndNeverShowsWithoutItsData) {
  enterAndRest();
  tap("bar", "btTask");
  EXPECT_EQ(text("Task", "tab3"), "悬赏|新");
  // A refused opening leaves the daily list in place. It must not count as data either: the next
  // tap on the tab has to ask again.
  answerNext("s_taskxs_open", R"({"ret":1})");
  tap("Task", "tab3");
  EXPECT_TRUE(lists("沙场练兵"));
  EXPECT_FALSE(shows("Task", "shuaxin_btn"));
  // The first of these taps asks and gets the data, the last one finds it there. With the refused
  // request that makes two commands for three taps on the tab.
  for (const char* tab : {"tab3", "tab1", "tab3"}) tap("Task", tab);
  EXPECT_EQ(commands(), "s_taskxs_open s_taskxs_open ");
  EXPECT_EQ(text("Task", "needmoney_text"), "50");
  EXPECT_EQ(text("Task", "textarea_102") + "|", said("qv_ac_516"));
  goHome();
  tap("bar", "btTask");
  EXPECT_EQ(text("Task", "tab3"), "悬赏");
}

TEST_F(TasksPlayedTest, TheBoardFollowsWhateverTheServerSaysOfIt) {
  enterAndRest();
  // Takes the substitutes out of the pack, so that handing in goes ahead without the question
  // about them.
  me().sellSetPack(21127, 1000);
  // One gold less than the 5000 that the refresh below will cost.
  info().money = 4999;
  // An entry's parts are joined by underscores: number, price, reward and whether it is handed in.
  // Of 23 finished bounties 20 belong to the 2 full rings, which leaves 3/10. The board has room
  // for three posters, so the fourth entry with its x40 must not appear.
  openBountiesAs(R"("reNum":9,"wcNum":23,"huanNum":2,"taskInfo":["7_p,21107,3_c,0,10_0",
                    "7_p,99999,3_c,0,20_0","44_p,21107,3_c,0,30_1","5_p,21107,3_c,0,40_0"])");
  EXPECT_EQ(column("progress_text", 2), "2/10 3/10 ");
  EXPECT_EQ(text("Task", "info_text", SECOND_POSTER), "上交99999*3");
  EXPECT_EQ(text("Task", "title_text", THIRD_POSTER), "悬赏") << "its type has no title";
  EXPECT_FALSE(lists("x40"));

  tap("Task", "shuaxin_btn");  // it asks first, and checks afterwards
  tap("alert", "ok_btn");
  EXPECT_EQ(text("Task", "needmoney_text"), "5000");
  EXPECT_EQ(toasts(), said("qv_ac_2"));

  // Taskid 7 marks the first poster as handed in, and wcNum 24 moves the count from 3/10 to 4/10.
  // The reply has no huanNum, so the rings stay at 2/10.
  answerNext("s_taskxs_getreward", R"({"ret":0,"type":1,"taskid":7,"wcNum":24})");
  tap("Task", "claim_btn", FIRST_POSTER);  // without substitutes there is no question
  EXPECT_EQ(commands(), "s_taskxs_getreward&t=1&taskid=7&replace=0 ");
  EXPECT_EQ(column("claim_btn", 5), "领赏 领赏 已上交 上交 已上交 ");
  EXPECT_EQ(column("progress_text", 2), "2/10 4/10 ") << "the reply doesn't count the rings";

  openBountiesAs(
      R"("wcNum":100,"huanNum":10,"taskInfo":["1_p,21107,3_c,0,10_0","2_p,21107,3_c,0,20_0"])");
  // Here the reply brings a new poster instead of a taskid. It takes the place of the one handed
  // in, so x30 stands where x10 was and x20 stays beside it.
  answerNext("s_taskxs_getreward", R"({"ret":0,"type":1,"taskInfo":["3_p,21107,3_c,0,30_0"]})");
  tap("Task", "claim_btn", FIRST_POSTER);
  EXPECT_EQ(column("reward_text", 4), "x800W x0 x30 x20 ");
  // With isget set, the board is closed by the reply alone, even though the new poster in it isn't
  // handed in.
  answerNext("s_taskxs_getreward", R"({"ret":0,"type":3,"isget":1,"wcNum":100,"huanNum":10,
                                       "taskInfo":["4_p,21107,3_c,0,40_0"]})");
  tap("Task", "claim_btn", LAST_REWARD);
  EXPECT_EQ(column("claim_btn", 4), "已领取 已领取 已完结 已完结 ");
}

TEST_F(TasksPlayedTest, AsADialogTheBoardHasAWayOut) {
  enter();
  // Opened directly, the window lies over the others as a dialog and needs its own close button.
  // Opened from the bar it is a page, and the bar leads away from it.
  open("Task");
  tap("Task", "close_btn");
  EXPECT_TRUE(dialogs().empty());
  tap("bar", "btTask");
  EXPECT_FALSE(shows("Task", "close_btn"));
}

const DeadEnd TASK_COMMANDS[] = {
    {.command = "s_task_reward",
     .window = "Task",
     .reach = [](Play& play) { play.tap("bar", "btTask"); },
     .send = [](Play& play) { play.tap("Task", "claim_btn"); }},
    {.command = "s_taskxs_open", .window = "Task", .send = openBounties},
    {.command = "s_taskxs_refresh",
     .window = "Task",
     .reach = openBounties,
     .send =
         [](Play& play) {
           play.tap("Task", "shuaxin_btn");
           play.tap("alert", "ok_btn");
         }},
    {.command = "s_taskxs_getreward",
     .window = "Task",
     .reach = openBounties,
     .send =
         [](Play& play) {
           // Once the first poster is handed in its button says something else, so the second one
           // is taken. This lets the step send the command again on the same board.
           const bool firstIsOpen = play.text("Task", "claim_btn", FIRST_POSTER) == "上交";
           play.tap("Task", "claim_btn", firstIsOpen ? FIRST_POSTER : SECOND_POSTER);
           play.tap("alert", "ok_btn");
         },
     .refusal = R"({"ret":3})"},
};
NO_DEAD_END(tasks, TASK_COMMANDS);

// The returned step copies the pointer and not the text, so the answer must be a literal or
// something else that outlives the table.
auto handingIn(BoardButton poster, const char* answer) {
  return [=](Play& play) {
    play.tap("Task", "claim_btn", poster);
    play.tap("alert", answer);
  };
}

const SlowLine SLOW_BOUNTIES[] = {
    {.name = "new bounties for gold while some come for nothing",
     .arrival = {.orders = {R"(veteran {"packdata": "21107,200|21105,34|21127,12"})"}},
     .reach =
         [](Play& play) {
           // Two posters are handed in beforehand, so that the next one completes the set. While
           // its reply is on the way, the refresh must not be paid for.
           openBounties(play);
           handingIn(FIRST_POSTER, "ok_btn")(play);
           handingIn(SECOND_POSTER, "ok_btn")(play);
         },
     .first = handingIn(THIRD_POSTER, "ok_btn"),
     .then =
         [](Play& play) {
           play.tap("Task", "shuaxin_btn");
           play.tap("alert", "ok_btn");
         },
     .mayNotSend = "s_taskxs_refresh"},
    {.name = "substitutes for what another bounty takes",
     .arrival = {.orders = {R"(veteran {"packdata": "21105,6|21127,5"})"}},
     .reach =
         [](Play& play) {
           // Both posters want 4 of 21105, and the pack holds 6. The first takes 4 and leaves 2,
           // so until its reply is in, the count that the second one goes by is out of date. The
           // command with replace=1 must not leave then.
           play.answerNext("s_taskxs_open", R"({"ret":0,"taskInfo":["1_pack,21105,4_coin,0,8000_0",
                                                "2_pack,21105,4_coin,0,8000_0"]})");
           play.answerNext("s_taskxs_getreward",
                           R"({"ret":0,"type":1,"taskid":1,"items":"21105,4"})");
           openBounties(play);
         },
     .first = handingIn(FIRST_POSTER, "cancel_btn"),
     .then = handingIn(SECOND_POSTER, "ok_btn"),
     .mayNotSend = "replace=1",
     .except = {"21105"}},
};
NO_SURPRISE(tasks, SLOW_BOUNTIES);

}  // namespace
