/*
 * Tests the cultivation dialogs: which check speaks first when several things are missing, what a
 * tap sends, and when a dialog closes. Most tests run through a table of cases, setting the
 * player's values anew, opening the window and comparing texts and outcome. Others answer by hand,
 * to see what a dialog does while its command is under way and after the reply. The server's part
 * is played by these answers, so nothing changes in the model until one is given.
 */
#include <set>

#include "features/cultivation/commands.h"
#include "features/smithy/commands.h"
#include "fixture.h"
#include "ui/widgets/button.h"

namespace {

using CultivationDialogsTest = CultivationFixture;
using cultivation::TacticBook;

TEST_F(CultivationDialogsTest, ALevelUpChecksProficiencySilverTopAndNotesInThisOrder) {
  // Most amounts lie right at a limit: 399 and 400 proficiency, 15999 and 16000 silver. The first
  // row also lacks the silver, yet hears about proficiency. The tactic 101110 is at the top and
  // says so although he has nothing at all.
  const struct {
    int id, proficiency, coin, notes;
    std::string outcome;
  } CASES[] = {{101103, 399, 0, 0, toast("qv_ac_351")},
               {101103, 400, 15'999, 0, toast("qv_ac_92")},
               {101103, 400, 16'000, 0, "s_jn_up&id=1101103 "},
               {101110, 0, 0, 0, toast("qv_ac_352")},
               {101109, 0, 100'000, 4, toast("qv_ac_93")},
               {101109, 0, 100'000, 1, "s_jn_up&id=1101109 "}};
  for (const auto& each : CASES) {
    learn(each.id)->shuliandu = each.proficiency;
    info.coin = each.coin;
    // The notes add up over the rows: 4 are too few, and the 1 of the last row makes the 5 that
    // are needed.
    if (each.notes) me.buySetPack(21130, each.notes);
    core::openWindow("qvbingfaleveupwin", skill(each.id));
    EXPECT_EQ(shows("item"), each.id == 101109);
    EXPECT_EQ(outcomeOf("up_btn"), each.outcome);
    // The dialog closes only when the command is sent; after a refusal it stays for another try.
    EXPECT_EQ(dialog("qvbingfaleveupwin") == nullptr, each.outcome.starts_with("s_jn_up"));
  }
}

TEST_F(CultivationDialogsTest, LearningTakesTheBookAndTheAptitudes) {
  // The first number of study_ask is the 悟性 needed, so with 25 of 30 the note tells of 5 missing.
  skill(120200)->study_ask = "30,0,0,0";
  info.wuxing = 25;
  core::openWindow("qvbingfaleanwin", TacticBook{skill(120200)});
  EXPECT_EQ(texts({"book_text", "note_text"}),
            "缺《锋矢阵图》，可用阵图残片兑换 尚缺5点悟性,服丹或领悟皆可补足 ");
  EXPECT_EQ(outcomeOf("learn_btn"), "8 行囊中没有《锋矢阵图》|");
  // The book is looked for first. Now that he has it, the missing aptitude is what he hears about.
  stack(20226, 1);
  EXPECT_EQ(outcomeOf("learn_btn"), toast("qv_ac_350"));
  info.wuxing = 30;
  EXPECT_EQ(outcomeOf("learn_btn"), "s_jn_xx&jid=120200 ");
  // The book named in "needmj" is taken from the bag, and the base record points to the first
  // level learned.
  answer(R"({"ret":0,"jid":120201,"id":44,"needmj":20226})");
  EXPECT_FALSE(dialog("qvbingfaleanwin"));
  EXPECT_EQ(skill(120200)->curId, 120201);
  EXPECT_EQ(me.getPackCount(20226), 0);
}

TEST_F(CultivationDialogsTest, ABookIsSoldOrTakenApartAfterItsDialogHasClosed) {
  // An empty command stands for a book without this button. Whether the tactic is learned decides
  // only the label of learn_btn.
  const struct {
    int book;
    model::WarSkillLibQV::Skill tactic;
    std::string learn, command;
  } CASES[] = {{20212, skill(110200), "学习", ""},
               {20211, learn(110101), "修炼", "s_item_sell&itemid=20211&count=3 "},
               {20226, skill(120200), "学习", "s_fenjie&itemid=20226 "},
               {20225, learn(120101), "修炼", "s_fenjie&itemid=20225 "}};
  for (const auto& each : CASES) {
    core::openWindow("qvbingfaleanwin", TacticBook{each.tactic, stack(each.book, 3)});
    EXPECT_EQ(named<ui::BrelNewButton>(stage, "learn_btn").text(), each.learn);
    ASSERT_EQ(shows("fenjie_btn"), !each.command.empty());
    if (each.command.empty()) continue;
    tapOn("fenjie_btn");
    EXPECT_FALSE(dialog("qvbingfaleanwin"));
    // Throws away the closed dialog before the confirmation is tapped, so the confirmation can't
    // lean on anything that belonged to it.
    toolkit.emptyBin();
    EXPECT_EQ(outcomeOf("ok_btn"), each.command);
  }
}

TEST_F(CultivationDialogsTest, TheBookOfALearnedTacticLeadsToTheSmithy) {
  const auto book = stack(20211, 1);
  core::WindowRequest page;
  const auto noting =
      bus.addEventListener(core::OPEN_MAINWINDOW, [&](const auto& request) { page = request; });
  core::openWindow("qvbingfaleanwin", TacticBook{learn(110101), book});
  EXPECT_EQ(outcomeOf("learn_btn"), "");
  EXPECT_FALSE(dialog("qvbingfaleanwin"));
  // Has to hold before the cast, which would throw if no page had been asked for.
  ASSERT_EQ(page.windowName, "qvronglianwin");
  const auto training = std::any_cast<smithy::SmithyRequest>(page.data);
  EXPECT_EQ(training.sdata, book);
  EXPECT_EQ(training.index, 2);
}

TEST_F(CultivationDialogsTest, AnInjectionFillsOneLevelAtMostAndWaitsOnlyForItsReply) {
  // The meridian is as high as the player himself, which blocks the injection, but only after the
  // store and the silver have been checked.
  info.jingmai_2 = info.level = 9;
  info.jingmai_2_exp = 900;
  info.jingmai_2_maxexp = 1000;
  // The level lacks 1000 - 900 = 100, at ten silver each, so 999 is one short.
  info.coin = 999;
  core::openWindow("qvzhenqiwin", std::string("2"));
  EXPECT_EQ(outcomeOf("btn_zhuru"), toast("qv_ac_687"));
  info.zhenqi_value = 500;
  EXPECT_EQ(outcomeOf("btn_zhuru"), toast("qv_ac_230"));
  info.coin = 1000;
  EXPECT_EQ(outcomeOf("btn_zhuru"), "8 " + core::Language::getstr("qv_ac_688") + "9|");
  info.level = 10;

  // The first tap gets lost, so no reply will ever come for it. The window must not wait for one:
  // the next tap sends, and only the one after that is held back.
  dropsCommands = true;
  tapOn("btn_zhuru");
  dropsCommands = false;
  tapOn("btn_zhuru");
  tapOn("btn_zhuru");
  EXPECT_EQ(commands(), "s_meridian_uplv&t=2&xhzq=100 ");
  // A refusal ends the waiting as well, so the same tap works again.
  answer(R"({"ret":1})");
  tapOn("btn_zhuru");
  // The full level turns the bar to 0/1100. Of the 500 in store 400 are left, fewer than the 1100
  // now missing, so all of them can go in for 4000 silver.
  answer(R"({"ret":0,"type":2,"needzq":100,"maxexp":1100})");
  EXPECT_EQ(texts({"text_cur_level", "text_next_gain", "text_exp", "text_needcoin"}),
            "Lv.10 +55 0/1100 4000 ");
  info.level = 11;
  info.coin = 4000;
  tapOn("btn_zhuru");
  EXPECT_EQ(commands(), "s_meridian_uplv&t=2&xhzq=400 ");
}

TEST_F(CultivationDialogsTest, ALevelOfAnotherMeridianDoesNotRunThisBarFull) {
  info.jingmai_2_exp = 900;
  info.jingmai_2_maxexp = 1000;
  core::openWindow("qvzhenqiwin", std::string("2"));
  // Lets the bar come to rest, so that its width can be compared later.
  pass(std::chrono::seconds{2});
  const double width = named(stage, "img_exp").width();
  cultivation::ui_meridian_uplv(1, 5);
  answer(R"({"ret":0,"type":1,"needzq":5,"maxexp":1100})");
  pass(std::chrono::seconds{2});
  EXPECT_EQ(named(stage, "img_exp").width(), width);  // after a new level it stays empty
}

TEST_F(CultivationDialogsTest, AnAdvanceIsPaidWithSilverAndTheMaterialOrGold) {
  // The first meridian is at the top grade and the third at -1, so neither can advance, but only
  // the first says why.
  info.jingmai_1_pinjie = 20;
  info.jingmai_3_pinjie = -1;
  core::openWindow("qvjingmaijinwin");
  EXPECT_EQ(texts({"text_nextjie"}), "??阶 ");
  EXPECT_EQ(outcomeOf("btn_jingjie"), toast("qv_ac_438"));
  tapOn("tab2");
  EXPECT_EQ(outcomeOf("btn_jingjie") + texts({"text_needitem", "text_needcion"}), "0/1 0 ");

  // The tabs count from 0, so tab1 is the meridian that the command calls t=2.
  tapOn("tab1");
  EXPECT_EQ(outcomeOf("btn_jingjie"), toast("qv_ac_230"));
  info.coin = 2000;
  EXPECT_EQ(outcomeOf("btn_jingjie"), toast("qv_ac_439"));
  stack(21109, 1);
  EXPECT_EQ(outcomeOf("btn_jingjie"), "s_meridian_advanced&t=2&isuse=0 ");
  answer(R"({"ret":1})");
  // With the tick he pays in gold, even though the material is still in the bag after the refusal.
  tapOn("btnSelect_2");
  EXPECT_EQ(outcomeOf("btn_jingjie"), toast("qv_ac_2"));
  info.money = 20;
  EXPECT_EQ(outcomeOf("btn_jingjie"), "s_meridian_advanced&t=2&isuse=1 ");
}

TEST_F(CultivationDialogsTest, TheNextGradeIsPaidOnlyOnceItsPriceHasBeenSeen) {
  info.coin = info.money = 1'000'000;
  stack(21109, 9);
  core::openWindow("qvjingmaijinwin");
  // The first tap sends. The tick and the second tap come before the reply, when the price of the
  // next grade is still unknown, so nothing more goes out.
  tapOn("btn_jingjie");
  tapOn("btnSelect_2");
  tapOn("btn_jingjie");
  EXPECT_EQ(commands(), "s_meridian_advanced&t=1&isuse=0 ") << "nobody knows the next price yet";
  answer(R"({"ret":0,"type":1,"pinjie":1,"needcoin":1000})");
  // Too early even after the reply, since the price has only just changed; half a second later the
  // same tap counts.
  tapOn("btn_jingjie");
  EXPECT_EQ(commands(), "");
  pass(std::chrono::milliseconds{500});
  tapOn("btn_jingjie");
  EXPECT_EQ(commands(), "s_meridian_advanced&t=1&isuse=1 ");
}

TEST_F(CultivationDialogsTest, TheCommonBonusFollowsTheLowestGrade) {
  // Three meridians stay at 20, so the third alone is the lowest and sets the bonus. At 3 none is
  // active yet and grade 4 comes next; at 20 there is no next one, hence the question marks.
  info.jingmai_1_pinjie = info.jingmai_2_pinjie = info.jingmai_4_pinjie = 20;
  const std::pair<int, const char*> CASES[] = {
      {3, "智力+0 气血+0% 尚未激活 政治+15 气血+4% 四脉皆达4阶 "},
      {11, "智力+250 气血+17% 四脉皆达11阶 政治+305 气血+20% 四脉皆达12阶 "},
      {20, "智力+925 气血+50% 四脉皆达20阶 政治+? 气血+? 尚未激活 "}};
  for (const auto& [lowest, lines] : CASES) {
    info.jingmai_3_pinjie = lowest;
    // The window gets 1 in the middle case, and only there btn_tisheng is hidden.
    core::openWindow("guantongbamaiAlert", lowest == 11 ? 1 : 0);
    EXPECT_EQ(texts({"zhili_text", "qixue_text", "jihuo_text1", "naili1_text", "qixue1_text",
                     "jihuo_text2"}),
              lines);
    EXPECT_EQ(shows("btn_tisheng"), lowest != 11);
  }
}

TEST_F(CultivationDialogsTest, TemperingChecksTheGoldBeforeTheTop) {
  // The last two rows are at the top cap of 300000, where 849 gold still brings the message about
  // gold. Only with 850 does he learn that nothing is left to raise.
  const struct {
    int cap, gold;
    std::string shown, outcome;
  } CASES[] = {{30'000, 150, "50000 150 ", "s_meridian_dantian "},
               {180'000, 550, "300000 550 ", "s_meridian_dantian "},
               {300'000, 849, "- 850 ", toast("qv_ac_2")},
               {300'000, 850, "- 850 ", toast("qv_ac_396")}};
  for (const auto& each : CASES) {
    info.zhenqi_max = each.cap;
    info.money = each.gold;
    core::openWindow("qvcuilian");
    EXPECT_EQ(texts({"text_nextzhenqi", "text_needmony"}), each.shown);
    EXPECT_EQ(outcomeOf("btn_cuilian"), each.outcome);
  }
}

TEST_F(CultivationDialogsTest, APillLeadsOnWhileUsesAreLeft) {
  const struct {
    int pill, used;
    const char* next;
    bool stays;
  } CASES[] = {{20001, 5, nullptr, true},
               {20002, 6, "danyaozizhixiaoguoAlert", false},
               {20003, 4, "danyaozizhiAlert", false},
               {20004, 6, nullptr, true},
               {20012, 15, nullptr, false},
               {20014, 14, "danyaoduibiAlert", false}};
  for (const auto& each : CASES) {
    // All counters get the same number, so it's the pill alone that decides which limit applies.
    info.dan_zizhi = info.dan_yijin = info.dan_huangu = info.dan_dabuwan = info.dan_huntianwan =
        each.used;
    core::openWindow("danyaoAlert", stack(each.pill, 1));
    tapOn("btn_shiyong");
    EXPECT_EQ(toasts(), each.next ? "" : toast("qv_ac_193")) << each.pill;
    EXPECT_EQ(dialog("danyaoAlert") != nullptr, each.stays) << each.pill;
    if (!each.next) continue;
    ASSERT_TRUE(dialog(each.next)) << each.pill;
    // Closed by hand, so that the next row doesn't find it open.
    dialog(each.next)->hide();
  }
}

// The ids are pairs of row and amount. For 20003 two points have to be given: a third press has no
// effect, and a single point isn't enough. If both go to one row, the others follow with 0; if
// they are split, only the two chosen rows are named. For 20001 one choice is enough, and the
// later one, 4, replaces the earlier 2.
TEST_F(CultivationDialogsTest, AChoiceIsSentOnceItIsComplete) {
  const struct {
    int pill;
    std::vector<const char*> presses;
    std::string ids;
  } CASES[] = {{20003, {"jia3", "jia3", "jia1"}, "3,2,1,0,2,0,4,0"},
               {20003, {"jian2", "jia4", "jia2", "jian2", "jia1"}, "1,1,4,1"},
               {20003, {"jia1"}, ""},
               {20001, {"jia2", "jian1", "jia4"}, "4,1"},
               {20002, {"jia1", "jian1"}, ""}};
  for (const auto& each : CASES) {
    const char* window = each.pill == 20003 ? "danyaozizhiAlert" : "danyaozizhixiaoguoAlert";
    core::openWindow(window, each.pill);
    for (const std::string press : each.presses) tapOn("btn_" + press);
    const std::string use =
        "use_item&itemid=" + std::to_string(each.pill) + "&ids=" + each.ids + " ";
    EXPECT_EQ(outcomeOf("btn_shiyong"), each.ids.empty() ? toast("qv_ac_397") : use);
    // An incomplete choice leaves the window open, so it has to be cancelled; a sent one closes
    // with the reply, here even a refusal.
    if (each.ids.empty())
      tapOn("btn_quxiao");
    else
      answer(R"({"ret":1})");
    EXPECT_FALSE(dialog(window));
  }
}

TEST_F(CultivationDialogsTest, AGainShowsOnlyWhenItsOwnUseHasSucceeded) {
  stack(20013, 3);
  // Opening this window already uses the pill, with no further tap.
  core::openWindow("danyaoduibiAlert", 20013);
  EXPECT_EQ(commands(), "use_item&itemid=20013 ");
  answer(R"({"ret":1})");
  EXPECT_FALSE(shows("text_num4"));
  EXPECT_EQ(texts({"shiyongcishu"}), "15 ");

  core::openWindow("danyaoduibiAlert", 20013);
  core::openWindow("danyaoduibiAlert", 20014);  // is dropped, because the first use is on its way
  // The use succeeds, but the window has been opened for another pill since, so no gain is shown.
  // It still counts: with the next one, two of 15 uses are gone and 13 remain.
  answer(R"({"ret":0,"itemid":20013})");
  EXPECT_FALSE(shows("text_num3") || shows("text_num4"));

  core::openWindow("danyaoduibiAlert", 20013);
  answer(R"({"ret":0,"itemid":20013})");
  EXPECT_EQ(texts({"text_num4", "shiyongcishu"}), "+1 13 ");
}

// The draw is random, so it's repeated until all four rows have come up. If they are equally
// likely, the chance that one is still missing after 200 draws is far below one in a billion.
TEST_F(CultivationDialogsTest, ThePillOfChanceDrawsEveryRow) {
  std::set<std::string> drawn;
  for (int use = 0; use < 200 && drawn.size() < 4; ++use) {
    core::openWindow("danyaoduibiAlert", 20004);
    // Cuts off the fixed start of the command and keeps the row with the blank at its end.
    drawn.insert(commands().substr(std::string_view("use_item&itemid=20004&ids=").size()));
    // Ends this use, as a second one is dropped while the first is on its way.
    answer(R"({"ret":1})");
  }
  EXPECT_EQ(drawn, (std::set<std::string>{"1,3,2,0,3,0,4,0 ", "2,3,1,0,3,0,4,0 ",
                                          "3,3,1,0,2,0,4,0 ", "4,3,1,0,2,0,3,0 "}));
}

}  // namespace
