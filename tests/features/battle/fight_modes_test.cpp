/*
 * Puts the battle page through fights that other features start, and through replies that come
 * late, refuse or fail. A start either carries keys, from which the page makes its own request, or
 * brings a finished record that needs none. The tests then count ticks up to a phase and compare
 * requests, titles, log lines and payments. What most of them guard is the accounting: a newer
 * start may take over the field, but the record it pushes aside must still pay, and pay once.
 */
#include "core/home_events.h"
#include "support/battle_fixture.h"

namespace {

using battle::Phase;
using FightModesTest = BattleFixture;

TEST_F(FightModesTest, EachKindGetsItsRecordAndItsTitleAndHandsBack) {
  const struct {
    core::WarStart event;
    Json keys;  // null: the event brings the record
    const char *request, *title;
  } CASES[] = {{core::STAR_ZUDUI_FB_WAR,
                {{"fbid", "4"}, {"nandu", 1}, {"curName", "甲"}},
                "s_fuben_team&fbid=4&nandu=1&stage=1 ",
                "甲"},
               {core::STAR_JUNTUAN_WAR, {{"fbid", 2}}, "s_gang_warlx&numb=2&stage=1 ", "军团战斗"},
               {core::STAR_MINGMEN_FB_WAR,
                {{"fbid", 1700}, {"curName", "乙"}},
                "s_sjtz_cklx&vtime=1700&stage=1 ",
                "乙"},
               {core::STAR_WAR_WITH_KUANG_BOSS,
                {{"k_index", 3}, {"k_num", "7"}, {"bossid", 305}},
                "kuang_boss_start&k_index=3&k_num=7&bossid=305 ",
                "涿郡"},
               {core::STAR_WAR_WITH_JIANGSHAN, {{"s_type", 2}}, "z_jsrh_war&t=2 ", "江山如画"},
               {core::STAR_WAR_WITH_BAGUAZHEN, Json::object(), "z_bgz_war&t=1 ", "八阵图"},
               {core::STAR_WAR_WITH_USER,
                {{"sid", "90000000001"}},
                "s_user_qiecuo&qcid=90000000001 ",
                "个人切磋"},
               {core::STAR_WAR_WITH_KUANG, nullptr, "", "丙"},
               {core::STAR_WAR_WITH_QIYU, nullptr, "", "丙"},
               {core::STAR_WAR_WITH_JUDIAN, nullptr, "", "据点争夺"},
               {core::STAR_WAR_WITH_GERREN, nullptr, "", "个人竞技"},
               {core::STAR_WAR_WITH_TONGGUO, nullptr, "", "同国竞技"},
               {core::STAR_WAR_WITH_ZUDUI, nullptr, "", "组队竞技"},
               {core::STAR_WAR_WITH_KUAFU, nullptr, "", "比武大会"}};
  // Only the counts are compared, so a start added to WAR_STARTS without a row here fails at once.
  EXPECT_EQ(std::size(CASES), std::size(core::WAR_STARTS));
  for (const auto& each : CASES) {
    SCOPED_TRACE(each.event.type);
    // A row pays one coin, so the purse is emptied to let the check for 1 below hold for this row
    // alone.
    info.coin = 0;
    // The name 丙 shows which titles come from the record's fbname; the later rows have fixed
    // titles although they get the same record.
    start(each.event,
          each.keys.is_null() ? record({{"ret", 8}, {"fbname", "丙"}, {"coin", 1}}) : each.keys);
    ticks(1);
    EXPECT_TRUE(shows("BlackQu") && shows("war_Bossbg") && !shows("souzuoText"));
    ticks(2);
    EXPECT_TRUE(shows("tiaozhanleft2") && shared.isWar);
    EXPECT_EQ(commands(), each.request);
    // An empty request string marks a start that brought its record. For the others islast ends
    // the fight after one stage, since a run would otherwise ask for stage 2.
    if (*each.request) answerWith(record({{"islast", 1}, {"coin", 1}}));
    // With or without a request the fight begins on the third tick after that point, so an early
    // record doesn't shorten the curtain.
    EXPECT_EQ(until(Phase::isWar), 3);
    EXPECT_FALSE(shows("BlackQu") || shows("tiaozhanleft1") || shows("tiaozhanlefttexet"));
    EXPECT_EQ(text("text_stagename"), each.title);
    until(Phase::ReadyWar);
    EXPECT_EQ(info.coin, 1);
    EXPECT_FALSE(shared.isWar);
    forgetCommands();
  }
}

// The tap for the boss breaks off the first fight, whose result and reward request must come
// before anything else starts. The second start finds that request still open and must neither
// repeat it nor drop its reply.
TEST_F(FightModesTest, AFightThatIsCutShortShowsItsResultFirstAndOnlyOnce) {
  begin(record({{"usef", 1}}));
  tapOn("btn_tiaozhan");
  ticks(1);
  EXPECT_TRUE(shows("warwin"));
  EXPECT_EQ(commands(), "s_fuben_reward ");
  start(core::STAR_WAR_WITH_QIYU, record({{"warresult", "fail"}, {"coin", 100}}));
  until(Phase::isWar);
  EXPECT_EQ(commands(), "s_fuben_reward ");
  answer(R"({"ret":0,"coin":1})");  // so late that the next fight has begun
  until(Phase::ReadyWar);
  // One coin comes from the late reward reply and 100 from the second record, which makes 101,
  // with one outcome line for each fight.
  EXPECT_EQ(std::tuple(timesIn(log(), "大获全胜"), timesIn(log(), "未能取胜"), info.coin),
            std::tuple(1, 1, 101));
}

TEST_F(FightModesTest, TheNewestStartWinsAndEveryRecordPaysOnceWheneverItComes) {
  // The gap moves the second start tick by tick from the very moment of the first one through its
  // curtain, blows and outcome, so that no phase is left out.
  for (int gap = 0; gap <= 18; ++gap) {
    enter();
    open();
    forgetCommands();
    info.coin = 0;
    start(core::STAR_WAR_WITH_KUANG, record({{"coin", 1}}));
    ticks(gap);
    // The newcomer keeps the id 1g1, so the usual log with its two blows still fits him, while his
    // name tells his fight from the first in the log.
    start(core::STAR_WAR_WITH_GERREN,
          record({{"coin", 100}, {"warchar", {PLAYER, "1g1,后来者,,1,monster,60,0,60,0"}}}));
    ticks(20);
    EXPECT_EQ(info.coin, 101) << gap;
    EXPECT_EQ(timesIn(log(), "攻向 后来者"), 2) << gap;
  }
}

TEST_F(FightModesTest, AnIdleReplyThatComesTooLateIsNotPlayedInTheBossesPlace) {
  untilAsked();
  tapOn("btn_tiaozhan");
  // The boss isn't asked for while the idle request is open. Its reply is taken first and thrown
  // away, and only then does the request with t=2 go out.
  ticks(3);
  EXPECT_EQ(commands(), IDLE);
  answerWith(record({{"usef", 1}}));
  EXPECT_EQ(commands(), "s_war_fuben&t=2&isnew=1&warres=1 ");
  answerWith(record({{"warchar", {PLAYER, "301g1,程远志,,2,boss,9,0,9,0"}},
                     {"warLog", ""},
                     {"warresult", "fail"}}));
  EXPECT_EQ(until(Phase::isWar), 3);
  // Cards read as id@x,y and then x with the scale: a boss stands at 580 in full size, where a
  // common soldier stands at 630 with 0.9.
  EXPECT_EQ(cards(), "301g1@580,0x1 77@0,0x1 ");
  until(Phase::ReadyWar);
  // The log names only the boss, which proves that the idle record was never begun. His empty
  // warLog leads straight to the outcome.
  EXPECT_EQ(log(), "\n遭遇程远志 开战！\n未能取胜");
}

TEST_F(FightModesTest, AMineBossCostsHisGoldAndPaysEvenIfAnotherFightTakesHisPlace) {
  start(core::STAR_WAR_WITH_KUANG_BOSS, {{"bossid", 305}});
  untilAsked();
  start(core::STAR_WAR_WITH_QIYU, record());
  // This answers the boss's request although another fight now holds the field. needmoney 20 is
  // taken off and leaves 30 gold, and the 7 coins are paid at once.
  answerWith(record({{"needmoney", 20}, {"coin", 7}}));
  EXPECT_EQ(std::pair(info.money, info.coin), std::pair(30.0, 7.0));
  EXPECT_EQ(commands(), "s_reabt ");
}

// A run is paid by the record marked islast. That one arrives here after the run has lost the
// field, so 7 is added to the other fight's 100.
TEST_F(FightModesTest, TheLastStageOfARunThatWasCutShortStillPays) {
  start(core::STAR_ZUDUI_FB_WAR);
  begin(record());
  untilAsked();
  start(core::STAR_WAR_WITH_QIYU, record({{"coin", 100}}));
  ticks(2);
  answerWith(record({{"islast", 1}, {"coin", 7}}));
  ticks(20);
  EXPECT_EQ(info.coin, 107);
}

TEST_F(FightModesTest, ARefusalLeavesACleanFieldAndNoReport) {
  // Needs a start that is about to ask. It refuses that request, then waits for the idle fight to
  // ask again and looks for anything left over from the refused one.
  const auto refuse = [&](const char* reply, bool told) {
    untilAsked();
    // Empties the list, so that the next call sees only what the refusal itself has said.
    toasts();
    answer(reply);
    EXPECT_EQ(!toasts().empty(), told);
    EXPECT_FALSE(shows("BlackQu") || shows("tiaozhanleft2") || shows("tiaozhanlefttexet"));
    untilAsked();
    EXPECT_TRUE(commands().starts_with("s_war_fuben&t=1&")) << commands();
    EXPECT_FALSE(shared.isWar || shows("war_Bossbg") || shows("text_left"));
    EXPECT_EQ(text("text_stagename"), "涿郡");
    // The idle request must not stay open, or the next start would have to wait for its reply.
    answerWith(record());
  };
  start(core::STAR_WAR_WITH_USER, {{"sid", 5}});
  refuse(R"({"ret":2})", true);
  start(core::STAR_WAR_WITH_KUANG_BOSS);
  refuse(R"({"ret":3})", false);
  start(core::STAR_ZUDUI_FB_WAR);
  // gsyc puts a count into text_left, so this refusal also has that text to clear away.
  begin(record({{"gsyc", 1}}));
  refuse(R"({"ret":2})", true);  // the second stage of the run is refused
}

TEST_F(FightModesTest, TheKeptRecordIsShownAgainAndWithoutOneANewOneIsDemanded) {
  core::openPage("mainwin");
  untilAsked();
  // Nothing has been kept yet, so this reply leaves no fight to show and the next request demands
  // one with isnew=2.
  answer(R"({"ret":77})");
  untilAsked();
  EXPECT_EQ(commands(), "s_war_fuben&t=1&isnew=2&warres=1 ");
  answerWith(record({{"warTime", 20}, {"warresult", "fail"}, {"deuce", 1}}));
  untilAsked();
  EXPECT_EQ(commands(), "s_war_fuben&t=1&isnew=1&warres=2 ");
  answerWith(record({{"warresult", "fail"}}));  // not kept, no draw, and without an outcome line
  untilAsked();
  answer(R"({"ret":77})");
  untilAsked();
  // Three fights were met: the kept one, the one that wasn't kept, and the kept one again. Both
  // outcome lines belong to the kept record, hence two of each.
  EXPECT_EQ(
      std::tuple(timesIn(log(), "遭遇"), timesIn(log(), "未能取胜"), timesIn(log(), "双方战平")),
      std::tuple(3, 2, 2));
}

TEST_F(FightModesTest, ARequestThatLeadsNowhereIsMadeAgain) {
  dropsCommands = true;
  // The request goes out on the third tick and is dropped. The countdown starts anew on the sixth
  // and asks again on the eighth, four ticks after this wait.
  ticks(4);
  dropsCommands = false;
  info.curfbid = 5;
  EXPECT_EQ(untilAsked(), 4);
  answer(R"({"ret":99})");  // there is none for this stage
  EXPECT_EQ(untilAsked(), 5);
  EXPECT_EQ(commands(), IDLE);
}

// With usef the rewards are fetched by a request of their own, and the record's own numbers stand
// in when that fails. The first fetch is answered with an error and the second is never answered,
// which pays 1 + 10.
TEST_F(FightModesTest, AFetchThatFailsLeavesTheRecordToTellTheRewards) {
  begin(record({{"usef", 1}, {"coin", 1}}));
  untilAsked();
  answer(R"({"errorNum":1})");
  begin(record({{"usef", 1}, {"coin", 10}}));
  dropsCommands = true;
  until(Phase::ReadyWar);
  EXPECT_EQ(info.coin, 11);
}

TEST_F(FightModesTest, TheFetchBringsDotsStatisticsAndTheGuideToTheQuickBattle) {
  const auto fetch = [&](const char* reply) {
    begin(record({{"usef", 1}, {"warTime", 29}}));
    untilAsked();
    // Called only to discard earlier events, so that the value returned holds those of the reply.
    sent();
    answer(reply);
    return sent();
  };
  const std::string events = fetch(
      R"({"ret":0,"iszp":1,"zpnum":800,"jlfbid":6,"istj":1,"exp":3,"coin":4,"zhenqi":5,"isgwarr":1,"istymjr":0})");
  for (const char* event : {"update_fb_zhuanpan_num", "show_hint_zhandou_btn_lv6", "Changeisgwarr"})
    EXPECT_EQ(timesIn(events, event), 1) << event;
  EXPECT_EQ(timesIn(events, "Changeistymjr"), 0);
  EXPECT_TRUE(named<ui::Mark>(page(), "ZPImag").shown() && shows("guide"));

  tapOn("btn_Tongji");  // this guide keeps nobody from anything
  // onetime is the record's warTime; the coins, the experience and zhenqi, handed on as onelilian,
  // come from the fetched reply.
  EXPECT_EQ(handed,
            Json::parse(R"({"onetime":29,"onecoin":4,"oneexp":3,"onelilian":5,"winop":1})"));
  core::send(core::CLOSE_WINDOW, "qvwarzdinfowin");
  for (const char* chat : {"btn_spekAll", "btn_kssj", "btn_spekAll"}) tapOn(chat);
  EXPECT_TRUE(shows("guide")) << "it has waited behind the chat";
  tapOn("btn_kssj");
  EXPECT_TRUE(dialog("qvkuaisuwar"));

  // jlfbid alone gives no hint, and without iszp and istj the dot and the guide of the last fetch
  // are taken away again.
  EXPECT_EQ(timesIn(fetch(R"({"ret":0,"jlfbid":6})"), "show_hint"), 0);
  EXPECT_FALSE(named<ui::Mark>(page(), "ZPImag").shown() || shows("guide"));
}

TEST_F(FightModesTest, LeavingTheGameInAFightLeavesNothingWaiting) {
  start(core::STAR_WAR_WITH_BAGUAZHEN);
  untilAsked();
  leave();
  // The reply and the files both arrive after he has left, and neither may set the fight going or
  // keep isWar raised.
  answerWith(record());
  filesCome();
  EXPECT_FALSE(shared.isWar);
}

}  // namespace
