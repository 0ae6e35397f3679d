/*
 * Drives the cultivation page by touch with no server behind it. A test puts the player's state in
 * place, opens the page, taps or drags, and then reads the captions, marks, toasts and queued
 * commands. A reply exists just where a test passes one to answer(), so a command stays pending
 * until then. Level changes made while the page is open are mostly announced with an event, since
 * the page is not told otherwise.
 */
#include "core/home_events.h"
#include "features/cultivation/commands.h"
#include "fixture.h"
#include "ui/blocks/skill_tile.h"

namespace {

using namespace std::chrono_literals;

struct CultivationPageTest : CultivationFixture {
  CultivationPageTest() {
    info.level = 14;
    info.zhenqi_max = 100;
  }

  display::Point middleOf(std::string_view id) {
    const display::Rect place = placeOf(named(stage, id));
    return {place.x + place.width / 2, place.y + place.height / 2};
  }

  // The finger stays down over `to`.
  void dragOver(std::string_view from, std::string_view to, int steps = 4) {
    // Both middles are measured before the press, so nothing the press changes on the page can
    // bend the path.
    const display::Point start = middleOf(from), end = middleOf(to);
    press(start.x, start.y);
    // Starts at 1 and ends at `steps`, so the last move lands exactly on `to`: with four steps
    // over 200 units the finger stops at 50, 100, 150 and 200.
    for (int step = 1; step <= steps; ++step)
      moveTo(start.x + (end.x - start.x) * step / steps,
             start.y + (end.y - start.y) * step / steps);
  }

  // Old commands are forgotten first, so an empty result means that this very drop was refused.
  std::string dropped(std::string_view from, std::string_view to) {
    forgetCommands();
    dragOver(from, to);
    release();
    return commands();
  }

  ui::IconSkillQV& tileIn(std::string_view box) {
    // The tile is taken to be the last child of its box. The cast to a reference throws if
    // something else lies there, and the box must not be empty.
    return dynamic_cast<ui::IconSkillQV&>(*named<display::Container>(stage, box).children().back());
  }

  bool marked(std::string_view mark) {
    // A mark's container stays on the page and is filled or emptied, so its children are counted
    // here instead of asking shows().
    return !named<display::Container>(stage, mark).children().empty();
  }

  void openInsight() {
    openThePage();
    tapOn("tab2");
    // The ids are pairs of attribute and points: attribute 1 has 49 and attribute 3 has 149. Two
    // points are free, and 11 of at most 20 fruits are eaten.
    answer(R"({"ret":0,"ids":"1,49,3,149","xf":2,"max":20,"currnum":11})");
  }
};

TEST_F(CultivationPageTest, TheMeridiansOpenAtLevelSevenAndCarryTwoMarks) {
  info.level = 6;
  // Equals zhenqi_max from the constructor, which is what fills the badge.
  info.zhenqi_value = 100;
  info.is7Hint = 1;
  openThePage();
  // Opening the page uses up the hint, yet the red mark is still there below.
  EXPECT_EQ(info.is7Hint, 0);
  EXPECT_EQ(outcomeOf("tab3"), toast("qv_ac_365"));
  EXPECT_TRUE(marked("red_mark") && marked("full_badge") && shows("tactic_1"));

  info.level = 7;
  info.jingmai_1 = 20;
  info.jingmai_1_pinjie = 3;
  info.jingmai_2 = 3;
  info.jingmai_2_pinjie = 2;
  tapOn("tab3");
  EXPECT_EQ(texts({"text_add_jm1", "text_add_jm2", "text_pj_jm3"}), "统帅+115 武力+16 零阶 ");
  core::send(core::LILIAN_MAN_REMOVE_TIP);
  EXPECT_FALSE(marked("red_mark") || marked("full_badge"));
}

TEST_F(CultivationPageTest, OnlyALearnedUnplacedTacticDropsAndOnlyOnAnOpenSlot) {
  learn(101101, 1);
  learn(101203);
  learn(101301);  // its slot is locked below level 15
  openThePage();
  EXPECT_EQ(texts({"caption_1", "caption_2", "caption_3"}), "拔剑出鞘 虚位以待 22级开启 ");
  // The refusals in turn: a tactic already placed, a locked tactic, a locked slot, a target that
  // is no slot, and a drag that starts from a slot.
  EXPECT_EQ(dropped("tactic_1", "slot_2") + dropped("tactic_3", "slot_2") +
                dropped("tactic_2", "slot_3") + dropped("tactic_2", "tab1") +
                dropped("slot_1", "slot_2"),
            "");
  tapOn("tactic_3");
  EXPECT_TRUE(opened.empty());

  // The first slot is taken, and a drop there replaces its tactic. The reply names the newcomer in
  // jid and the displaced one in rid.
  dragOver("tactic_2", "slot_1");
  EXPECT_TRUE(shows("dragged") && shows("light_1") && !shows("light_2"));
  release();
  EXPECT_FALSE(shows("dragged") || shows("light_1"));
  EXPECT_EQ(commands(), "s_jn_add&p=1&id=1101203 ");
  answer(R"({"ret":0,"p":1,"jid":101203,"rid":101101})");
  EXPECT_EQ(texts({"caption_1"}), "快意恩仇 ");
  EXPECT_EQ(outcomeOf("slot_1"), "s_jn_off&id=1101203 ");
}

TEST_F(CultivationPageTest, NeitherTwoFingersNorASlowDragAreATap) {
  learn(101101);
  openThePage();
  const display::Point at = middleOf("tactic_1");
  press(at.x, at.y, 0);
  press(at.x, at.y, 1);
  const platform::TouchInput both[] = {{0, platform::TouchPhase::Ended, at.x, at.y},
                                       {1, platform::TouchPhase::Ended, at.x, at.y}};
  // Both fingers lift in one batch, so neither ends as the last single touch of a tap.
  stage.touch(both);
  EXPECT_TRUE(opened.empty());

  // With a thousand steps each move is tiny. The way must add up from the press, or this would
  // pass for a tap.
  dragOver("tactic_1", "tactic_2", 1000);
  release();
  EXPECT_TRUE(opened.empty());
  tapOn("tactic_1");
  EXPECT_TRUE(dialog("qvbingfaleveupwin"));
}

TEST_F(CultivationPageTest, ADragOutlastsANewLevelAndACancelledOneLeavesNothing) {
  learn(101101);
  openThePage();
  dragOver("tactic_1", "slot_2");
  stage.cancelTouches();
  EXPECT_FALSE(shows("dragged") || shows("light_2"));
  EXPECT_EQ(commands(), "");

  dragOver("tactic_1", "slot_2");
  // Level 22 opens the third slot while the finger is down. The drag must survive the refresh and
  // find the new slot on release.
  info.level = 22;
  core::send(core::LEVEL_UP);
  pass(100ms);
  moveTo(middleOf("slot_3").x, middleOf("slot_3").y);
  release();
  EXPECT_EQ(commands(), "s_jn_add&p=3&id=1101101 ");
}

TEST_F(CultivationPageTest, TheHandGuidesAtEachFillUntilOneFindsAPlacedTactic) {
  info.level = 5;
  learn(101101);
  openThePage();
  // While the hand is showing, a drag sends nothing.
  EXPECT_EQ(dropped("tactic_1", "slot_1"), "");
  pass(2s);
  core::send(core::LEVEL_UP);  // the guide begins anew
  // Five seconds after opening the hand is still there, because the event restarted its time; it
  // goes between three and four seconds after the last start.
  pass(3s);
  EXPECT_TRUE(shows("hand"));
  pass(1s);
  EXPECT_FALSE(shows("hand"));

  dragOver("tactic_1", "slot_1");
  // Here the event starts the guide again, and that drops the drag under way, unlike in the test
  // before.
  core::send(core::LEVEL_UP);
  EXPECT_FALSE(shows("dragged") || shows("light_1"));
  release();
  pass(4s);
  EXPECT_EQ(dropped("tactic_1", "slot_1"), "s_jn_add&p=1&id=1101101 ");
  answer(R"({"ret":0,"p":1,"jid":101101})");
  core::send(core::LEVEL_UP);
  EXPECT_FALSE(shows("hand"));
}

TEST_F(CultivationPageTest, TheKindsShareTheSlotsAndATwiceListedStrategyHasOneTile) {
  info.level = 28;
  learn(120101, 6);
  learn(110101);
  // Listed twice on purpose: a second tile would push the count past strategy_8 below.
  model::WarSkillLibQV::getInstance().hasLeanList = {120101, 120101};
  openThePage();
  tapOn("tab1");
  EXPECT_TRUE(shows("strategy_14") && !shows("strategy_15"));
  dragOver("strategy_1", "slot_5");
  EXPECT_EQ(named(stage, "slot_5").alpha(), 0.5);
  release();
  EXPECT_EQ(commands(), "s_jn_add2&p=5&id=1110101 ");

  tapOn("kind_3");
  EXPECT_TRUE(shows("strategy_8") && !shows("strategy_9"));
  // The sixth slot was filled by a tactic of another kind than the one shown first, so the slots
  // do not change with the kind.
  EXPECT_EQ(texts({"caption_6", "caption_7"}), "鹤翼阵 36级开启 ");
  EXPECT_EQ(outcomeOf("slot_6"), "s_jn_off&id=1120101 ");
  answer(R"({"ret":0,"jid":120101})");
  EXPECT_FALSE(shownAs(named(stage, "slot_6"), "icon"));
  tapOn("strategy_2");
  EXPECT_TRUE(dialog("qvbingfaleanwin"));
}

TEST_F(CultivationPageTest, TheMarkNeedsSpareProficiencyAndTellsTheBar) {
  learn(101101)->shuliandu = 500;
  // Exactly the proficiency asked for, which is not enough for the mark: there must be more.
  learn(101201)->shuliandu = core::toInteger(skill(101201)->proficiency);
  learn(101309)->shuliandu = 500;
  openThePage();
  EXPECT_TRUE(tileIn("tactic_1").is_up_state);
  EXPECT_FALSE(tileIn("tactic_2").is_up_state || tileIn("tactic_3").is_up_state);
  // Visits both tabs before the replies come; the events counted in twos below depend on it.
  tapOn("tab1");
  tapOn("tab0");

  cultivation::skill_up(1);
  answer(R"({"ret":0,"id":1,"jid":101102,"old":101101,"needsld":120})");
  EXPECT_EQ(sentOf({"JinengUpTip", "JinengTip_remove"}), "JinengUpTip JinengUpTip ");  // a tab each
  cultivation::skill_up(1);
  answer(R"({"ret":0,"id":1,"jid":101103,"old":101102,"needsld":240})");
  EXPECT_EQ(sentOf({"JinengUpTip", "JinengTip_remove"}), "JinengTip_remove JinengTip_remove ");
  // The tile must follow to the new record after two raises, not keep the one it was built with.
  EXPECT_EQ(tileIn("tactic_1").skilldata, skill(101103));
}

TEST_F(CultivationPageTest, EveryTacticHasAPictureAndAnyOtherAStandIn) {
  for (const auto& [id, each] : model::WarSkillLibQV::getInstance().list)
    ASSERT_TRUE(art.getTexture("skillicon", each->icon)) << id;
  EXPECT_TRUE(ui::skillPicture("none"));
}

TEST_F(CultivationPageTest, PendingPointsWaitForTheirConfirmation) {
  openInsight();
  EXPECT_EQ(outcomeOf("compt_8"), "");
  tapOn("jia_btn1");
  EXPECT_EQ(texts({"jichu_1", "zizhi_1", "jichu_2", "zizhi_3"}), "统帅:50 机缘+0 武力:0 悟性+2 ");
  EXPECT_EQ(outcomeOf("compt_8"), "xf_add&ids=1,1,2,0,3,0,4,0 ");
  // These taps fall while the confirmation is unanswered and must neither change the points nor
  // send anything.
  for (const char* button : {"jia_btn2", "compt_7", "compt_8"}) tapOn(button);
  answer(R"({"ret":1})");
  // A refusal keeps the pending point: 49 + 1 is shown as 50, and 2 - 1 leaves one to place.
  EXPECT_EQ(commands() + texts({"jichu_1", "compt_6"}), "统帅:50 领悟点：1 ");

  tapOn("jia_btn2");
  EXPECT_EQ(outcomeOf("jia_btn2"), toast("qv_ac_364"));
  tapOn("compt_7");
  tapOn("jia_btn1");
  tapOn("compt_8");
  answer(R"({"ret":0,"ids":"1,1,2,0,3,0,4,0","xfjd":"1,50,2,0,3,149,4,0"})");
  // Fifty points make one step of aptitude. It stayed at +0 while the fiftieth was pending and
  // becomes +1 once the reply's totals confirm it.
  EXPECT_EQ(texts({"jichu_1", "zizhi_1", "compt_6"}), "统帅:50 机缘+1 领悟点：1 ");
}

TEST_F(CultivationPageTest, FruitIsEatenWithinTheBagAndTheCap) {
  me.buySetPack(21105, 9);
  openInsight();
  EXPECT_EQ(outcomeOf("compt_11"), toast("qv_ac_93"));
  // Adds to the nine, making ten. The bag now suffices, but 11 + 10 = 21 passes the cap of 20, so
  // the toast differs.
  me.buySetPack(21105, 1);
  EXPECT_EQ(outcomeOf("compt_11"), toast("qv_ac_359"));
  EXPECT_EQ(outcomeOf("compt_10"), "use_item&itemid=21105&num=1 ");
  answer(R"({"ret":0,"count":1,"currnum":12,"max":30})");
  EXPECT_EQ(texts({"compt_6", "compt_12", "compt_13", "compt_14"}),
            "领悟点：3 现有领悟果：9 已服用：12 服用上限：30 ");
}

TEST_F(CultivationPageTest, AnInsightTabThatWasRefusedAsksAgainWhenItIsNextChosen) {
  openThePage();
  tapOn("tab2");
  answer(R"({"ret":1})");
  // Without an accepted reply the tab has no points or fruit to act on, so its buttons stay
  // silent.
  EXPECT_EQ(outcomeOf("jia_btn1") + outcomeOf("compt_10"), "");
  tapOn("tab0");
  EXPECT_EQ(outcomeOf("tab2"), "xf_open ");
  answer(R"({"ret":0,"ids":"","xf":1})");
  tapOn("tab0");
  EXPECT_EQ(outcomeOf("tab2"), "");
}

}  // namespace
