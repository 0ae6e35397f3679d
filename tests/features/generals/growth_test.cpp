/*
 * Checks how generals gain stars, grades, offices, stunts, inheritance levels and tactics, with
 * the test in the server's role. A test recruits, fills the bag, opens a window, taps, compares
 * the refusal or command that follows, and hands in the reply through answer. Refusals are
 * compared by their language key, which makes the order of a window's checks visible. Several
 * tests change the model or the choice between a command and its reply, to show which of the two
 * wins.
 */
#include "features/bag/commands.h"
#include "features/generals/shared/seclusion_tab.h"
#include "fixture.h"
#include "model/war_skills.h"

namespace {

struct GeneralsGrowthTest : GeneralsFixture {
  static constexpr const char* FAILED = R"({"ret":0,"is":"false","currluck":1})";
  static constexpr std::chrono::milliseconds BAR{320};

  // Answers a run until it ends, and returns how many attempts it made.
  int attemptsAnsweredWith(const char* json) {
    int attempts = 0;
    // The limit of nine ends the loop if a run never stops, so that the test fails by its count
    // and doesn't hang. A reply alone must not bring the next attempt, which may come only once
    // the 320 ms of the bar have passed.
    for (; !commands().empty() && attempts < 9; ++attempts) {
      answer(json);
      EXPECT_EQ(commands(), "") << "an attempt waits for the bar";
      pass(BAR);
    }
    return attempts;
  }
};

TEST_F(GeneralsGrowthTest, AStarsCostAndLuckGoByGradeAndStars) {
  const struct {
    int type;
    const char *fields, *shown;
  } cases[] = {{11012, R"({"xing":3,"def_tongs":85})", "x29 0/90 +8 "},
               {11011, R"({"xing":5,"def_tongs":9})", "x11 0/60 +0 "},
               {11013, R"({"xing":5,"lucky":4})", "x0 4/160 +0 "}};
  for (const auto& [type, fields, shown] : cases) {
    // Passing through the roster makes the strengthening page open anew for each general.
    core::openPage("qvwujiangwin");
    strengthen(recruit(type, type, fields));
    EXPECT_EQ(texts({"text_cost", "text_luck", "gain_ts"}), shown);
  }
  // The last general of the loop is still on the page. He has five stars and his next star is
  // shown at x0, so the star is refused, and so is the advancement.
  EXPECT_EQ(outcomeOf("btn_once"), told("qv_ac_654"));
  EXPECT_EQ(outcomeOf("tab1"), told("qv_ac_692"));
}

TEST_F(GeneralsGrowthTest, ClassSoulsMakeUpOnlyWhatIsMissing) {
  me.buySetPack(51033, 3);
  me.buySetPack(50001, 1);
  strengthen(recruit(1, 11011, R"({"xing":3})"));
  // Three souls are there and two are missing, so a star costs five here. Without the consent to
  // substitutes the three are too few, and with it the single class soul is one short of two.
  EXPECT_EQ(texts({"text_substitute"}), "不足时以2枚青铜将魂补足 ");
  EXPECT_EQ(outcomeOf("btn_once"), told("qv_ac_655"));
  tapOn("btn_substitute");
  EXPECT_EQ(outcomeOf("btn_once"), told("wj_shangzhenerror2"));
  me.buySetPack(50001, 1);
  EXPECT_EQ(outcomeOf("btn_once"), "wj_sx&id=1&t=1 ");
  answer(R"({"ret":1})");
  // The refused command has used up nothing, so three and two souls now make the full five. The
  // command then carries t=0 although the substitute is still switched on.
  me.buySetPack(51033, 2);
  EXPECT_EQ(outcomeOf("btn_once"), "wj_sx&id=1&t=0 ");
}

TEST_F(GeneralsGrowthTest, ARunMakesFiveAttemptsAndTheSingleButtonAlwaysOne) {
  me.buySetPack(51033, 99);
  strengthen(recruit(1, 11011));
  tapOn("btn_five");
  pass(BAR);  // the bar of the opening is no result
  EXPECT_EQ(attemptsAnsweredWith(FAILED), 5);

  // Each of these replies must end a run at its first attempt. The single button that follows
  // proves that the four attempts not made are forgotten, because they would otherwise be added to
  // its one.
  for (const char* ending : {R"({"ret":5})", R"({"ret":1})", R"({"errorNum":5000})"}) {
    tapOn("btn_five");
    EXPECT_EQ(attemptsAnsweredWith(ending), 1) << ending;
    tapOn("btn_once");
    EXPECT_EQ(attemptsAnsweredWith(FAILED), 1) << ending;
  }
}

TEST_F(GeneralsGrowthTest, TapsDuringARunCountAsItsAttempts) {
  me.buySetPack(51033, 99);
  strengthen(recruit(1, 11011));
  const std::pair<const char*, const char*> TAPS[] = {
      {"btn_five", "btn_five"}, {"btn_five", "btn_once"}, {"btn_once", "btn_five"}};
  // A second tap never adds to the run: five and five stay five, and a single attempt followed by
  // the button for five becomes the first of those five.
  for (const auto& [first, second] : TAPS) {
    tapOn(first);
    tapOn(second);
    EXPECT_EQ(attemptsAnsweredWith(FAILED), 5) << first << " and " << second;

    // One attempt is answered before the second tap, so four are left of the five, whichever
    // button was tapped.
    tapOn("btn_five");
    answer(FAILED);
    tapOn(second);  // the bar still moves
    EXPECT_EQ(attemptsAnsweredWith(FAILED), 4) << second;
  }
}

TEST_F(GeneralsGrowthTest, AdvancementPreviewsItsGainAndNeedsStarsAndPills) {
  const generals::General general = recruit(1, 22012, R"({"xing":4,"def_tongs":85})");
  strengthen(general, "tab1");
  EXPECT_EQ(texts({"text_cost", "text_luck", "gain_ts", "text_box1", "text_box2"}),
            "X10 0/100 +62 头盔 武器 ");
  // The stars are checked before the pills: with four stars the bag isn't even the reason given.
  // With five stars nine pills are one short of the cost of ten.
  EXPECT_EQ(outcomeOf("btn_jinjie"), told("qv_ac_649"));
  general->xing = 5;
  me.buySetPack(20000, 9);
  EXPECT_EQ(outcomeOf("btn_jinjie"), told("qv_ac_93"));
  me.buySetPack(20000, 1);
  EXPECT_EQ(outcomeOf("btn_jinjie"), "wj_jj&id=1 ");
  // The reply names the next type but says that the attempt failed, so only the luck moves, from 0
  // to 20, and the grade stays at 2.
  answer(R"({"ret":0,"id":1,"is":"false","currluck":20,"newitemid":22013})");
  EXPECT_EQ(texts({"text_luck"}), "20/100 ");
  EXPECT_EQ(std::tie(general->pinjie, general->status), std::tuple(2, 1));
}

TEST_F(GeneralsGrowthTest, TheLetterNamesTheOfficeAndTheTalliesTheStunts) {
  strengthen(recruit(1, 22011, R"({"office":11,"merit":75,"tongs":90,"gz_tongs":30,
                                    "stunt":"3,2,0|0,0,0|4,9|1,9,0"})"),
             "tab2");
  // The 90 of tongs include the 30 that come from the office, so the window shows them apart as 60
  // and +30.
  EXPECT_EQ(texts({"text_office", "text_rank", "text_life", "text_merit", "text_ts", "gain_ts"}),
            "大司农 11阶 气血+3% 75/11500 60 +30 ");
  // The places follow the entries of the stunt text and not the office: four entries fill or open
  // four places, and the last two stay closed although the rank 11 is past 9 and 10. The entry
  // "4,9" lacks its third number and must still be read.
  EXPECT_EQ(wordsIn("panel_stunts"),
            "【聚财】2级|每日俸银+4k银币|【尚未领悟】|尚未领悟|【明断】9级|处理陈情时，奖赏必得|"
            "【屯田】9级|筹粮所得粮草+100%|【未开启】|官职9阶开启|【未开启】|官职10阶开启");
}

TEST_F(GeneralsGrowthTest, MedalsOrTheWholeGoldAreCheckedBeforeTheOffice) {
  const generals::General general = recruit(1, 11011, R"({"office":3})");
  me.buySetPack(21128, 3);
  info.money = 2000;
  core::openWindow("qvwjzjgxwin", general);
  EXPECT_EQ(outcomeOf("btn_show1"), "s_wj_mertok&wjid=1&count=1&isuse=1 ");
  // Three medals don't cover five. Once gold is chosen, even the single use is sent with isuse=2,
  // although medals are in the bag.
  EXPECT_EQ(outcomeOf("btn_show5"), told("qv_ac_93"));
  tapOn("btn_isuse");
  EXPECT_EQ(outcomeOf("btn_show1"), "s_wj_mertok&wjid=1&count=1&isuse=2 ");
  general->office = 15;
  // With the office 15 there are two reasons to refuse. Five uses fail on the 2000 gold first, and
  // only the single use, which he can pay, gets as far as the office.
  EXPECT_EQ(outcomeOf("btn_show5"), told("qv_ac_2"));
  EXPECT_EQ(outcomeOf("btn_show1"), told("qv_ac_647"));
}

TEST_F(GeneralsGrowthTest, WhatIsSpentElsewhereIsMissingAtOnce) {
  me.buySetPack(51033, 8);
  me.buySetPack(21128, 5);
  const generals::General general = recruit(1, 11012);
  strengthen(general);
  EXPECT_EQ(texts({"text_substitute"}), "不足时以3枚青铜将魂补足 ");
  // The souls go to the general 2, while the window shows the general 1. Eight souls with three
  // missing mean a cost of eleven, so after the loss of five the three that remain leave eight
  // missing.
  generals::ui_wj_sx(2, 0);
  answer(R"({"ret":0,"is":"false","needitems":"51033,5"})");
  EXPECT_EQ(texts({"text_substitute"}), "不足时以8枚青铜将魂补足 ");

  core::openWindow("qvwjzjgxwin", general);
  // Selling four of the five medals leaves one, and the medal window has to show it without being
  // opened again.
  bag::sell_items(21128, 4);
  answer(R"({"ret":0,"itemid":21128,"count":4})");
  EXPECT_EQ(texts({"text_count"}), "功勋令\n1/1 ");
}

TEST_F(GeneralsGrowthTest, WhatComesInMeanwhileStopsNoCommand) {
  recruit(1, 11012);
  for (const auto& send : std::initializer_list<std::function<void()>>{
           [] { generals::ui_wj_sx(1, 1); }, [] { generals::WjShowGXZ(1, 5, 2); }}) {
    // This command stands first in line, so that the one under test is still waiting when the
    // items arrive. After the first reply exactly the rest of the earlier list must remain,
    // unchanged by the purchases.
    generals::ui_wj_addplace_net();
    send();
    const std::string sent = commands();
    me.buySetPack(51033, 1);
    me.buySetPack(21128, 1);
    answer(R"({"ret":1})");
    EXPECT_EQ("wj_addplace " + commands(), sent);
    answer(R"({"ret":1})");
  }
}

TEST_F(GeneralsGrowthTest, LearningAndRaisingAStuntCheckInTheirOrder) {
  const generals::General general = recruit(1, 11011);
  me.buySetPack(70005, 1);
  me.buySetPack(70007, 1);
  core::openWindow("qvwjleanwin", general);
  // The checks run in this order: places for stunts, coins, a chosen book, and whether he knows
  // the stunt already. Each step below removes one reason and so uncovers the next. The coins go
  // from 299,999 to 300,000, which is just enough.
  EXPECT_EQ(outcomeOf("btn_lean"), told("qv_ac_602"));
  general->stunt = "0,0,0|5,3,45|6,9,0|8,1,0";
  info.coin = 299'999;
  EXPECT_EQ(outcomeOf("btn_lean"), told("qv_ac_230"));
  info.coin += 1;
  EXPECT_EQ(outcomeOf("btn_lean"), told("qv_ac_603"));
  tapOn("item_70005");
  EXPECT_EQ(outcomeOf("btn_lean"), told("qv_ac_604"));
  tapOn("item_70007");
  EXPECT_EQ(outcomeOf("btn_lean"), "s_wjstu_xuexi&wjid=1&itemid=70007 ");
  tapOn("item_70005");
  general->stunt = "0,0,0|7,3,45|6,9,0|8,1,0";
  EXPECT_EQ(outcomeOf("btn_lean"), "") << "by then it costs more";
  general->stunt = "0,0,0|5,3,45|6,9,0|8,1,0";
  tapOn("close_btn");

  core::openWindow("qvwjleveupwin", general);
  // No stunt is chosen at first, so there is nothing to raise. The first place is empty and a
  // fifth doesn't exist, so neither offers a choice.
  EXPECT_EQ(texts({"text_degree", "text_cost"}), "0/0 x0 ");
  EXPECT_FALSE(showing("btn_leveup") || showing("btn_choise1") || showing("btn_choise5"));
  // The third place holds a stunt of level 9, which has no further level: dashes replace the
  // numbers and the button goes away.
  tapOn("btn_choise3");
  EXPECT_EQ(texts({"text_degree", "text_cost"}), "- -/- - x0 ");
  EXPECT_FALSE(showing("btn_leveup"));
  tapOn("btn_choise4");
  EXPECT_EQ(outcomeOf("btn_leveup"), told("qv_ac_93"));
  tapOn("btn_choise2");
  EXPECT_EQ(texts({"text_degree", "text_cost"}), "45/90 x12000 ");
  EXPECT_EQ(outcomeOf("btn_leveup"), "s_wjstu_uplv&wjid=1&stuid=5 ");
  // One coin below the cost of 12000 is refused.
  info.coin = 11'999;
  EXPECT_EQ(outcomeOf("btn_leveup"), told("qv_ac_230"));
}

TEST_F(GeneralsGrowthTest, TheHeirsBarRunsFullForALevelAndThenStaysEmpty) {
  const generals::General heir = recruit(1, 13011, R"({"smr_lv":4,"smr_exp":37.9})");
  recruit(2, 11021, R"({"status":1})");
  recruit(3, 11011);
  recruit(4, 15013, R"({"xing":5})");
  core::openWindow("wujiangchuanchengwin", heir);
  // The experience is shown without its fraction, 37.9 as 37. The general 4 is worth 115 points,
  // so 37.9 and 115 make 152.9: one level of 100 and 52 in the next.
  EXPECT_EQ(texts({"text_level", "text_cap", "text_exp"}),
            "当前传承等级:4 传承等级上限:10 37/100 ");
  tapOn("general_4");
  tapOn("btn_chuancheng");
  EXPECT_NE(core::join(BlockFixture::wordsOf(*dialog("alert")), "").find("化作115点"),
            std::string::npos);
  EXPECT_EQ(outcomeOf("ok_btn"), "wj_smriti&id=1&needid=4 ");
  // With the general 3 removed and 4 used up by the reply, only the deployed general 2 remains,
  // and he can't be used.
  me.shanWujiang(3);
  answer(R"({"ret":0,"id":1,"needid":4,"smr_lv":5,"smr_exp":52})");
  pass(std::chrono::seconds{2});
  EXPECT_EQ(texts({"text_exp"}), "52/100 ");
  EXPECT_EQ(named(stage, "image_exp").width(), 0);
  EXPECT_EQ(outcomeOf("btn_chuancheng"), "8 缺少未上阵的传承部将|");
}

TEST_F(GeneralsGrowthTest, ALevelOfAnotherHeirDoesNotEmptyThisBar) {
  const generals::General heir = recruit(1, 13011, R"({"smr_lv":4,"smr_exp":40})");
  recruit(2, 13011, R"({"smr_lv":4,"smr_exp":90})");
  recruit(3, 11011);
  core::openWindow("wujiangchuanchengwin", heir);
  // The bar needs time to reach its place, or its own movement would be mistaken for an effect of
  // the other heir's reply.
  pass(std::chrono::seconds{2});
  const double width = named(stage, "image_exp").width();
  generals::ui_wj_smriti(2, 3);
  answer(R"({"ret":0,"id":2,"needid":3,"smr_lv":5,"smr_exp":9})");
  pass(std::chrono::seconds{2});
  EXPECT_EQ(named(stage, "image_exp").width(), width);
}

TEST_F(GeneralsGrowthTest, WhatHeHasChosenSinceOutlivesTheReply) {
  const generals::General general = recruit(1, 11011, R"({"stunt":"0,0,0|0,0,0"})");
  for (const int id : {2, 3, 4}) recruit(id, 11021);
  core::openWindow("wujiangchuanchengwin", general);
  // Whether the server refuses or accepts the use of general 3, the general 4 chosen before the
  // reply must still be the one that the next command names.
  for (const auto& [reply, next] :
       {std::pair(R"({"ret":1})", "general_4"), {R"({"ret":0,"id":1,"needid":3})", "general_4"}}) {
    tapOn("general_3");
    tapOn("btn_chuancheng");
    tapOn("ok_btn");
    tapOn(next);
    answer(reply);
    tapOn("btn_chuancheng");
    EXPECT_EQ(outcomeOf("ok_btn"), "wj_smriti&id=1&needid=4 ") << reply;
    forgetCommands();
  }
  tapOn("close_btn");

  info.coin = 1e6;
  me.buySetPack(70005, 2);
  me.buySetPack(70007, 1);
  core::openWindow("qvwjleanwin", general);
  tapOn("item_70005");
  tapOn("btn_lean");
  // The second book is chosen while the first is still being learnt. The reply about the first
  // mustn't clear it, but the reply about the second must, so the next tap asks for a book again.
  tapOn("item_70007");
  answer(R"({"ret":0,"wjid":1,"items":"70005,1","stunt":"5,1,0|0,0,0"})");
  EXPECT_EQ(outcomeOf("btn_lean"), "s_wjstu_xuexi&wjid=1&itemid=70007 ");
  answer(R"({"ret":0,"wjid":1,"stunt":"5,1,0|7,1,0"})");
  EXPECT_EQ(outcomeOf("btn_lean"), told("qv_ac_603")) << "what he has learnt is laid aside";
}

TEST_F(GeneralsGrowthTest, ALateAdvancementDoesNotCallHimBack) {
  const generals::General general = recruit(1, 11011, R"({"xing":5})");
  me.buySetPack(20000, 10);
  // Earlier messages are taken away first, so that only a change of page caused by this reply
  // counts.
  const auto leadsToTheRoster = [this](int id) {
    sent();
    answer(R"({"ret":0,"is":"true","xing":0,"newitemid":11012,"id":)" + std::to_string(id) + "}");
    return !sentOf({"open_mainwindow"}).empty();
  };
  strengthen(general, "tab1");
  tapOn("btn_jinjie");
  core::openPage("mainwin");
  EXPECT_FALSE(leadsToTheRoster(1));

  // The reply has set his stars to 0, and without five of them the second advancement would be
  // refused before it was sent.
  general->xing = 5;
  strengthen(general, "tab1");
  tapOn("btn_jinjie");
  EXPECT_TRUE(leadsToTheRoster(1));
}

TEST_F(GeneralsGrowthTest, SeclusionChecksTheFeeBeforeTheTacticAndDropsTheLastBook) {
  const auto& tactics = model::WarSkillLibQV::getInstance();
  // The tactic is fetched before the command and read again after it, so the reply has to change
  // this very object.
  const auto fire = tactics.getById(110101);
  me.buySetPack(20211, 1);
  stage.add(generals::seclusionTab());
  EXPECT_EQ(outcomeOf("btn_train"), told("qv_ac_347"));
  tapOn("text_info");  // the book's name
  // The fee is refused first, although the tactic is missing too. Choosing gold settles the fee
  // with the 500, and only then does the missing tactic show.
  info.money = 500;
  EXPECT_EQ(outcomeOf("btn_train"), told("qv_ac_39"));
  tapOn("btn_gold");
  EXPECT_EQ(outcomeOf("btn_train"), told("qv_ac_348"));

  tactics.getById(110100)->curId = 110101;
  EXPECT_EQ(outcomeOf("btn_train"), "bgxl&t=1&itemid=20211 ");
  answer(R"({"ret":0,"itemid":20211,"needmoney":30,"addsld":9000})");
  EXPECT_EQ(std::tie(fire->shuliandu, info.money), std::tuple(9000, 470));
  EXPECT_EQ(sentOf({"JinengUpTip"}), "JinengUpTip ");
  // The only book is spent, so all three texts are empty and just the space after each remains.
  EXPECT_EQ(texts({"text_title", "text_gold", "text_level"}), "   ");
}

}  // namespace
