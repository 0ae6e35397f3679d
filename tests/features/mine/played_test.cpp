/*
 * Plays the mine through its windows against a server that keeps its own state, and compares the
 * two after the important steps. The first tests follow long runs of digging, seizing, fighting
 * and making gear, with orders to the server that move its clock. The tables at the end name, for
 * each command, how to reach the place that sends it, and what a hurried player might do before a
 * slow reply is in. Most runs start from toTheMine, which goes home first and waits for the strip
 * of levels to rest.
 */
#include "../battle/taps.h"
#include "actions/commands.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "taps.h"

namespace {

using namespace std::chrono_literals;
using namespace mine_taps;

void toTheEmptyLevel(Play& play) {
  toTheMine(play);
  play.tap(MINE, "level50");
}

void buyAnHour(Play& play) {
  play.tap(MINE, "btn_buy");
  play.tap("qvkuangbuytime", "btn_ok");
}

// The ore slot opens a window of its own, and the ore is picked there by its name before the page
// can make anything of it.
void makeGear(Play& play) {
  play.tap(MINE, "ore_slot");
  play.tapText("qvkuangxuanwin", "乌金矿");
  play.tap(MINE, "btn_hecheng");
}

struct MinePlayedTest : PlayedFixture {
  MinePlayedTest() { enter(); }

  void watchTheFight() { battle_taps::watchTheFight(*this); }

  // Takes a copy of the mine's fields, has the server send the status anew and compares. The copy
  // must be made first, because the reply writes into the same fields. The names in except are
  // left out of the general comparison only.
  void expectTheMineToAgree(const std::vector<std::string>& except = {}) {
    const auto fields = [] {
      return std::tuple(info().kuangIsOpenNum, info().wakuangstar, info().wakuangHas,
                        info().wakuangbuy, info().wakuangqd);
    };
    const auto own = fields();
    actions::kuang_chk_end();
    settle();
    EXPECT_EQ(own, fields());
    expectToAgreeWithTheServer(except);
  }
};

TEST_F(MinePlayedTest, HeDigsSeizesAndMakesGearOfHisOre) {
  toTheEmptyLevel(*this);
  actOn(*this, "slot1");
  EXPECT_TRUE(shows(MINE, "own_marker"));
  buyAnHour(*this);
  expectTheMineToAgree();
  // The same tap that began the dig now ends it, because the slot is his own.
  actOn(*this, "slot1");
  EXPECT_FALSE(shows(MINE, "own_marker"));

  tap(MINE, "level60");
  actOn(*this, "slot1");
  // Seizing a slot leads to a fight with ret 8 as well as with ret 0, so both have to be watched
  // to their end before the page is opened again.
  EXPECT_EQ(lastReply("kuang_wa").ret(), 8);
  watchTheFight();
  expectTheMineToAgree();
  toTheMine(*this);
  actOn(*this, "slot4");
  EXPECT_EQ(lastReply("kuang_wa").ret(), 0);
  watchTheFight();
  expectTheMineToAgree();

  // Four hours is the longest that a dig lasts, so the ore is ready in the mailbox afterwards.
  order("later 14400");
  goHome();
  tap("bar", "btYoujia");
  tap("youxiang", "lingqubtu");
  EXPECT_EQ(me().packlib_new.getCountByItemid(26065), 12);
  toTheMine(*this);
  tap(MINE, "tab1");
  tap(MINE, "position_4");
  tap(MINE, "ore_slot");
  tapText("qvkuangxuanwin", "玄铁矿");
  tap(MINE, "btn_hecheng");
  const auto made = me().packlib_new.getItembyphpid(lastReply("zb_hc").object("zb").integer("id"));
  ASSERT_TRUE(made);
  EXPECT_EQ(made->spdata->position, 4);
  // The gear takes ten pieces of 26065, which leaves 12 - 10 = 2.
  EXPECT_EQ(me().packlib_new.getCountByItemid(26065), 2);
  EXPECT_EQ(dialogs().size(), 1u) << "its card";
  expectToAgreeWithTheServer();
}

TEST_F(MinePlayedTest, HeBeatsTheBossesOverTwoDaysAndDigsOnTheirLevel) {
  const auto attack = [this](const char* boss) {
    toTheMine(*this);
    tap(MINE, "level65");
    tap(MINE, boss);
  };
  const double gold = info().money;
  // Boss 2 has a holder, so the fight is paid for with 1000 gold and uses up no try. The three
  // bosses after it use the day's three tries, and boss6 is then refused.
  attack("boss2");
  tapText("alert", "确定");
  watchTheFight();
  EXPECT_EQ(info().money, gold - 1000);
  for (const char* boss : {"boss1", "boss3", "boss5"}) {
    attack(boss);
    watchTheFight();
  }
  // Empties the toasts of the fights, so that the next check sees only those of the refused
  // attack.
  toasts();
  attack("boss6");
  EXPECT_NE(toasts().find("今日挑战妖王的次数已用完"), std::string::npos);
  EXPECT_EQ(text(MINE, "holder2"), "关山月");

  order("later 86400");
  actions::kuang_chk_end();  // no push tells of the new day's mining time; a new login would
  attack("boss6");
  watchTheFight();
  // Taps the level twice instead of a boss, to be on it before the slot is opened.
  attack("level65");
  actOn(*this, "slot9");
  EXPECT_EQ(info().kuangIsOpenNum, 65);
  EXPECT_TRUE(shows(MINE, "own_marker"));
  expectTheMineToAgree({"clan_juan_num"});  // Nothing tells him of the guild's new day either.
}

TEST_F(MinePlayedTest, HeMayGoBackAtOnceAndIsStillToldWhatTheNextContestCosts) {
  toTheMine(*this);
  tap(MINE, "level65");
  tap(MINE, "boss2");
  tap("alert", "ok_btn");
  open(MINE);
  // The contest has been confirmed but its request isn't out yet, so he may still leave. The fight
  // goes on all the same, and the next contest must be quoted at 2000 gold, twice the first price.
  tapAtOnce(MINE, "level65");
  EXPECT_EQ(commands().find("kuang_boss_start"), std::string::npos) << "the fight hasn't begun";
  watchTheFight();
  tap(MINE, "boss4");
  EXPECT_NE(text("alert", "text").find("要花2000金币"), std::string::npos) << text("alert", "text");
}

TEST_F(MinePlayedTest, ABossFightThatIsRefusedOrFailsCanBeTriedAgain) {
  const auto attack = [this] {
    toTheMine(*this);
    tap(MINE, "level65");
    tap(MINE, "boss1");
    pass(10s);
  };
  // One reply is a refusal and the other lacks ret altogether. After either, the cover and isWar
  // must be cleared, because isWar left on would block every later seizure.
  for (const char* reply : {R"({"ret":1})", "{}"}) {
    answerNext("kuang_boss_start", reply);
    attack();
    EXPECT_FALSE(covered() || core::PublicData::getInstance().isWar) << reply;
  }
  attack();
  EXPECT_EQ(lastReply("kuang_boss_start").ret(), 0);
}

// A command is only sent if the state calls for it, so some rows prepare that first. The status
// check, for one, goes out only while kuangIsOpenNum is 0.
const DeadEnd MINE_COMMANDS[] = {
    {.command = "kuang_chk_end",
     .window = MINE,
     .send =
         [](Play& play) {
           Play::info().kuangIsOpenNum = 0;
           toTheMine(play);
         }},
    {.command = "kuang_login", .window = MINE, .send = toTheMine},
    {.command = "kuang_wa",
     .window = SLOT,
     .reach = toTheEmptyLevel,
     .send = [](Play& play) { actOn(play, "slot5"); },
     .once = true},
    {.command = "kuang_stop",
     .window = SLOT,
     .reach =
         [](Play& play) {
           toTheEmptyLevel(play);
           // There must be a dig to stop. If he is still free to dig, one is begun here; otherwise
           // the tap would end the dig that send is meant to end.
           if (Play::info().kuangCanWa) actOn(play, "slot5");
         },
     .send = [](Play& play) { actOn(play, "slot5"); },
     .once = true},
    {.command = "kuang_buy_time", .window = MINE, .reach = toTheMine, .send = buyAnHour},
    {.command = "kuang_boss_rank",
     .window = "qvkuangbossinfowin",
     .send = [](Play& play) { play.open("qvkuangbossinfowin"); }},
    {.command = "zb_hc",
     .window = MINE,
     .reach =
         [](Play& play) {
           toTheMine(play);
           play.tap(MINE, "tab1");
         },
     .send = makeGear},
};
NO_DEAD_END(mine, MINE_COMMANDS);

// In both rows the first step sends a request whose reply is late, and the second must not lead to
// the command named. Without this a tap could dig on a level that he has left, or on two slots at
// once.
const SlowLine MINE_IN_A_HURRY[] = {
    {.name = "a place of the level that he has left",
     .reach =
         [](Play& play) {
           toTheEmptyLevel(play);
           play.pass(3s);  // until the strip stands still
         },
     .first = [](Play& play) { play.tap(MINE, "level60"); },
     .then =
         [](Play& play) {
           play.pass(4s);  // longer than the cover lasts
           play.tap(MINE, "slot1");
           // The slot may well refuse to open before the new level has come, and that is a good
           // outcome too, so the button is only tapped if the window is there.
           if (play.shows(SLOT)) play.tap(SLOT, "btn_act");
         },
     .mayNotSend = "kuang_wa",
     .isTold = false},
    {.name = "a second place",
     .reach = toTheEmptyLevel,
     .first = [](Play& play) { actOn(play, "slot1"); },
     .then =
         [](Play& play) {
           play.close(SLOT);
           actOn(play, "slot2");
         },
     .mayNotSend = "k_place=2"},
};
NO_SURPRISE(mine, MINE_IN_A_HURRY);

}  // namespace
