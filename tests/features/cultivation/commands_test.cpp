/*
 * Tests the cultivation commands by themselves, with no window open: what each sends, and what its
 * reply does to tactics, meridians, purse and bag. The replies are written by hand, and the events
 * sent along are compared in their order, since the pages depend on them. The last test reads the
 * table of grades instead and checks that it is consistent.
 */
#include "features/cultivation/commands.h"

#include "core/language.h"
#include "model/meridian_grades.h"
#include "support/dialog_fixture.h"

namespace {

using namespace cultivation;

struct CultivationCommandsTest : DialogFixture {
  // No window is registered. Silver and gold start at 1000 each, which the sums in the tests rely
  // on.
  CultivationCommandsTest() : DialogFixture({}) { info.coin = info.money = 1000; }
  static model::WarSkillDataQV& record(int id) {
    return *model::WarSkillLibQV::getInstance().getById(id);
  }
};

TEST_F(CultivationCommandsTest, EachHasItsQueryAndARefusalChangesNothing) {
  // A case without toast or event expects none, so any that turns up fails the test.
  const struct {
    std::function<void()> send;
    std::string query, toast{}, event{};
  } CASES[] = {{[] { skill_study(110200); }, "s_jn_xx&jid=110200", "8 学习未成，请稍后再试|"},
               {[] { skill_add(1, 205); }, "s_jn_add&p=1&id=205"},
               {[] { skill_add2(8, 206); }, "s_jn_add2&p=8&id=206"},
               {[] { skill_off(205); }, "s_jn_off&id=205"},
               {[] { skill_up(205); }, "s_jn_up&id=205", "2 银币不足|"},
               {xf_open, "xf_open", "", "GetXinfaEnd "},
               {[] { xf_add("1,0,2,3,3,0,4,0"); }, "xf_add&ids=1,0,2,3,3,0,4,0"},
               {[] { ui_use_item21105_net(10); }, "use_item&itemid=21105&num=10"},
               {[] { ui_meridian_uplv(2, 70); }, "s_meridian_uplv&t=2&xhzq=70"},
               {[] { ui_meridian_advanced(4, 1); }, "s_meridian_advanced&t=4&isuse=1", "",
                "UI_Meridian_advanced "},
               {ui_s_meridian_dantian_net, "s_meridian_dantian"}};
  for (const auto& each : CASES) {
    each.send();
    EXPECT_EQ(commands(), each.query + " ");
    // A refusal that still carries costs, a tactic and points. If a handler booked them before
    // looking at "ret", the sums after the loop would no longer be 2000 and 0.
    answer(R"({"ret":2,"jid":101101,"p":1,"xf":9,"needcoin":5,"needmoney":5})");
    EXPECT_EQ(toasts(), each.toast) << each.query;
    // Opening the xf page and advancing a meridian send their event even when refused; the others
    // stay silent.
    EXPECT_EQ(
        sentOf({"GetXinfaEnd", "UI_Meridian_advanced", "HeadCountChange", "GetNewWarEffctData"}),
        each.event);
  }
  EXPECT_EQ(info.coin + info.money, 2000);
  EXPECT_EQ(record(101101).place + info.xfleft, 0);
}

TEST_F(CultivationCommandsTest, SlotsChangeAndTheFightIsToldWithoutThePage) {
  const auto events = [this] {
    return sentOf({"offSkillSucess", "addSkillSucess", "addSkillSucess2", "GetNewWarEffctData"});
  };
  skill_add(1, 7);
  // With "rid" 0 the slot was free, so no tactic is reported as taken off.
  answer(R"({"ret":0,"p":1,"jid":101105,"rid":0})");
  EXPECT_EQ(events(), "addSkillSucess GetNewWarEffctData ");
  skill_add(1, 8);
  // Now 101105 has to make way, and its leaving is told before the arrival of the new one.
  answer(R"({"ret":0,"p":1,"jid":101502,"rid":101105})");
  EXPECT_EQ(events(), "offSkillSucess addSkillSucess GetNewWarEffctData ");
  EXPECT_EQ(record(101105).place, 0);
  EXPECT_EQ(record(101502).place, 1);

  skill_add(1, 7);  // this time the reply doesn't name the one that makes way
  // Without "rid" the one in slot 1 has to be found in the client's own records, with the same
  // result as above.
  answer(R"({"ret":0,"p":1,"jid":101105})");
  EXPECT_EQ(events(), "offSkillSucess addSkillSucess GetNewWarEffctData ");
  EXPECT_EQ(std::pair(record(101502).place, record(101105).place), std::pair(0, 1));

  skill_add2(6, 9);
  answer(R"({"ret":0,"p":6,"jid":110101})");
  EXPECT_EQ(events(), "addSkillSucess2 GetNewWarEffctData ");
  skill_off(9);
  // The reply names no slot, only the tactic, whose place goes back to 0.
  answer(R"({"ret":0,"jid":110101})");
  EXPECT_EQ(events(), "offSkillSucess GetNewWarEffctData ");
  EXPECT_EQ(record(110101).place, 0);
}

TEST_F(CultivationCommandsTest, ARaisedTacticTakesOverSlotAndSpareProficiency) {
  me.buySetPack(21130, 7);
  record(101109).SeverId = 5;
  record(101109).place = 3;
  record(101109).shuliandu = 90;
  skill_up(5);
  // The new record takes slot 3, the id 6 from the reply and the spare proficiency, 90 - 60 = 30,
  // while the old one is emptied. Five of the seven notes go, and 300 of 1000 silver.
  answer(
      R"({"ret":0,"id":6,"jid":101110,"old":101109,"needsld":60,"needcoin":300,"needpack":"21130,5"})");
  const auto stateOf = [](int id) {
    return std::array{record(id).SeverId, record(id).place, record(id).shuliandu};
  };
  EXPECT_EQ(stateOf(101110), (std::array{6, 3, 30}));
  EXPECT_EQ(stateOf(101109), (std::array{0, 0, 0}));
  // The record 101100 keeps track of which level is the current one.
  EXPECT_EQ(record(101100).curId, 101110);
  EXPECT_EQ(info.coin, 700);
  EXPECT_EQ(me.getPackCount(21130), 2);

  skill_up(6);  // of a tactic that the table lacks, the costs still count
  answer(R"({"ret":0,"id":6,"jid":7,"old":6,"needcoin":100})");
  EXPECT_EQ(info.coin, 600);
}

TEST_F(CultivationCommandsTest, AnInjectionAddsExperienceOrALevel) {
  info.zhenqi_value = info.zhenqi_max = 100;
  // An injection of nothing succeeds too, but must not send the tip.
  ui_meridian_uplv(2, 0);
  answer(R"({"ret":0,"type":2,"needzq":0})");
  EXPECT_EQ(sentOf({"LilianManReMoveTip"}), "");
  ui_meridian_uplv(2, 40);
  // Without "maxexp" the 40 are added as experience, and the level stays.
  answer(R"({"ret":0,"type":2,"needzq":40,"needcoin":400,"zhanli":77})");
  EXPECT_EQ(sentOf({"HeadCountChange", "LilianManReMoveTip", "UI_Meridian_uplv"}),
            "HeadCountChange LilianManReMoveTip UI_Meridian_uplv ");
  EXPECT_EQ(info.jingmai_2_exp, 40);
  EXPECT_EQ(info.zhanli, 77);

  ui_meridian_uplv(2, 60);
  // Here "maxexp" tells of a new level, so the experience starts again at 0. The 90 taken are more
  // than the 60 left, and the store stops at 0 instead of -30.
  answer(R"({"ret":0,"type":2,"needzq":90,"maxexp":200})");
  EXPECT_EQ((std::array{info.jingmai_2, info.jingmai_2_exp, info.jingmai_2_maxexp}),
            (std::array{1.0, 0.0, 200.0}));
  EXPECT_EQ(info.zhenqi_value, 0);
}

TEST_F(CultivationCommandsTest, AFailedAdvanceCostsOnePieceOfEachItem) {
  me.buySetPack(21109, 4);
  info.jingmai_3_pinjie = 5;
  ui_meridian_advanced(3, 0);
  // With "ret" 0 the command went through, but the grade falls from 5 to 4, and that is how a
  // failed advance is recognised. Of four pieces three remain; taking the 3 in "needitems" as the
  // amount would leave one.
  answer(R"({"ret":0,"type":3,"pinjie":4,"needmoney":0,"needitems":"21109,3"})");
  EXPECT_EQ(toasts(), "8 " + core::Language::getstr("qv_ac_80") + "|");
  EXPECT_EQ(info.jingmai_3_pinjie, 4);
  EXPECT_EQ(me.getPackCount(21109), 3);
}

TEST_F(CultivationCommandsTest, TheGradesRiseInBonusAndPriceAndTellTheirTrueChance) {
  const auto& grades = model::JingMaiLibQV::getInstance();
  EXPECT_FALSE(grades.getData(21));
  // Each grade is compared with the next, so row 20 is covered as the last one and row 21 must not
  // exist.
  for (int grade = 0; grade < 20; ++grade) {
    const auto row = grades.getData(grade), next = grades.getData(grade + 1);
    ASSERT_TRUE(row && next) << grade;
    EXPECT_TRUE(row->per < next->per && row->cost < next->cost &&
                row->money_number < next->money_number && row->per_success > next->per_success)
        << grade;
    // The chance in the text must be the number that the row holds, or the player would read a
    // wrong one.
    EXPECT_TRUE(row->txt_success.ends_with(std::to_string(row->per_success) + "%"));
    EXPECT_TRUE(model::ItemLib::getInstance().getItem(row->item));
  }
}

}  // namespace
