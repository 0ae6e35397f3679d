/*
 * Tests the adventures at two levels. The first tests open single windows with a given Fortune,
 * write the replies themselves and check prices, limits and which commands go out. The played ones
 * walk from the main window to the board and follow rewards, raises, a fight and the countdown to
 * the next cycle. The two tables at the end describe failed and slow replies, and they share
 * toTheBoard with the tests as the way in.
 */
#include "app/client.h"
#include "features/adventure/commands.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"
#include "support/slow_lines.h"

namespace {

using namespace std::chrono_literals;

struct AdventureTest : DialogFixture {
  AdventureTest() : DialogFixture({"qvzzgaimingwin", "qvzztiyunwin"}) {}
};

TEST_F(AdventureTest, AChangeOfFateCostsMoreEachTimeUpTo800) {
  // The price is 100 for the first change and 100 more for each one made: 3 changes give 400, and
  // 9 would give 1000 but stop at 800. With one coin less nothing is sent.
  for (const auto& [changes, price] : {std::pair{0, 100}, {3, 400}, {9, 800}}) {
    core::openWindow("qvzzgaimingwin", adventure::Fortune{.byn = changes});
    info.money = price - 1;
    tapOn("btn_ok");
    EXPECT_EQ(commands(), "");
    info.money = price;
    tapOn("btn_ok");
    EXPECT_EQ(commands(), "qiyu_reset ");
    answer(R"({"ret":2})");
    pass(1s);  // the next tap isn't the second half of this one
  }
}

TEST_F(AdventureTest, ARaiseNeedsItsMeansAndStopsAt100) {
  info.money = 200;
  core::openWindow("qvzztiyunwin", adventure::Fortune{.nqy = 95});
  tapOn("btn_tsqy");  // he has no pill
  EXPECT_EQ(commands(), "");
  // This switches the raise from pills to gold, of which he has enough, so the same button now
  // sends b=2.
  tapOn("btn_qym");
  tapOn("btn_tsqy");
  EXPECT_EQ(commands(), "qiyu_add&t=2&b=2 ");
  // 95 + 10 would be 105, but the bar stops at 100, and at 100 a further tap sends nothing.
  answer(R"({"ret":0,"t":2,"addrand":10})");
  EXPECT_EQ(texts({"text_exp1", "text_exp2"}), "0/100 100/100 ");
  tapOn("btn_tsqy");
  EXPECT_EQ(commands(), "");

  // Fresh data goes to the window that is still open and sets both bars back.
  adventure::getQiYuData();
  answer(R"({"ret":0,"xjiyuan":0,"xqiyun":0})");
  EXPECT_EQ(texts({"text_exp1", "text_exp2"}), "0/100 0/100 ")
      << "the last adventure has used it up";
}

TEST_F(AdventureTest, WhatHisChangeOfFateBringsIsNotActedOnUnseen) {
  adventure::getQiyu_resetData();
  // While the change of fate is unanswered, this call sends nothing. Any reply ends the wait, even
  // the refusal below.
  adventure::getQiyu_ReceiveData();
  EXPECT_EQ(commands(), "qiyu_reset ");
  answer(R"({"ret":2})");
  adventure::getQiyu_ReceiveData();
  EXPECT_EQ(commands(), "qiyu_receive ");
}

TEST_F(AdventureTest, AFightLeavesTheMineAloneAndAnOddListIsSkipped) {
  info.kuangCanWa = true;
  adventure::getQiyu_ReceiveData();
  // The items should come in pairs of id and count, so the three values are odd and none of them
  // is given, not even the complete pair 21138,2. The gem's pair is whole and does arrive.
  answer(R"({"ret":0,"warinfo":{},"get":{"items":"21138,2,20012","addgem":"20013,1","contr":5}})");
  // Only the end is compared, because the fight must be announced before the data but other text
  // may stand in front.
  EXPECT_TRUE(sentOf({"StarWarWithQiyu", "onGetZZQYData"}).ends_with("Qiyu onGetZZQYData "));
  EXPECT_TRUE(info.kuangCanWa);
  EXPECT_EQ(info.wakuangqd, 0);
  EXPECT_EQ(info.clan_my_gongxian, 0);
  EXPECT_EQ(me.getPackCount(21138), 0);
  EXPECT_EQ(me.getPackCount(20013), 1);
}

// A plain function, so that the tests can call it and the tables can name it as a step.
void toTheBoard(Play& play) {
  play.tap("mainwin", "btn_5");
  play.tap("qvzzmainwin", "btn_adventure");
}

using AdventurePlayedTest = PlayedFixture;

TEST_F(AdventurePlayedTest, ANewRoleIsRewardedRaisesHisLuckChangesHisFateAndFights) {
  enter({.player = "newcomer", .orders = {"adventure 6"}});
  tap("mainwin", "btn_5");
  for (const std::string number : {"1", "2", "3", "4", "5", "6"}) {  // for their gold
    tap("qvzzmainwin", "drag_btn_" + number);
    close("qvzzqiantinginfo");
  }
  tap("qvzzmainwin", "btn_adventure");
  tap("qvzzqiyuwin", "btn_act");
  // The reward is one pill, which the first raise below uses up.
  EXPECT_TRUE(text("qvzzqiyuwin", "text_story").ends_with("机缘丹x1"));
  EXPECT_FALSE(shows("qvzzqiyuwin", "btn_act"));

  // The gold is read after the rewards, so only the raise and the change of fate count in the
  // difference.
  const double gold = info().money;
  tap("qvzzqiyuwin", "btn_raise");
  tap("qvzztiyunwin", "btn_tsjy");
  EXPECT_EQ(me().getPackCount(20012), 0);
  tap("qvzztiyunwin", "btn_qym");
  tap("qvzztiyunwin", "btn_tsqy");
  tap("qvzztiyunwin", "btn_back");
  // The server must know the next adventure before the change of fate is confirmed.
  order("adventure 5");
  tap("qvzzqiyuwin", "btn_change");
  // The raise is compared with what the server's reply said, not with a fixed number.
  EXPECT_NE(text("qvzzgaimingwin", "text_qiyun").find(lastReply("qiyu_add").text("addrand")),
            std::string::npos);
  tap("qvzzgaimingwin", "btn_ok");
  // The first change of fate costs 100, which leaves 200 for the raise with gold. The raise with
  // the pill cost none.
  EXPECT_EQ(info().money, gold - 300);

  tap("qvzzqiyuwin", "btn_act");
  EXPECT_TRUE(shows("qvwarwindow"));
  EXPECT_FALSE(shows("qvzzqiyuwin"));
  pass(90s);
  expectToAgreeAlsoAtTheNextEntry({.player = "newcomer"});
}

TEST_F(AdventurePlayedTest, TheCountdownRunsOutAlsoInTheBackgroundAndBringsTheNextCycle) {
  enter({.orders = {"adventure 0"}});
  toTheBoard(*this);
  // After these seconds less than a minute of the countdown is left, so the 60 seconds that follow
  // carry it past its end. The order names the adventure that comes next.
  const auto comeBackShortlyBeforeItsEnd = [this](const char* next) {
    enterAgain({.orders = {"later 14350", next}});
    toTheBoard(*this);
  };
  comeBackShortlyBeforeItsEnd("adventure 2");
  EXPECT_FALSE(shows("qvzzqiyuwin", "highlight"));
  pass(60s);
  EXPECT_EQ(text("qvzzqiyuwin", "text_name"), "深谷灵草");

  comeBackShortlyBeforeItsEnd("adventure 6");
  EXPECT_EQ(text("qvzzqiyuwin", "text_name"), "深谷灵草");
  // The whole end of the countdown falls into the background, so the board can't rely on having
  // been drawn in the meantime.
  client().setForeground(false);
  pass(60s);
  answerNext("s_war_guaji", R"({"ret":1})");
  client().setForeground(true);
  settle();
  EXPECT_EQ(text("qvzzqiyuwin", "text_name"), "街头神卜");
}

TEST_F(AdventurePlayedTest, ACycleThatArrivesRunOutIsAskedForASecondLater) {
  enter();
  // The prepared reply serves one request only. It has no time left, so the board shows zero,
  // waits and asks once more; the server's own reply then ends the asking.
  answerNext("qiyu_open", R"({"ret":0,"state":1,"qitime":1})");
  toTheBoard(*this);
  EXPECT_EQ(text("qvzzqiyuwin", "text_time"), "00:00:00");
  EXPECT_EQ(commands(), "s_lobby_open qiyu_open ");
  pass(3s);
  EXPECT_EQ(commands(), "qiyu_open ");
}

// An adventure must be waiting before it can be received, hence the order at the arrival. Raising
// and changing each go through a second window, which has to be opened from the board.
const DeadEnd ADVENTURE_COMMANDS[] = {
    {.command = "qiyu_open",
     .window = "qvzzqiyuwin",
     .send = [](Play& play) { play.open("qvzzqiyuwin"); }},
    {.command = "qiyu_receive",
     .window = "qvzzqiyuwin",
     .arrival = {.orders = {"adventure 1"}},
     .reach = toTheBoard,
     .send = [](Play& play) { play.tap("qvzzqiyuwin", "btn_act"); },
     .once = true},
    {.command = "qiyu_reset",
     .window = "qvzzqiyuwin",
     .reach = toTheBoard,
     .send =
         [](Play& play) {
           play.tap("qvzzqiyuwin", "btn_change");
           play.tap("qvzzgaimingwin", "btn_ok");
         }},
    {.command = "qiyu_add",
     .window = "qvzztiyunwin",
     .reach =
         [](Play& play) {
           toTheBoard(play);
           play.tap("qvzzqiyuwin", "btn_raise");
         },
     .send = [](Play& play) { play.tap("qvzztiyunwin", "btn_tsjy"); }},
};
NO_DEAD_END(adventure, ADVENTURE_COMMANDS);

void raiseWithGold(Play& play) {
  play.tap("qvzzqiyuwin", "btn_raise");
  // As the later step of a slow line the tap may open nothing, and then there is no button to look
  // for.
  if (!play.shows("qvzztiyunwin")) return;
  play.tap("qvzztiyunwin", "btn_jym");
  play.tap("qvzztiyunwin", "btn_tsjy");
}

const SlowLine SLOW_ADVENTURES[] = {
    {.name = "luck that has gone into the adventure is raised",
     .arrival = {.orders = {"adventure 1"}},
     .reach =
         [](Play& play) {
           toTheBoard(play);
           raiseWithGold(play);
           // The window is closed so that the later step has to open it again while the first
           // reply is still out.
           play.close("qvzztiyunwin");
         },
     .first = [](Play& play) { play.tap("qvzzqiyuwin", "btn_act"); },
     .then = raiseWithGold,
     .mayNotSend = "qiyu_add",
     .isTold = false},
    {.name = "an adventure that the next cycle has brought",
     .arrival = {.orders = {"adventure 1"}},
     .reach =
         [](Play& play) {
           toTheBoard(play);
           play.enterAgain({.orders = {"later 14350", "adventure 5"}});
           toTheBoard(play);
         },
     .first =
         [](Play& play) {
           // In two steps, because a long wait has long turns.
           for (const char* left : {"00:00:05", "00:00:00"})
             play.until([&] { return play.text("qvzzqiyuwin", "text_time") <= left; });
           play.delayReply(8s);  // and no reply that came before
           // The next cycle is asked for about a second after the countdown ends. The request is
           // thus out and its reply held back when he taps the old adventure.
           play.pass(1s);
         },
     .then = [](Play& play) { play.tap("qvzzqiyuwin", "btn_act"); },
     .mayNotSend = "qiyu_receive",
     .isTold = false},
};
NO_SURPRISE(adventure, SLOW_ADVENTURES);

}  // namespace
