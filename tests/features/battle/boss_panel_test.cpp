/*
 * Checks the boss panel of the battle page: its texts, the order in which its buttons refuse, the
 * rest after a defeat and the guide. Tests set the player's fields and announce a stage change,
 * upon which the panel reads them again. Time moves only through ticks, and replies come only when
 * a test gives them.
 */
#include "core/home_events.h"
#include "model/stages.h"
#include "support/battle_fixture.h"

namespace {

struct BossPanelTest : BattleFixture {
  void changed() { core::send(core::CHAGE_CUR_STAGE_ID); }
  // Records a defeat that many seconds before the server's present time. The fields have to be set
  // before the announcement, since the panel reads them then.
  void loses(int secondsAgo = 0) {
    info.failtime = keys.ServerTime - secondsAgo;
    info.bosst = 2;
    changed();
  }
};

TEST_F(BossPanelTest, ItTellsOfTheBossOnItsTab) {
  const int force = model::FubenLib::getInstance().getMonster(301)->force;
  // Strength equal to the boss's gives 35%, double gives 100%, and none gives 0%.
  for (const auto& [power, rate] : {std::pair(force, "35"), {force * 2, "100"}, {0, "0"}}) {
    info.zhanli = power;
    changed();
    EXPECT_EQ(text("text_shenglv"), std::string("（参考胜率：") + rate + "%)");
  }
  EXPECT_EQ(text("text_bossname") + text("text_nextneed"), "程远志1.通关当前副本  2.等级达到2级");
  // Stage 82 is the campaign's last, so the next level reads "--". Nine fights used against the
  // tries available leave 0, not a negative number.
  info.curfbid = 82;
  info.buyc = 1;
  info.winc = 9;
  tapOn("tab1");
  EXPECT_EQ(text("text_bossname") + text("text_nextneed") + text("text_bosstznum"),
            "精英·司马炎1.通关当前副本  2.等级达到--级剩余次数：0");
  // 900 is no stage: the name goes blank instead of keeping the previous boss.
  info.curfbid = 900;
  changed();
  EXPECT_EQ(text("text_bossname"), "");
}

TEST_F(BossPanelTest, EachButtonRefusesInItsOrder) {
  // Old toasts are dropped first, and commands are joined to the result, so a refusal that still
  // sent something would fail the comparison.
  const auto tapping = [&](const char* id) {
    toasts();
    tapOn(id);
    return toasts() + commands();
  };
  info.sxfb = 1;
  info.winc = 3;
  shared.isWar = true;
  loses();
  tapOn("tab1");
  EXPECT_EQ(tapping("btn_tiaozhan"), "") << "it has just begun to cost a ticket";
  ticks(1);
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 暂未开放，敬请期待|");
  // From here each step removes the reason just given, and the next tap has to name the following
  // one: stage not open, fight running, rest, tries.
  info.sxfb = 82;
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 请等待当前战斗结束，再进行操作|");
  shared.isWar = false;
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 休息一下再来挑战吧！|");
  // The 120 seconds end the rest, and commands sent meanwhile are dropped so that they do not turn
  // up in the next result.
  dropsCommands = true;
  ticks(120);
  dropsCommands = false;
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 挑战次数不足|");

  EXPECT_EQ(tapping("btn_nextfb"), "8 等级不足|");
  info.level = 2;
  EXPECT_EQ(tapping("btn_nextfb") + tapping("btn_zaodang"),
            "8 需要通关当前副本|8 需要通关当前副本|");
  info.fubenid = 2;
  info.sxfb = 1;
  EXPECT_EQ(tapping("btn_nextfb") + tapping("btn_zaodang"), "8 暂未开放，敬请期待|8 Vip等级3开启|");
  // Between the two sweeps only this field and the ticket change, and the VIP refusal gives way.
  info.headUrl = "2";
  me.buySetPack(20100, 1);
  EXPECT_EQ(tapping("btn_zaodang"), "8 挑战次数不足,将消耗boss挑战卷1张|8 暂未开放，敬请期待|");

  info.sxfb = 82;
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 挑战次数不足,将消耗boss挑战卷1张|");
  // The challenge is already accepted though its command has not gone out, so a second tap must
  // not start another. The ticket is still counted as 1 afterwards: it is not taken off before the
  // reply.
  EXPECT_EQ(tapping("btn_tiaozhan"), "8 请等待当前战斗结束，再进行操作|");
  untilAsked();
  EXPECT_EQ(commands(), "s_war_fuben&t=3&isnew=1&warres=1 ");
  EXPECT_EQ(me.getPackCount(20100), 1);
}

TEST_F(BossPanelTest, TheIngotOnAButtonIsPartOfIt) {
  tapOn("image_138");
  EXPECT_TRUE(dialog("qvkuaisuwar"));
}

TEST_F(BossPanelTest, ASweepAndTheNextStageGoByTheirReplies) {
  info.fubenid = 2;
  info.vip = 3;
  info.level = 5;
  info.coin = 0;
  // The failed reply comes first: it must open no window, which the next round checks at its
  // start, and must free the button again. Of two quick taps only one sends a command.
  for (const char* reply : {R"({"ret":1})", R"({"ret":0,"coin":5})"}) {
    EXPECT_FALSE(dialog("qvwarsaodangwin"));
    tapOn("btn_zaodang");
    tapOn("btn_zaodang");
    EXPECT_EQ(commands(), "s_fuben_sweep ");
    answer(reply);
  }
  EXPECT_EQ(info.coin, 5);
  ASSERT_TRUE(dialog("qvwarsaodangwin"));
  dialog("qvwarsaodangwin")->hide();

  tapOn("btn_nextfb");
  EXPECT_EQ(commands(), "s_fuben_map&fbid=2 ");
  // The stage number comes as a string here and has to be accepted like a number.
  answer(R"({"ret":0,"fbid":"2"})");
  untilAsked();
  EXPECT_EQ(text("text_stagename") + commands(), "长社s_war_fuben&t=1&isnew=2&warres=1 ");
}

TEST_F(BossPanelTest, TheRestRunsDownOnceThoughTheServersTimeStandsStill) {
  loses();
  EXPECT_EQ(text("text_bosscd"), "02:00");
  tapOn("btn_tiaozhan");
  ASSERT_TRUE(dialog("qvjinangwin")) << "the tip bag lies over the challenge";
  EXPECT_EQ(handed, Json("301"));
  dialog("qvjinangwin")->hide();
  // The server's time stays as it was, so the panel has to count by itself: 120 - 10 = 110
  // seconds. Announcing the same defeat again must not start the rest anew.
  ticks(10);
  changed();
  EXPECT_EQ(text("text_bosscd"), "01:50");
  tapOn("tab1");
  EXPECT_FALSE(shows("btn_jinnang"));

  ticks(110);
  changed();
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_FALSE(shows("text_bosscd"));

  // The value is above 2,147,483,647, so it does not fit a signed 32-bit number. Of the 120
  // seconds, 60 have passed since the defeat and `timeAdd` takes 30 more, which leaves 30.
  keys.ServerTime = 2'200'000'000;  // after January 2038
  loses(60);
  session.timeAdd = 30;
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_EQ(text("text_bosscd"), "00:30");
}

TEST_F(BossPanelTest, TheGuideWaitsForThePageAndLeadsToTheChallenge) {
  core::openPage("mainwin");
  // The hint comes twice while another page is shown: nothing may move yet. Once the page opens,
  // the guide keeps other buttons from answering, and after the challenge it does not return.
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  core::send(core::SHOW_HINT_ZHANDOU_BTN);
  EXPECT_FALSE(toolkit.motion.moving());
  open();
  tapOn("btn_gjbp");
  EXPECT_FALSE(dialog("qvguajishezhiwin"));
  tapOn("btn_tiaozhan");
  EXPECT_TRUE(page().state().isOtherWar());
  core::openPage("mainwin");
  open();
  EXPECT_FALSE(shows("guide"));
}

}  // namespace
