/*
 * Plays whole journeys through cultivation with a running client and a server that takes orders,
 * then checks that the client's records agree with the server's. The journeys cover tactics,
 * meridians, the dantian, insight points and pills, including replies that arrive after the page
 * is left. The table at the end describes, command by command, how to reach a window and send from
 * it; its steps are functions that read the state of play when run, because a send may be tried
 * more than once.
 */
#include "../bag/taps.h"
#include "actions/commands.h"
#include "app/client.h"
#include "model/war_skills.h"
#include "support/dead_ends.h"
#include "support/play/agreement.h"
#include "taps.h"

namespace {

using namespace std::chrono_literals;
using namespace cultivation_taps;

// The returned step keeps its own copy of the list but not of the texts, so the ids must be
// literals or live as long as the step. It starts from the bar, which must be within reach.
std::function<void(Play&)> toThePage(std::vector<const char*> taps = {}) {
  return [=](Play& play) {
    play.tap("bar", "btBingfa");
    for (const char* id : taps) play.tap(PAGE, id);
  };
}

// Opens nothing itself: the window must already be showing when the step runs.
std::function<void(Play&)> tapsIn(const char* window, std::vector<const char*> taps) {
  return [=](Play& play) {
    for (const char* id : taps) play.tap(window, id);
  };
}

struct CultivationPlayedTest : PlayedFixture {
  void closeDialogs() {
    for (const std::string& name : dialogs()) close(name);
  }

  void fightUntilLevel(int level) {
    until([&] { return info().level >= level; }, 1h);
    // Gives the windows that follow a new level time to appear, so that they are closed as well.
    pass(5s);
    closeDialogs();
  }

  // Covers just the first window. Some pills then ask for a choice or a confirmation in another
  // one, which the caller has to answer.
  void takePill(int pill) {
    bag_taps::tapItem(*this, pill);
    tap("danyaoAlert", "btn_shiyong");
  }
};

TEST_F(CultivationPlayedTest, ANewRolePlacesAndRaisesHisFirstTacticAndAMeridian) {
  enter({.player = "newcomer"});
  tap("bar", "btFight");
  fightUntilLevel(5);
  tap("bar", "btBingfa");
  EXPECT_TRUE(shows(PAGE, "hand"));
  // Drags do nothing while the hand is guiding, so the drop has to wait for it to leave.
  until([&] { return !shows(PAGE, "hand"); });
  dropTile(*this, "tactic_1", "slot_1");
  // The name is read from the slot, not written here, so the test does not depend on which tactic
  // a newcomer receives first.
  const std::string caption = text(PAGE, "caption_1");
  EXPECT_EQ(text(PAGE, "tactic_1"), caption + "LV.1");

  fightUntilLevel(7);
  EXPECT_FALSE(part<display::Container>(PAGE, "red_mark").children().empty());
  toThePage({"tab3", "zhurubtn_1"})(*this);
  tap("qvzhenqiwin", "btn_zhuru");
  // An injection may raise the level or merely add experience, so the sum shows either.
  EXPECT_GT(info().jingmai_1 + info().jingmai_1_exp, 0);

  goHome();
  order("later 21600");  // he is away for six hours
  // Asked for after the clock has been moved, so that the reply covers the six hours. What they
  // bring must be enough for the mark and for one raise.
  actions::GetLixianData();
  pass(10s);
  goHome();
  tap("bar", "btBingfa");
  EXPECT_TRUE(shows(PAGE, "mark"));
  tap(PAGE, "tactic_1");
  tap("qvbingfaleveupwin", "up_btn");
  EXPECT_EQ(text(PAGE, "tactic_1"), caption + "LV.2");
  expectToAgreeWithTheServer();
}

TEST(CultivationScreensTest, TheVeteranLearnsDropsAndRaisesOnAHighAndALowScreen) {
  // Each height gets a fresh Play, so nothing learned on the first screen is there on the second.
  for (const int height : {1920, 1482}) {
    Play play({.height = height});
    play.enter();
    bag_taps::opening(20212)(play);
    play.tap("qvbingfaleanwin", "learn_btn");
    toThePage({"tab1"})(play);
    dropTile(play, "strategy_2", "slot_5");
    EXPECT_EQ(play.text(PAGE, "caption_5"), "连环计");

    // The strategy was dropped from tab1, and the tactic tiles are on tab0.
    play.tap(PAGE, "tab0");
    dropTile(play, "tactic_6", "slot_4");
    play.tap(PAGE, "tactic_3");
    play.tap("qvbingfaleveupwin", "up_btn");
    EXPECT_EQ(play.text(PAGE, "tactic_3"), "侠骨丹心LV.10");
    EXPECT_EQ(play.text(PAGE, "caption_3") + play.text(PAGE, "caption_4"), "侠骨丹心白虹贯日");

    if (height == 1920) {
      play.tap("bar", "btFight");
      play.until(
          [&] {
            // The label is looked for before its text is read, because it is not there until the
            // strategy is used in the fight.
            return play.shows("qvwarwindow", "SkillSprit") &&
                   play.text("qvwarwindow", "SkillSprit") == "连环计LV.1";
          },
          20min);
    }
    // This test has its own Play and no fixture, so it compares the records and reads the log
    // itself.
    EXPECT_EQ(lastingDifferences(play), "");
    EXPECT_EQ(play.logged(), "");
  }
}

TEST_F(CultivationPlayedTest, HeInjectsAdvancesAndTempersTheDantianToItsTop) {
  enter({.orders = {R"(veteran {"money": 9000})"}});
  toThePage({"tab3", "image_83"})(*this);
  const int power = info().zhanli;
  tap("qvzhenqiwin", "btn_zhuru");
  EXPECT_EQ(text(PAGE, "zhurubtn_3"), "29");
  EXPECT_GT(info().zhanli, power);
  close("qvzhenqiwin");

  const double life = info().qixue_attr;
  tap(PAGE, "btn_jinjie");
  tap("qvjingmaijinwin", "tab1");
  // An advance can fail, so it is tried until the fourth grade, with a bound that keeps an unlucky
  // run from going on forever.
  for (int tries = 0; tries < 8 && info().jingmai_2_pinjie < 4; ++tries)
    tap("qvjingmaijinwin", "btn_jingjie");
  EXPECT_GT(info().qixue_attr, life);

  tapsIn("qvjingmaijinwin", {"tab2", "btnSelect_2"})(*this);
  bool failed = false;
  // Goes on until one failure has been seen and the grade is above 5. Reaching the grade without a
  // failure is not enough, because both outcomes are to be played.
  for (int tries = 0; tries < 20 && !(failed && info().jingmai_3_pinjie > 5); ++tries) {
    const double grade = info().jingmai_3_pinjie;
    tap("qvjingmaijinwin", "btn_jingjie");
    // A try that leaves the grade as it was counts as failed. The |= keeps that finding when later
    // tries succeed.
    failed |= info().jingmai_3_pinjie == grade;
  }
  EXPECT_TRUE(failed && info().jingmai_3_pinjie > 5);
  close("qvjingmaijinwin");

  // Seven temperings take the dantian to its last capacity, 300000; the dialog is opened anew for
  // each.
  for (int step = 0; step < 7; ++step) {
    tap(PAGE, "bt_dantian");
    tap("qvcuilian", "btn_cuilian");
  }
  EXPECT_TRUE(text(PAGE, "text_dantian").ends_with("/300000"));
  open("guantongbamaiAlert", 0);
  EXPECT_EQ(text("guantongbamaiAlert", "qixue_text"), "气血+4%");
  expectToAgreeWithTheServer();
}

TEST_F(CultivationPlayedTest, HeEatsFruitPlacesPointsAndTakesPills) {
  enter();
  const auto aptitudes = [] {
    return std::array{info().wuxing, info().jiyuan, info().hengxin, info().qiyun};
  };
  // An assertion that stops the test, because the later sums all start from these four numbers.
  ASSERT_EQ(aptitudes(), (std::array{62, 48, 55, 51}));
  toThePage({"tab2", "compt_11", "compt_10", "jia_btn2", "jia_btn2", "compt_8"})(*this);
  EXPECT_EQ(text(PAGE, "zizhi_2") + text(PAGE, "compt_6"), "气运+3领悟点：27");
  // The two points carry the second insight attribute to its next step, so the last aptitude goes
  // from 51 to 52 and the others stay.
  EXPECT_EQ(aptitudes(), (std::array{62, 48, 55, 52}));

  bag_taps::toTheItems(*this);
  takePill(20003);
  tapsIn("danyaozizhiAlert", {"btn_jia1", "btn_jia3", "btn_shiyong"})(*this);
  takePill(20002);
  tapsIn("danyaozizhixiaoguoAlert", {"btn_jia2", "btn_jian4", "btn_shiyong"})(*this);
  takePill(20014);
  EXPECT_EQ(text("danyaoduibiAlert", "text_num3"), "+1");
  tap("danyaoduibiAlert", "btn_queren");
  // Together the three pills change 62, 48, 55, 52 by +1, +3, +2 and -1.
  EXPECT_EQ(aptitudes(), (std::array{63, 51, 57, 51}));

  takePill(20004);
  tap("danyaoduibiAlert", "btn_queren");
  bag_taps::tapItem(*this, 20001);
  tap("danyaoAlert", "btn_fenjie");
  tap("alert", "ok_btn");
  // Breaking down takes the whole stack, not one pill.
  EXPECT_EQ(me().getPackCount(20001), 0);
  expectToAgreeWithTheServer();
}

TEST_F(CultivationPlayedTest, LateRepliesReachTheRecordsAfterHeHasLeftThePage) {
  enter();
  toThePage()(*this);
  orderAt("s_jn_add", "delay 300");
  // dragTile does not wait for the reply, so the page can be closed while the command is on its
  // way.
  dragTile(*this, "tactic_5", "slot_1");
  close(PAGE);
  EXPECT_EQ(model::WarSkillLibQV::getInstance().getById(101502)->place, 1);

  toThePage({"tab2", "jia_btn2", "jia_btn2"})(*this);
  orderAt("xf_add", "delay 300");
  // Set before the tap, because the tap itself waits; the page is left between command and reply.
  beforeReplyTo("xf_add", [this] { leave(PAGE); });
  tap(PAGE, "compt_8");
  EXPECT_EQ(info().xfgetqiyun, 3);
  expectToAgreeWithTheServer();
}

// Each try drags the one of two tiles that is on no slot.
std::function<void(Play&)> swapping(const char* placed, int placedId, const char* other,
                                    const char* slot) {
  return [=](Play& play) {
    // Looked up at each try. While the first tactic is placed the other one is dragged, and after
    // a swap the first again, since a placed tile would not drop and no command would go out.
    const bool stillPlaced = model::WarSkillLibQV::getInstance().getById(placedId)->place != 0;
    dropTile(play, stillPlaced ? other : placed, slot);
  };
}

// A row may set the player's state by arrival, goes to the window by reach and sends by send. A
// command that works once, such as learning, is marked so, and a name tells apart two rows with
// the same command.
const DeadEnd CULTIVATION_COMMANDS[] = {
    {.command = "s_jn_add",
     .window = PAGE,
     .reach = toThePage(),
     .send = swapping("tactic_1", 101105, "tactic_5", "slot_1")},
    {.command = "s_jn_add2",
     .window = PAGE,
     .arrival = {.orders = {R"(veteran {"jn": [{"jid": 110103, "id": 1, "sld": 0, "place": 5},)"
                            R"( {"jid": 110201, "id": 2, "sld": 0, "place": 0}]})"}},
     .reach = toThePage({"tab1"}),
     .send = swapping("strategy_1", 110103, "strategy_2", "slot_5")},
    {.command = "s_jn_off",
     .window = PAGE,
     .reach = toThePage(),
     .send =
         [](Play& play) {
           // Once the first slot has been emptied the second is tapped, so that a repeated try
           // still has something to take off.
           play.tap(PAGE, play.text(PAGE, "caption_1") == "拔剑出鞘" ? "slot_1" : "slot_2");
         }},
    {.command = "s_jn_up",
     .window = PAGE,
     .reach = toThePage(),
     .send =
         [](Play& play) {
           // The mark goes when nothing more can be raised on its account, and then the third
           // tactic serves for the next try.
           play.tap(PAGE, play.shows(PAGE, "mark") ? "tactic_2" : "tactic_3");
           play.tap("qvbingfaleveupwin", "up_btn");
         }},
    {.command = "s_jn_xx",
     .window = "qvbingfaleanwin",
     .reach = toThePage({"tab1", "strategy_2"}),
     .send = tapsIn("qvbingfaleanwin", {"learn_btn"}),
     .once = true},
    {.command = "xf_open", .window = PAGE, .send = toThePage({"tab2"})},
    {.command = "xf_add",
     .window = PAGE,
     .reach = toThePage({"tab2"}),
     .send = tapsIn(PAGE, {"jia_btn1", "compt_8"})},
    {.command = "use_item",
     .name = "fruit",
     .window = PAGE,
     .reach = toThePage({"tab2"}),
     .send = tapsIn(PAGE, {"compt_10"})},
    {.command = "use_item",
     .name = "pill",
     .window = "danyaoduibiAlert",
     .send =
         [](Play& play) {
           // The pill is opened from the bag inside send, so a repeated try goes the whole way
           // again.
           bag_taps::opening(20011)(play);
           play.tap("danyaoAlert", "btn_shiyong");
         }},
    {.command = "s_meridian_uplv",
     .window = "qvzhenqiwin",
     .reach = toThePage({"tab3", "zhurubtn_2"}),
     .send = tapsIn("qvzhenqiwin", {"btn_zhuru"})},
    {.command = "s_meridian_advanced",
     .window = "qvjingmaijinwin",
     .reach = toThePage({"tab3", "btn_jinjie"}),
     .send = tapsIn("qvjingmaijinwin", {"tab1", "btn_jingjie"})},
    {.command = "s_meridian_dantian",
     .window = PAGE,
     .reach = toThePage({"tab3"}),
     .send =
         [](Play& play) {
           play.tap(PAGE, "btn_cuilian");
           play.tap("qvcuilian", "btn_cuilian");
         }},
};
NO_DEAD_END(cultivation, CULTIVATION_COMMANDS);

}  // namespace
