/*
 * Plays the arena window as a player does: the tests tap buttons, read the texts that result, and
 * compare them with the server's replies and with the player's own data. Answers can be prepared,
 * delayed or extended before the tap that asks for them, and what has been sent or shown is
 * collected until a test reads it. Reading commands or toasts also empties them, so some calls are
 * there just to discard what came earlier. The tables at the end hand the same buttons to two
 * shared checks, through small functions that reach a tab and press there.
 */
#include <set>

#include "../battle/taps.h"
#include "model/rankings.h"
#include "model/tasks.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"

namespace {

using battle_taps::watchTheFight;
constexpr const char* ARENA = "jingjiWin";

// Each test logs in with enter() before it opens the arena; openWith does both.
struct ArenaPlayedTest : PlayedFixture {
  // Goes home first because the arena is entered by a button of the main window. It serves also to
  // open the window anew after a fight.
  void openArena() {
    goHome();
    tap("mainwin", "btn_2");
  }
  // The reply has to be prepared before the arena is opened, since opening sends s_rodeo_open. The
  // last call drops the commands sent so far, so that a test sees just its own.
  void openWith(const std::string& reply) {
    enter();
    answerNext("s_rodeo_open", reply);
    openArena();
    commands();
  }
  // Draws batches until the holder of the next place is among them.
  void challengeTheNextAbove() {
    // A better place has a smaller number: from place 37 the opponent sought is 36.
    const std::string next = std::to_string(std::stoi(text(ARENA, "text_info_pm")) - 1);
    // The bound turns a place that never comes up into a failure instead of an endless loop.
    for (int batch = 0; batch < 100; ++batch) {
      for (int row = 0; row < 3; ++row)
        if (text(ARENA, "text_rank", row) == next) return tap(ARENA, "btn_challenge", row);
      // Drawing goes on past the list at hand: once its batches are used up, this button fetches a
      // new one from the server.
      tap(ARENA, "button_huan");
    }
    // FAIL leaves this helper but not the test that called it, which runs on to its next line.
    FAIL() << "place " << next << " was never offered";
  }
  void agree() { tapText("alert", "确定"); }
};

// Covers a role's first day and the following one: five fights, a bought attempt, then the mail
// and the shop.
TEST_F(ArenaPlayedTest, ANewRoleClimbsBuysAnAttemptAndSpendsHisSettlement) {
  enter({.player = "newcomer"});
  openArena();
  const std::string lastPlace = text(ARENA, "text_info_pm");
  // The caption is read before each fight, so it runs from 5 down to 1.
  for (int left = 5; left > 0; --left) {
    EXPECT_EQ(text(ARENA, "text_geren_tiaozhan"), "挑战次数：" + std::to_string(left));
    challengeTheNextAbove();
    watchTheFight(*this);
    openArena();
    // The window is open anew here, so its place must agree with the one that the reply to the
    // challenge had given.
    EXPECT_EQ(text(ARENA, "text_info_pm"), lastReply("s_rodeo_individual").text("nowrank"));
  }
  EXPECT_LT(std::stoi(text(ARENA, "text_info_pm")), std::stoi(lastPlace));
  // Drops the toasts of the fights, so that the next reading is about the refused sixth challenge.
  toasts();
  tap(ARENA, "btn_challenge");
  EXPECT_NE(toasts().find("今日次数已用完"), std::string::npos);

  const double gold = info().money;
  tap(ARENA, "button_buy");
  tap("qvjingjicishuwin", "btn_queding");
  // The first extra attempt costs 10 gold; the question for the next one, below, already names 30.
  EXPECT_EQ(info().money, gold - 10);
  EXPECT_EQ(text(ARENA, "text_geren_tiaozhan"), "挑战次数：1");
  tap(ARENA, "button_buy");
  EXPECT_EQ(text("qvjingjicishuwin", "text_info"), "花30金币增加一次挑战？");

  goHome();
  // 86400 seconds are one day. After it the mail pays 30, and the attempts are back at five, not
  // six, although the bought one was never used.
  order("later 86400");
  tap("bar", "btYoujia");
  tap("youxiang", "lingqubtu");
  EXPECT_EQ(info().rongyu, 30);
  openArena();
  EXPECT_EQ(text(ARENA, "text_geren_tiaozhan"), "挑战次数：5");
  tap(ARENA, "tab3");
  tap(ARENA, "btn_exchange");
  agree();
  // 30 came with the mail and 10 are left, so the first good has cost 20.
  EXPECT_EQ(text(ARENA, "text_royu"), "x10");
  expectToAgreeWithTheServer();
}

TEST_F(ArenaPlayedTest, TheVeteranLeadsHisNationFightsWithHisTeamAndBuysAToken) {
  enter();
  openArena();
  tap(ARENA, "tab2");
  EXPECT_EQ(text(ARENA, "text_name_1"), "关山月");
  EXPECT_EQ(text(ARENA, "text_title_1"), "<汉室柱石>");
  EXPECT_TRUE(shows(ARENA, "text_firstone"));

  tap(ARENA, "tab3");
  // The fourth row is beyond his means and is refused with a toast, so there is no dialog to agree
  // to, unlike with the third row below.
  tap(ARENA, "btn_exchange", 3);
  EXPECT_EQ(toasts(), "声望不足|");
  tap(ARENA, "btn_exchange", 2);
  agree();
  EXPECT_TRUE(lastReply("s_rodeo_exc").json("toki").is_object());
  EXPECT_EQ(text(ARENA, "text_shengw"), "x640");
  // A good that has been bought disappears from the tab, and renewing the goods brings it back.
  EXPECT_EQ(text(ARENA).find("蛟龙魂令"), std::string::npos);
  expectToAgreeWithTheServer();
  tap(ARENA, "button_shuaxin");
  agree();
  EXPECT_NE(text(ARENA).find("蛟龙魂令"), std::string::npos);

  tap(ARENA, "tab1");
  EXPECT_EQ(text(ARENA, "text_reward"), "x240000");
  tap(ARENA, "button_pipei");
  watchTheFight(*this);
  openArena();
  // The window was opened anew after the fight, so the team tab has to be chosen again before its
  // texts are read.
  tap(ARENA, "tab1");
  EXPECT_EQ(text(ARENA, "text_attempts"), "剩余次数：4");
  EXPECT_EQ(text(ARENA, "text_score"), lastReply("s_rodeo_zudui").object("info").text("score"));
  expectToAgreeWithTheServer();
}

// Uses tapAtOnce and waits for the purchase itself, so each round must succeed with exactly these
// two taps.
TEST_F(ArenaPlayedTest, SeveralAttemptsInARowTakeTwoTapsEach) {
  enter();
  openArena();
  const double gold = info().money;
  for (int bought = 0; bought < 4; ++bought) {
    tapAtOnce(ARENA, "button_buy");
    tapAtOnce("qvjingjicishuwin", "btn_queding");
    // Waits until the purchase is counted: in the first round gerenbuyc has to exceed 0, in the
    // fourth 3. Without this the next tap could come before the reply.
    until([=] { return info().gerenbuyc > bought; });
  }
  // Each attempt costs 20 more than the one before, 160 gold in all.
  EXPECT_EQ(info().money, gold - (10 + 30 + 50 + 70));
}

TEST_F(ArenaPlayedTest, OnceHeHasAgreedTheServerDecidesWhetherHeCanPay) {
  enter();
  openArena();
  tap(ARENA, "button_buy");
  commands();
  // One less than the price of 10, and set when the question is already open. Agreeing must still
  // send the command rather than stop at a check of the local gold.
  info().money = 9;
  tap("qvjingjicishuwin", "btn_queding");
  EXPECT_EQ(commands(), "s_rodeo_tzbuy&t=1 ");
}

TEST_F(ArenaPlayedTest, ATaskThatIsClaimedDuringTheCountdownStaysClaimed) {
  enter({.player = "newcomer"});
  // A reference to the entry in the shared library, which the replies change as well, so the test
  // sees and sets the same status as the game.
  model::QVTaskData& task = *model::QVTaskLib::getInstance().list.at("1005");
  for (const auto& [tab, command] :
       {std::pair("tab0", "s_rodeo_individual"), std::pair("tab2", "s_rodeo_tgindividual")}) {
    openArena();
    if (tab != std::string("tab0")) tap(ARENA, tab);
    // Adds a finished task to the reply of the challenge. Its status must count as soon as the
    // reply comes, and must not be applied a second time when the fight begins, or it would undo
    // the claim made in between.
    orderAt(command, R"(with {"taski": [{"taskid": 1005, "taskstau": 1}]})");
    tap(ARENA, "btn_challenge");
    EXPECT_EQ(task.curStatus, model::QVTaskData::DONE) << "as the reply comes";
    task.curStatus = model::QVTaskData::CLAIMED;
    watchTheFight(*this);
    EXPECT_EQ(task.curStatus, model::QVTaskData::CLAIMED) << "once the fight has begun";
  }
}

TEST_F(ArenaPlayedTest, NothingIsSoldWhileTheGoodsAreRenewed) {
  enter();
  openArena();
  tap(ARENA, "tab3");
  // Has to come before the renewal is agreed to, so that the reply to it is the one held back.
  // Passing six seconds later on is enough for the five of the delay.
  delayReply(std::chrono::seconds(5));
  tap(ARENA, "button_shuaxin");
  agree();
  tap(ARENA, "btn_exchange");
  EXPECT_TRUE(dialogs().empty()) << "its number will stand for another good";
  pass(std::chrono::seconds(6));
  tap(ARENA, "btn_exchange");
  EXPECT_FALSE(dialogs().empty());
}

TEST_F(ArenaPlayedTest, AFightWithinTheNationCostsOneAttemptOfThatLadder) {
  enter({.player = "newcomer"});
  openArena();
  tap(ARENA, "tab2");
  tap(ARENA, "btn_challenge");
  watchTheFight(*this);
  // The fight alone leaves the count at 0; opening the nation's tab again brings the reply that
  // sets it to 1.
  EXPECT_EQ(info().menpaidekc, 0) << "only a reply about attempts counts one";
  openArena();
  tap(ARENA, "tab2");
  // The two ladders count apart: one attempt used in the nation, none in the personal one.
  EXPECT_EQ(std::pair(info().menpaidekc, info().gerendekc), std::pair(1, 0));
  EXPECT_EQ(text(ARENA, "text_rank"),
            "我的排名：" + lastReply("s_rodeo_tgindividual").text("tgnowrank"));
  expectToAgreeWithTheServer();
}

TEST_F(ArenaPlayedTest, SixBatchesAreDrawnFromTheListAndTheSeventhReplacesIt) {
  openWith(R"({"ret":0,"buyc":1,"dekc":2,"myrank":37,"rank1":"1,10003,风满楼,4,2,152300",
               "list":"21,1,甲,7,2,9|22,2,乙,2,2,9|23,3,丙,2,2,9|24,4,丁,2,2,9"})");
  // Five attempts, one bought and two used: 5 + 1 - 2 = 4.
  EXPECT_EQ(text(ARENA, "text_geren_tiaozhan"), "挑战次数：4");
  EXPECT_EQ(text(ARENA, "text_info_mony"), "x80000");
  tap(ARENA, "champion_face");
  tap(ARENA, "face");
  EXPECT_EQ(toasts(), "此人来历不明，无从查看|此人来历不明，无从查看|");
  for (int batch = 0; batch < 6; ++batch) {
    tap(ARENA, "button_huan");
    // A set keeps equal names once, so a size of three proves that no opponent fills two rows of a
    // batch.
    std::set<std::string> names;
    for (int row = 0; row < 3; ++row) names.insert(text(ARENA, "text_name", row));
    EXPECT_EQ(names.size(), 3u);
  }
  // All six batches came from the four opponents of the first reply, without asking the server.
  EXPECT_EQ(commands(), "");

  // Prepared for the seventh draw, which does ask. The reply makes him first, and the first has
  // nobody above him to challenge.
  answerNext("s_rodeo_open", R"({"ret":0,"isfrist":1})");
  tap(ARENA, "button_huan");
  EXPECT_EQ(commands(), "s_rodeo_open&t=2 ");
  EXPECT_EQ(text(ARENA, "text_info_pm"), "1");
  EXPECT_TRUE(shows(ARENA, "text_firstone"));
  EXPECT_FALSE(shows(ARENA, "btn_challenge"));
  // Seven taps go beyond the six that a list may serve, so the server is asked once more, now
  // without a prepared answer, and opponents are offered again.
  for (int batch = 0; batch < 7; ++batch) tap(ARENA, "button_huan");
  EXPECT_FALSE(shows(ARENA, "text_firstone"));
  EXPECT_TRUE(shows(ARENA, "btn_challenge"));
}

TEST_F(ArenaPlayedTest, AfterARefusalTheArenaStillOpensAndARefusedTabAsksAgain) {
  openWith(R"({"ret":1})");
  EXPECT_FALSE(shows(ARENA, "button_huan"));
  for (const auto& [tab, command] :
       {std::pair("tab1", "s_rodeo_zudui_open"), std::pair("tab2", "s_rodeo_tgopen")}) {
    answerNext(command, R"({"ret":1})");
    tap(ARENA, tab);
    EXPECT_FALSE(covered());
    // The prepared refusal served once. The second tap on the same tab must send its command
    // again, or the last reply would still be the refused one.
    tap(ARENA, tab);
    EXPECT_EQ(lastReply(command).ret(), 0);
  }
  EXPECT_TRUE(shows(ARENA, "text_name_1"));
}

TEST_F(ArenaPlayedTest, TheTeamMatchTellsEachRefusal) {
  enter();
  openArena();
  tap(ARENA, "tab1");
  // Each refusal has its own words, and the button must work again after it for the next round to
  // get an answer.
  for (const auto& [ret, words] :
       {std::pair("3", "队伍须满三人，方可出战|"), std::pair("4", "今日组队竞技的次数已用完|"),
        std::pair("9", "暂无旗鼓相当的队伍，请稍后再试|")}) {
    answerNext("s_rodeo_zudui", std::string(R"({"ret":)") + ret + "}");
    tap(ARENA, "button_pipei");
    EXPECT_EQ(toasts(), words);
  }
  commands();
  // With this count set, the button must send nothing, whereas the refusals above came from the
  // server.
  info().zuduicount = 2;
  tap(ARENA, "button_pipei");
  EXPECT_EQ(commands(), "");
}

TEST_F(ArenaPlayedTest, BracketsHoldBothTheirEnds) {
  enter();
  const model::LeaderPvpLib& brackets = model::LeaderPvpLib::getInstance();
  EXPECT_EQ(brackets.total(), 26u);
  // Places 21 and 50 fall into the same bracket, which starts at 21, and 1,000,000 still belongs
  // to the one from 1001. One step outside, at 0 or 1,000,001, there is no bracket and the result
  // is null.
  for (const auto& [place, start] :
       {std::pair(10, 10), {21, 21}, {50, 21}, {1001, 1001}, {1'000'000, 1001}})
    EXPECT_EQ(brackets.getData(place)->start, start);
  for (const int place : {-1, 0, 1'000'001}) EXPECT_EQ(brackets.getData(place), nullptr);
}

// Gives a function for the tables below, which run it later; hence the tab is captured by copy.
// The first tab shows as the window opens and is not tapped.
std::function<void(Play&)> toArenaTab(std::string tab) {
  return [tab](Play& play) {
    play.open(ARENA);
    if (tab != "tab0") play.tap(ARENA, tab);
  };
}

// Taps a button of the arena, and then the OK of the dialog that it may open.
std::function<void(Play&)> arenaButton(std::string id) {
  return [id](Play& play) {
    play.tap(ARENA, id);
    // Buying an attempt asks in this window, while renewing and exchanging ask in the alert. A
    // button that opens neither, such as the log's, passes both lines.
    if (play.shows("qvjingjicishuwin")) play.tap("qvjingjicishuwin", "btn_queding");
    if (play.shows("alert")) play.tapText("alert", "确定");
  };
}

// Entries without a reach send their command by opening the window or choosing a tab; the others
// first go to the tab and then press the button. Where a command occurs twice, a name tells the
// entries apart.
const DeadEnd ARENA_COMMANDS[] = {
    {.command = "s_rodeo_open", .window = ARENA, .send = toArenaTab("tab0")},
    {.command = "s_rodeo_zudui_open", .window = ARENA, .send = toArenaTab("tab1")},
    {.command = "s_rodeo_tgopen", .window = ARENA, .send = toArenaTab("tab2")},
    {.command = "s_rodeo_reexc", .name = "load", .window = ARENA, .send = toArenaTab("tab3")},
    {.command = "s_rodeo_reexc",
     .name = "renew",
     .window = ARENA,
     .reach = toArenaTab("tab3"),
     .send = arenaButton("button_shuaxin")},
    {.command = "s_rodeo_exc",
     .window = ARENA,
     .reach = toArenaTab("tab3"),
     .send = arenaButton("btn_exchange")},
    {.command = "s_rodeo_tzbuy",
     .window = ARENA,
     .reach = toArenaTab("tab0"),
     .send = arenaButton("button_buy")},
    {.command = "s_rodeo_log",
     .window = ARENA,
     .reach = toArenaTab("tab0"),
     .send = arenaButton("button_rizhi")},
    {.command = "s_rodeo_individual",
     .window = ARENA,
     .reach = toArenaTab("tab0"),
     .send =
         [](Play& play) {
           play.tap(ARENA, "btn_challenge");
           // A refused challenge has no new rank in its reply and starts no fight, so there would
           // be nothing to watch. The two entries below test a field of their own reply in the
           // same way.
           if (play.lastReply("s_rodeo_individual").has("nowrank")) watchTheFight(play);
         }},
    {.command = "s_rodeo_tgindividual",
     .window = ARENA,
     .arrival = {.player = "neighbour"},
     .reach = toArenaTab("tab2"),
     .send =
         [](Play& play) {
           play.tap(ARENA, "btn_challenge");
           if (play.lastReply("s_rodeo_tgindividual").has("tgnowrank")) watchTheFight(play);
         }},
    {.command = "s_rodeo_zudui",
     .window = ARENA,
     .reach = toArenaTab("tab1"),
     .send =
         [](Play& play) {
           play.tap(ARENA, "button_pipei");
           if (play.lastReply("s_rodeo_zudui").has("info")) watchTheFight(play);
         }},
};
NO_DEAD_END(arena, ARENA_COMMANDS);

// The second tap, on another row, follows while the first challenge is still under way, and must
// not send another one.
const SlowLine ARENA_SLOW_LINES[] = {
    {.name = "another opponent, as a fight begins",
     .arrival = {.player = "newcomer"},
     .reach = toArenaTab("tab0"),
     .first = [](Play& play) { play.tap(ARENA, "btn_challenge", 0); },
     .then = [](Play& play) { play.tap(ARENA, "btn_challenge", 1); },
     .mayNotSend = "s_rodeo_individual"},
};
NO_SURPRISE(arena, ARENA_SLOW_LINES);

}  // namespace
