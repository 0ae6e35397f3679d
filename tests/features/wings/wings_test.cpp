/*
 * Tests the wings in three ways: the dialogs with replies written by hand, the words of the skills
 * on the page, and whole stories played against the server. The tests share the wings kept in
 * WingsLib, which the dialogs read and the replies change. At the end a table lists the commands
 * and the taps that send them.
 */
#include "core/language.h"
#include "features/wings/commands.h"
#include "support/dead_ends.h"
#include "support/dialog_fixture.h"

namespace {

constexpr const char* PAGE = "qvchibangwin";
constexpr const char* ACTIVATION = "qvchibangalertwin";
constexpr const char* LEVEL_UP = "qvchibangupwin";
constexpr const char* ADVANCE = "qvchibangjinjiewin";

// Takes the number of the table and not the server's id: in the dialog tests wing(1) is the pair
// whose commands carry id=7.
wings::Wing wing(int id) {
  return model::WingsLib::getInstance().getWData(id);
}

// Leaves out the "8 " that stands before a toast in the dialog tests, so those add it themselves;
// the played tests compare without it.
std::string toastOf(const char* key) {
  return core::Language::getstr(key) + "|";
}

struct WingDialogsTest : DialogFixture {
  // Puts the same pair in place for each test, as the replies change it. basabt lists numbers and
  // values by turns, so "4,40" gives the fourth value as 40.
  WingDialogsTest() : DialogFixture({ACTIVATION, LEVEL_UP, ADVANCE}) {
    model::WingsLib::getInstance().addHTdata(reply(
        R"({"itemid":1,"id":7,"basabt":"1,10,2,20,3,30,4,40","lv":12,"stage":3,"stageid":1003})"));
  }
};

TEST_F(WingDialogsTest, AnActivationTakesAllOfItsPriceAndNamesTheWingOfTheTable) {
  core::openWindow(ACTIVATION, 3);
  // One below the price of 50'000, so the refusal shows that no part payment is taken.
  info.money = 49'999;
  tapOn("btn_queding");
  EXPECT_EQ(toasts(), "8 " + toastOf("qv_ty_tsybbz"));
  info.money = 50'000;
  tapOn("btn_queding");
  EXPECT_EQ(commands(), "z_wings_acti&id=3 ");
  // The dialog closes at the tap and does not wait for the reply.
  EXPECT_FALSE(dialog(ACTIVATION));
  answer(R"({"ret":0,"id":3,"wings":{"itemid":9,"id":8}})");
  EXPECT_EQ(sentOf({"UI_Chibang_jihuo_update"}), "");
}

TEST_F(WingDialogsTest, GoldPaysOnlyForTheMaterialThatLacks) {
  // Two are needed and one is held, so gold has to replace one, for 12.
  me.packlib_new.setOldPackData("21133,1");
  core::openWindow(LEVEL_UP, wing(1));
  EXPECT_EQ(texts({"text_arr_n_2", "text_need", "cailiaobuzu_text2"}), "武力:26 x2 12金币代替 ");
  // The first tap is refused because a material lacks and gold has not been chosen. After btn_sel
  // the same tap fails for another reason: 11 gold is one too few.
  tapOn("up_btn");
  tapOn("btn_sel");
  info.money = 11;
  tapOn("up_btn");
  EXPECT_EQ(toasts(), "8 " + toastOf("qv_ac_338") + "8 " + toastOf("qv_ac_381"));

  info.money = 12;
  tapOn("up_btn");
  EXPECT_EQ(commands(), "z_wings_uplv&id=7&t=2 ");
  // The reply takes the last material away. Now both are missing and the price doubles: 2 x 12 =
  // 24.
  answer(R"({"ret":0,"id":7,"lexp":9,"needitem":"21133,1","needmoney":12})");
  EXPECT_EQ(texts({"text_exp", "cailiaobuzu_text2"}), "9/140 24金币代替 ");

  // Called directly, because the bag is empty and the dialog would not send a payment by material.
  // The level 100 in the reply closes it.
  wings::chibang_up(7, wings::Payment::Material);
  answer(R"({"ret":0,"id":7,"lv":100,"basabt":"1,11,2,21,3,31,4,41"})");
  EXPECT_EQ(wing(1)->init_4, 41);
  EXPECT_FALSE(dialog(LEVEL_UP));
}

TEST_F(WingDialogsTest, ATryWaitsForTheReplyThatTellsWhatLacks) {
  me.packlib_new.setOldPackData("21133,2");
  info.money = 24;
  core::openWindow(LEVEL_UP, wing(1));
  tapOn("up_btn");
  tapOn("btn_sel");
  EXPECT_EQ(texts({"cailiaobuzu_text2"}), "0金币代替 ");
  // The first try has had no reply yet, so this tap sends nothing and only one command is found.
  // It carries t=1, as the material covers the whole price.
  tapOn("up_btn");
  EXPECT_EQ(commands(), "z_wings_uplv&id=7&t=1 ");
  // Both materials are gone now, so the next try is paid with gold, t=2, and the 24 held are just
  // enough.
  answer(R"({"ret":0,"id":7,"lexp":9,"needitem":"21133,2"})");
  EXPECT_EQ(texts({"cailiaobuzu_text2"}), "24金币代替 ");
  pass(std::chrono::milliseconds{500});
  tapOn("up_btn");
  EXPECT_EQ(commands(), "z_wings_uplv&id=7&t=2 ");
}

TEST_F(WingDialogsTest, AnAdvanceNeedsItsMaterialFirstAndThenFiveLevelsForEachStage) {
  core::openWindow(ADVANCE, wing(1));
  // The material is checked before the level. With 6 of item 21134 in the bag the next tap gets
  // past it and fails at level 12, since stage 3 asks for 3 x 5 = 15.
  tapOn("jinjie_btn");
  me.packlib_new.setOldPackData("21134,6");
  tapOn("jinjie_btn");
  EXPECT_EQ(toasts(), "8 " + toastOf("qv_ac_338") + "8 " + toastOf("qv_ac_380"));
  // Changes the wing held by the library, which the open dialog sees without being opened again.
  wing(1)->lv = 15;
  tapOn("jinjie_btn");
  EXPECT_EQ(commands(), "z_wings_upstage&id=7 ");
  answer(R"({"ret":0,"id":7,"sexp":12})");
  EXPECT_EQ(texts({"info_name_text", "text_exp"}), "惊鸿 12/300 ");
}

struct WingSkillsTest : DialogFixture {
  WingSkillsTest() : DialogFixture({PAGE, "qvwujiangskillinfowin"}) {}
};

TEST_F(WingSkillsTest, EachSkillThatAServerMayTeachHasItsWords) {
  // An othskiid names its tile first: "4,38001" fills skill_4. That skill has no words, so its
  // bare id is shown. In a skillid such as 101105 the end gives the level, here LV.5.
  const struct {
    const char *skillid, *othskiid, *tile, *words;
  } CASES[] = {{"0,110100", "", "skill_1", "火攻计LV.0 火借风势，对两名敌人造成90%兵法伤害。 "},
               {"0,101105", "", "skill_1", "拔剑出鞘LV.5 拔剑疾刺，对一名敌人造成170%武力伤害。 "},
               {"0", "1,37002", "skill_1", "御风 速度提高5%。 "},
               {"0", "4,38001", "skill_4", "38001  "}};
  for (const auto& [skillid, othskiid, tile, words] : CASES) {
    model::WingsLib::getInstance().addHTdata(core::Fields(
        platform::Json{{"itemid", 1}, {"id", 7}, {"skillid", skillid}, {"othskiid", othskiid}}));
    core::openPage(PAGE);
    tapOn(tile);
    pass(std::chrono::milliseconds{600});  // it unfolds
    EXPECT_EQ(texts({"text_tilet", "text_info"}), words);
    core::send(core::CLOSE_WINDOW, "qvwujiangskillinfowin");
    // Leaving the page makes the next round open it anew with its own skills.
    core::openPage("mainwin");
  }
}

struct WingsPlayedTest : PlayedFixture {
  // Walks over the server's rows and finds the client's wing by itemid, which has to exist in the
  // table. The tuples are compared whole, so a difference in one field fails the row.
  void expectTheWingsToAgree() {
    for (const core::Fields& row : serverRecord().list("zbWings")) {
      const model::WingsData& own = *wing(row.integer("itemid"));
      EXPECT_EQ(std::tuple(own.php_id, own.isuse, own.basabt(), own.lv, own.lexp, own.stageid,
                           own.sexp, own.othskiid),
                std::tuple(row.real("id"), row.integer("isuse"), row.text("basabt"),
                           row.integer("lv"), row.real("lexp"), row.integer("stageid"),
                           row.real("sexp"), row.text("othskiid")));
    }
    expectToAgreeWithTheServer();
  }
};

TEST_F(WingsPlayedTest, TheVeteranActivatesRaisesAdvancesAndWearsHisThirdPair) {
  enter();
  tap("mainwin", "btn_11");
  tap(PAGE, "cunr_3");
  // The third pair is not owned yet, so the buttons to raise and to wear it stay hidden.
  EXPECT_FALSE(shows(PAGE, "cunrt_1") || shows(PAGE, "cunrt_4"));
  tap(PAGE, "cunrt_3");
  tap(ACTIVATION, "btn_queding");
  // Empties the toasts of the activation, so that the next check sees only the refusal to advance.
  toasts();
  tap(PAGE, "cunrt_2");
  EXPECT_EQ(toasts(), toastOf("qv_ac_384"));

  tap(PAGE, "cunrt_1");
  // The limit of 90 keeps the loop from running forever if the level never rises.
  for (int tries = 0; tries < 90 && wing(3)->lv < 10; ++tries) tap(LEVEL_UP, "up_btn");
  toasts();
  // At level 10 a further try is refused until the pair has advanced.
  tap(LEVEL_UP, "up_btn");
  EXPECT_EQ(toasts(), toastOf("qv_ac_130"));
  close(LEVEL_UP);

  const std::string before = text(PAGE, "shuxing_text1");
  tap(PAGE, "cunrt_2");
  // The dialog closes when the advance succeeds, which ends the loop before its limit.
  for (int tries = 0; tries < 20 && shows(ADVANCE); ++tries) tap(ADVANCE, "jinjie_btn");
  EXPECT_EQ(text(PAGE, "cunrt_8"), "二阶10级");
  EXPECT_NE(text(PAGE, "shuxing_text1"), before);
  for (const char* tile : {"skill_1", "skill_2"}) {
    tap(PAGE, tile);
    close("qvwujiangskillinfowin");
  }

  tap(PAGE, "cunrt_4");
  // Wearing the third pair must also take off the first one.
  EXPECT_EQ(std::tuple(info().zbWings_cur_on, wing(1)->isuse), std::tuple(wing(3)->php_id, 0));
  expectTheWingsToAgree();
  goHome();
  EXPECT_TRUE(shows("mainwin", "wings"));
  tap("bar", "btWujiang");
  EXPECT_TRUE(shows("qvzhuangbeiwin", "jsbg_cb"));
}

TEST_F(WingsPlayedTest, ALateReplyLeavesTheChosenPairAsItIsAndTheHighestRisesNoFurther) {
  enter();
  open(PAGE);
  tap(PAGE, "cunr_2");
  // The second pair is at its highest, so both raising and advancing answer with a toast and open
  // no dialog.
  tap(PAGE, "cunrt_1");
  tap(PAGE, "cunrt_2");
  EXPECT_EQ(toasts(), toastOf("qv_ac_382") + toastOf("qv_ac_383"));

  tap(PAGE, "cunr_1");
  // The request is for the second pair while the first is chosen. Its reply must not turn the
  // button to the state of the other pair.
  wings::chibang_wear(wing(2)->php_id);
  settle();
  EXPECT_EQ(text(PAGE, "cunrt_4"), core::Language::getstr("qv_ac_390"));
  expectTheWingsToAgree();
}

// The buttons are tapped on the page, after one of the three pairs.
DeadEnd wingCommand(const char* command, const char* pair, const char* opener, const char* window,
                    const char* button, bool once) {
  // The lambdas copy the pointers and not the text, so the arguments have to be literals or
  // outlive the table. A null opener means that the button is on the page itself and no dialog has
  // to be opened first.
  return {.command = command,
          .window = window,
          .reach =
              [=](Play& play) {
                play.open(PAGE);
                play.tap(PAGE, pair);
                if (opener) play.tap(PAGE, opener);
              },
          .send = [=](Play& play) { play.tap(window, button); },
          .once = once};
}

// The activation counts as sent from the page, because its own dialog closes at the tap. Wearing
// and taking off share the button cunrt_4: the chosen pair decides, the second being put on and
// the first, which is worn, taken off.
const DeadEnd WING_COMMANDS[] = {
    {.command = "z_wings_acti",
     .window = PAGE,
     .reach = [](Play& play) { play.open(PAGE); },
     .send =
         [](Play& play) {
           play.tap(PAGE, "cunr_3");
           play.tap(PAGE, "cunrt_3");
           play.tap(ACTIVATION, "btn_queding");
         },
     .once = true},
    wingCommand("z_wings_uplv", "cunr_1", "cunrt_1", LEVEL_UP, "up_btn", false),
    wingCommand("z_wings_upstage", "cunr_1", "cunrt_2", ADVANCE, "jinjie_btn", false),
    wingCommand("z_wings_wear", "cunr_2", nullptr, PAGE, "cunrt_4", true),
    wingCommand("z_wings_off", "cunr_1", nullptr, PAGE, "cunrt_4", true),
};
NO_DEAD_END(wings, WING_COMMANDS);

}  // namespace
