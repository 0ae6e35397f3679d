/*
 * Checks how the battle page plays a record: the beat of the idle fight, groups of blows, hp, runs
 * of several stages, guild wars and tournaments, and records that can't be played. A test gets a
 * request out, answers it with the usual record changed in a few keys, and lets ticks pass up to a
 * phase. Rows in warchar put the cards on the field, and lines in warLog name them by id, so the
 * two have to fit together. At the end the page works without being shown, where it must keep
 * counting but draw nothing.
 */
#include "model/canned_records.h"
#include "model/stages.h"
#include "net/form.h"
#include "support/battle_fixture.h"

namespace {

using battle::Phase;
using ReplayTest = BattleFixture;

TEST_F(ReplayTest, TheIdleFightKeepsItsBeat) {
  std::string story;
  std::string before = log();
  // Each second becomes one part of the story: a request, the last digit of the countdown, c for
  // the enemy's card, a picture, and a ! for each new blow.
  for (int second = 1; second <= 22; ++second) {
    ticks(1);
    std::string now = commands();
    if (now.starts_with("s_war")) answerWith(record({{"usef", 1}, {"warTime", 14}}));
    if (now.starts_with("s_fuben")) answer(R"({"ret":0,"exp":12})");
    if (shows("souzuoText")) now += text("souzuoText").back();
    if (card("1g1")) now += "c";
    for (const char* picture : {"fighting", "warwin"}) now += shows(picture) ? picture : "";
    // exchange hands back the log of the second before while storing the present one, so only the
    // blows since then are counted.
    now += std::string(timesIn(log(), "攻向") - timesIn(std::exchange(before, log()), "攻向"), '!');
    story += now + "|";
  }
  // One round takes 14 seconds: the countdown with its request at 3, the fight with two blows, and
  // two seconds of outcome. The fifteenth part starts over with 5, and the 22 parts end at the
  // second fight's first blow.
  EXPECT_EQ(story, std::string("5|4|") + IDLE +
                       "3|2|c|cfighting|c|c!|c|c!|c|c|s_fuben_reward cwarwin|" + "warwin|5|4|" +
                       IDLE + "3|2|c|cfighting|c|c!|");
  EXPECT_EQ(cards(), "1g1@630,0x0.9 77@0,0x1 ");
  EXPECT_TRUE(
      log().starts_with("\n遭遇黄巾兵 开战！\n阿云 使用 普通攻击 攻向 黄巾兵 造成 24 点伤害\n"))
      << log();
  EXPECT_EQ(text("infotext"), log());
  EXPECT_EQ(info.exp, 12);
}

TEST_F(ReplayTest, ALateRecordIsPlayedAfterTheNextCountdownAndNotAskedForAgain) {
  // The request went out on the third tick and is still unanswered when the countdown ends, so it
  // starts again at 5 without a new request.
  ticks(5);
  EXPECT_EQ(text("souzuoText"), "正在搜索对手.....2");
  ticks(1);
  EXPECT_EQ(text("souzuoText"), "正在搜索对手.....5");
  answerWith(record());
  EXPECT_EQ(until(Phase::isWar), 5);
  EXPECT_EQ(commands(), "");
}

TEST_F(ReplayTest, AGroupIsOneActionWithItsSums) {
  // The player's two lines carry 2 in their tenth field and form one action. Reflected damage adds
  // up to 4 + 6 = 10 and restored fl to 2 + 3 = 5. The soldier's 30 includes 7 of an element, so
  // his card shows -23 while the log tells the whole 30.
  begin(record({{"warchar", {PLAYER, SOLDIER, "2g1,刀兵,,1,monster,90,0,90,0"}},
                {"warLog",
                 "0,1,1,101101,30,4,1g1,30,0,2,,,1,2,0,0,0,0,0,7,0|"
                 "0,190,84,101101,50,6,2g1,40,0,2,,,1,3,0,0,0,0,0,0,0|"
                 "2g1,40,0,0,5,0,0,185,84,1,,,1,0,0,0,0,0,0,0,0"}}));
  ticks(2);
  EXPECT_TRUE(
      log().ends_with("黄巾兵 造成 30 点伤害\n阿云 使用 拔剑出鞘LV.1 攻向 刀兵 造成 50 "
                      "点伤害\n阿云受到反弹10点伤害"))
      << log();
  // The last child is drawn on top, so the attacker passes in front of the others.
  EXPECT_EQ(page().ui<display::Container>("panel_warbg")->children().back(), card("77"));
  ticks(2);
  EXPECT_EQ(named<display::Text>(*card("77"), "addHpText").text(), "+5");
  EXPECT_EQ(named<display::Text>(*card("1g1"), "atkHp").text(), "-23");
  EXPECT_EQ(named<display::Text>(*card("2g1"), "atkHp").text(), "-50");
  EXPECT_TRUE(log().ends_with("刀兵 使用普通攻击  攻向阿云造成5点伤害"));
  EXPECT_EQ(page().state().phase, Phase::endWar);
}

TEST_F(ReplayTest, OnlyThePlayersHpAreShiftedAndHeDiesAtNothing) {
  // The record gives the player 168 hp where his own card has 200, so 32 is added to what the log
  // says: 160 is shown as 192. The ally's 82 stays as it is.
  begin(record(
      {{"warchar", {"0,阿云,1,1,self,168,100,168,100", "5,小乔,2,1,self,90,9,90,9", SOLDIER}},
       {"warLog",
        "1g1,60,0,0,8,0,0,160,100,1|1g1,60,0,0,8,0,5,82,9,1|1g1,60,0,0,160,0,0,0,100,1"}}));
  EXPECT_EQ(cards(), "1g1@630,0x0.9 5@0,170x0.9 77@0,0x1 ");
  ticks(4);
  EXPECT_EQ(std::pair(card("77")->trueHp, card("5")->trueHp), std::pair(192, 82));
  ticks(5);
  // Nothing left means 0, not 0 + 32, or he would never fall.
  EXPECT_EQ(card("77")->curHp, 0);
  EXPECT_GT(named(*card("77"), "deadImg").alpha(), 0);
  ticks(2);
  EXPECT_EQ(cards(), "77@0,0x1 ");
  // For the idle field he is back with full hp and without the sign of death.
  EXPECT_EQ(card("77")->curHp, 200);
  EXPECT_EQ(named(*card("77"), "deadImg").alpha(), 0);
}

TEST_F(ReplayTest, ARunCarriesItsSurvivorsFromStageToStageAndWaitsForALateOne) {
  const char *ally = "5,小乔,2,1,self,90,9,90,9", *hero = "77,阿云,1,1,self,200,100,200,100";
  start(core::STAR_ZUDUI_FB_WAR, {{"fbid", 4}, {"nandu", 2}, {"curName", "虎牢关"}});
  begin(record({{"warchar", {ally, hero, SOLDIER}},
                {"fbname", "西凉"},
                {"gsyc", 2},
                {"fbsyc", 2},
                {"exp", 5}}));
  EXPECT_EQ(cards(), "1g1@630,0x0.9 5@0,170x0.9 77@0,0x1 ");
  EXPECT_EQ(text("text_left") + text("text_right"), "阿云:2西凉:2") << "he has no guild";
  // Kept to show below that the same card goes on to the second stage instead of being built anew.
  const Card* survivor = card("5");

  EXPECT_GE(untilAsked(), 0);
  EXPECT_EQ(commands(), "s_fuben_team&fbid=4&nandu=2&stage=2 ");
  // While the reply is missing the survivors stay, the beaten soldier is gone and the enemy's
  // count falls from 2 to 1, but no victory is announced yet.
  ticks(10);
  EXPECT_EQ(cards() + text("text_right"), "5@0,170x0.9 77@0,0x1 西凉:1");
  EXPECT_EQ(timesIn(log(), "大获全胜"), 0);
  answerWith(record({{"warchar", {ally, PLAYER, SOLDIER}}, {"islast", 1}, {"exp", 7}}));
  EXPECT_EQ(until(Phase::isWar), 2);
  // The second record lists the ally before the player, and the places follow it: she moves up to
  // 0 and he down to 170.
  EXPECT_EQ(cards(), "1g1@630,0x0.9 5@0,0x0.9 77@0,170x1 ");
  EXPECT_EQ(card("5"), survivor);

  until(Phase::ReadyWar);
  // Two stages with two blows each, yet one meeting and one victory. Only the last record pays: 7,
  // without the 5 of the first.
  EXPECT_EQ(std::tuple(timesIn(log(), "遭遇"), timesIn(log(), "攻向"), timesIn(log(), "大获全胜"),
                       info.exp),
            std::tuple(1, 4, 1, 7));
  EXPECT_EQ(cards() + text("text_stagename"), "77@0,0x1 涿郡");
  EXPECT_FALSE(shows("text_left") || shows("war_Bossbg") || shared.isWar);
}

TEST_F(ReplayTest, InAGuildWarThePlayerIsOneOfManyAndADrawEmptiesTheField) {
  info.clanname = "桃园";
  start(core::STAR_JUNTUAN_WAR, {{"fbid", 3}, {"curName", "第三场"}});
  // curName serves as the title only until the record arrives; then the fixed one takes its place.
  EXPECT_EQ(text("text_stagename"), "第三场");
  ticks(1);
  // The player's card is cleared away too, since he returns only if the record lists him, in the
  // size of the others.
  EXPECT_EQ(cards(), "");
  begin(record({{"warchar", {"5,小乔,2,1,self,90,9,90,9", PLAYER, SOLDIER}},
                {"warLog", WOUND},
                {"deuce", 1},
                {"gsyc", 9},
                {"oppsyc", 8},
                {"oppsgn", "虎卫"}}));
  EXPECT_EQ(cards() + text("text_left") + text("text_right") + text("text_stagename"),
            "1g1@630,0x0.9 5@0,0x0.9 77@0,170x0.9 桃园:9虎卫:8军团战斗");
  untilAsked();
  answerWith(record({{"islast", 1}}));
  ticks(3);
  // After the draw neither side has survivors to carry into the next stage.
  EXPECT_EQ(cards(), "");
  until(Phase::ReadyWar);
  EXPECT_EQ(cards(), "77@0,0x1 ");
  EXPECT_EQ(timesIn(log(), "双方战平"), 0) << "the last stage was won";
}

TEST_F(ReplayTest, ThePlayerMayStandOnTheOtherSideOfATournament) {
  // The row has the player's id 77 on the other side, so he stands at 630 and is struck by the one
  // on the left. Names get their server in front, as in S21.
  start(core::STAR_WAR_WITH_KUAFU,
        record({{"warchar", {"5,小乔,2,1,self,90,9,90,9", "77,阿云,1,1,other,50,9,50,9"}},
                {"warLog", "5,90,9,0,50,0,77,0,9,1"},
                {"selfServer", 3},
                {"selfName", "小乔"},
                {"otherServer", 21},
                {"otherName", "阿云"}}));
  until(Phase::isWar);
  EXPECT_EQ(cards() + text("text_left") + text("text_right") + log(),
            "5@0,0x0.9 77@630,0x0.9 S3:小乔S21:阿云\n遭遇S21:阿云开战！");
  until(Phase::ReadyWar);
  // His card comes back to the left, and its side is reset as well, or the idle fight would take
  // him for an enemy.
  EXPECT_EQ(cards() + card("77")->zhenying, "77@0,0x1 self");
}

TEST_F(ReplayTest, WhatCannotBePlayedIsAbortedAndReportedOnce) {
  const std::string rows = std::string(PLAYER) + "," + SOLDIER;
  // Each change spoils one thing: the ret, a missing part, an unknown monster, too many fighters,
  // an unknown target or skill, a tenth field of 0, or a 2 without its second line. The text is
  // the beginning of the report.
  const std::pair<Json, std::string> CASES[] = {
      {{{"ret", 5}}, "RET_ERROR#DataInfoRET:5#ErrorInfo:"},
      {{{"warLog", nullptr}}, "NOHASWARLOG_ERROR#DataInfo:#ErrorInfo:"},
      {{{"warchar", nullptr}}, "NOHASWARCHAR_ERROR#DataInfo:#ErrorInfo:"},
      {{{"warchar", {SOLDIER, "9999g1,x,,1,boss"}}},
       std::string("WARCHAR_ERROR#DataInfo:") + SOLDIER + ",9999g1,x,,1,boss#ErrorInf:"},
      {{{"warchar", Json(101, SOLDIER)}}, "WARCHAR_ERROR"},
      {{{"warLog", "0,1,1,0,1,0,nobody,0,0,1"}},
       "WARLOG_ERROR#DataInfo:0,1,1,0,1,0,nobody,0,0,1#" + rows + "#ErrorInf:"},
      {{{"warLog", "0,1,1,42,1,0,1g1,0,0,1"}}, "WARLOG_ERROR"},
      {{{"warLog", "0,1,1,0,1,0,1g1,0,0,0"}}, "WARLOG_ERROR"},
      {{{"warLog", "0,1,1,0,1,0,1g1,0,0,2"}}, "WARLOG_ERROR"}};
  for (const auto& [damage, report] : CASES) {
    enter();
    open();
    forgetCommands();
    // The same damage comes twice: the first time it is reported, the second time the page goes
    // straight on to demand a new record.
    for (const bool first : {true, false}) {
      untilAsked();
      Json spoiled = record(damage);
      spoiled["exp"] = 5;
      answerWith(spoiled);
      untilAsked();
      if (first) {
        EXPECT_TRUE(commands().starts_with("errormsg&errorinfo=" + net::uriComponent(report)))
            << commands();
        // %7C is the encoded | sign, so the player's id appears once between two of them.
        EXPECT_EQ(timesIn(commands(), "%7C77%7C"), 1) << commands();
        answer("{}");
        untilAsked();
      }
      EXPECT_TRUE(commands().starts_with("s_war_fuben&t=1&isnew=2&")) << report << commands();
      EXPECT_EQ(cards(), "77@0,0x1 ");
    }
    // The spoiled records offered 5 each, and a fight that was aborted pays nothing.
    EXPECT_EQ(info.exp, 0);
  }
}

TEST_F(ReplayTest, ALogWithoutALastActionStillEnds) {
  // No line at all, an empty one at the end, and two in front: empty lines are passed over, and
  // each of the three fights pays its coin.
  for (const std::string& lines :
       {std::string(), std::string(KILL) + "|", "||" + std::string(KILL)}) {
    begin(record({{"warLog", lines}, {"coin", 1}}));
    EXPECT_GE(until(Phase::ReadyWar), 0) << lines;
  }
  EXPECT_EQ(info.coin, 3);
}

TEST_F(ReplayTest, EveryCannedRecordIsChosenByItsStageAndPlayedToItsEnd) {
  const struct {
    int stage;
    bool boss;
    int power, warres, blows;
    const char* outcome;
  } CASES[] = {{1, false, 0, 1, 5, "warwin"},  {2, false, 0, 1, 5, "warwin"},
               {3, false, 0, 1, 5, "warwin"},  {4, false, 0, 1, 9, "warwin"},
               {1, true, 0, 1, 7, "warwin"},   {2, true, 0, 1, 11, "warwin"},
               {3, true, 56, 1, 17, "warwin"}, {3, true, 55, 2, 17, "warlose"}};
  // A canned record added without a row here makes the counts differ.
  EXPECT_EQ(model::QVWarRizhiLibs::getInstance().infolist.size(), std::size(CASES));
  for (const auto& each : CASES) {
    const double force = model::FubenLib::getInstance().getMonster(300 + each.stage)->force;
    info.curfbid = each.stage;
    // Turns the wanted power back into a strength: 35 stands for a strength equal to the boss's
    // and each point for a 300th of it, so 56 gives about 1.072 times his force. The extra half
    // keeps the rounding from slipping to the next point; 56 wins and 55 loses.
    info.zhanli = std::lround(force * (1 + (each.power + 0.5 - 35) / 300));
    enter();
    open();
    if (each.boss) tapOn("btn_tiaozhan");
    untilAsked();
    EXPECT_TRUE(commands().ends_with("warres=" + std::to_string(each.warres) + " ")) << commands();
    // The server has no record to give, so the canned one for this stage is played.
    answer(R"({"ret":99})");
    untilAsked();
    EXPECT_EQ(commands(), "s_fuben_reward ");
    EXPECT_EQ(timesIn(log(), "攻向"), each.blows) << each.stage;
    EXPECT_TRUE(shows(each.outcome)) << each.stage;
    forgetCommands();
  }
}

TEST_F(ReplayTest, APlayerWhoseFaceIsNotDrawnFightsAllTheSame) {
  info.headUrl = "9";
  begin(record({{"coin", 1}}));
  EXPECT_GE(untilAsked(), 0);
  EXPECT_EQ(std::pair(commands(), info.coin), std::pair(std::string(IDLE), 1.0));
}

TEST_F(ReplayTest, InTheBackgroundAllStandsStill) {
  begin(record());
  session.ServerTimeStop();
  // Thirty ticks would be enough for a whole fight, but while the time is stopped no blow falls.
  ticks(30);
  EXPECT_EQ(timesIn(log(), "攻向"), 0);
  session.timeAdd = 30;
  session.ServerTimeUpdate();
  // The fight goes on from where it stood and needs its four ticks; the 30 seconds away aren't
  // made up for.
  EXPECT_EQ(until(Phase::endWar), 4);
}

struct UnseenTest : BattleFixture {
  UnseenTest() : BattleFixture(false) {}
};

TEST_F(UnseenTest, ItFightsWithoutAFrameAndShowsAllWhenItIsOpened) {
  core::send(core::WAR_START);
  // First the page has never been shown, then it has been and was left for another; both must be
  // equally quiet.
  for (const bool everShown : {false, true}) {
    filesCome();
    core::send(model::GET_NEW_WAR_EFFCT_DATA);
    untilAsked();
    EXPECT_EQ(commands(), IDLE);
    answerWith(record());
    // Drops the changes made so far, so that the loop notices only those of the fight.
    stage.takeChange();
    const std::size_t clocks = timers.running();
    while (page().state().phase != Phase::endWar) {
      // Steps much shorter than a tick, so that a brief movement or a clock started in between is
      // caught too.
      pass(std::chrono::milliseconds{50});
      ASSERT_FALSE(stage.takeChange() || toolkit.motion.moving() || timers.running() > clocks)
          << everShown;
    }
    open();
    // Opening brings the page up to date at once: the enemy is at 0 and the text holds the whole
    // log.
    EXPECT_EQ(card("1g1")->curHp, 0);
    EXPECT_EQ(text("infotext"), log());
    core::openPage("mainwin");
    until(Phase::ReadyWar);
  }
}

TEST_F(UnseenTest, AStartBuildsThePageThatIsToHearIt) {
  // No page has been built when this start is sent, so building it must not lose the record that
  // came along.
  start(core::STAR_WAR_WITH_GERREN, record({{"coin", 9}}));
  open();
  until(Phase::isWar);
  EXPECT_EQ(text("text_stagename"), "个人竞技");
  until(Phase::ReadyWar);
  EXPECT_EQ(info.coin, 9);
}

}  // namespace
