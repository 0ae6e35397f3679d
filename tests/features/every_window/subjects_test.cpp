/*
 * Checks that a tap made around the arrival of a reply never acts on something that he has not
 * seen. Each row brings him to a place, sends a command whose reply is delayed, and leaves him in
 * front of a button. One test taps as the reply arrives and the other before it, and both search
 * the commands sent since then for the one that the button would cause. A last pair of windows
 * guards the opposite: steady taps on the same button must still get through.
 */
#include "../bag/taps.h"
#include "support/played_fixture.h"

namespace {

using namespace std::chrono_literals;

// No tap is taken for something else or somebody else than what he saw: he sends a command, goes on
// before its reply, and taps as that changes what lies under his finger.
struct Subject {
  std::string name;
  std::string command;               // whose reply brings the change
  std::function<void(Play&)> reach;  // from the home page
  std::function<void(Play&)> send;   // the command
  std::string window, button;        // what he then taps
  // Searched for as a part of the sent text, so a single argument such as "count=32" is enough to
  // tell the unwanted command.
  std::string sends;                 // the command that it would send
  std::function<void(Play&)> ask{};  // opens the question, if there is one
  Arrival arrival{};
  bool named = false;  // the command itself names what he saw, so it may leave before the reply
};
void PrintTo(const Subject& subject, std::ostream* out) {
  *out << subject.name;
}

// The seventh batch comes from the server.
Subject anOpponent(std::string ladder, std::string command, std::string challenge) {
  return {.name = "an opponent in " + ladder,
          .command = command,
          .reach =
              [=](Play& play) {
                play.open("jingjiWin");
                play.tap("jingjiWin", ladder);
                // Six taps are spent here. The seventh, in send, is the one whose reply is
                // awaited.
                for (int batch = 1; batch < 7; ++batch) play.tap("jingjiWin", "button_huan");
              },
          .send =
              [=](Play& play) {
                // The fixed reply puts a known opponent on the list, and it has to be set before
                // the tap that asks for it.
                play.answerNext(command, R"({"ret":0,"list":"21,1,甲,7,1,9"})");
                play.tap("jingjiWin", "button_huan");
              },
          .window = "jingjiWin",
          .button = "btn_challenge",
          .sends = challenge,
          .arrival = {.player = "newcomer"},
          .named = true};
}

const Subject SUBJECTS[] = {
    {.name = "the gear with which the smithy's table has filled itself",
     .command = "s_zb_rl",
     .reach = [](Play& play) { play.open("qvronglianwin"); },
     .send =
         [](Play& play) {
           // The button that sends the command is also the one he taps afterwards, so a second
           // s_zb_rl would take gear that he did not choose.
           play.tap("qvronglianwin", "btn_9");
           play.tap("qvronglianwin", "btn_8");
         },
     .window = "qvronglianwin",
     .button = "btn_8",
     .sends = "s_zb_rl"},
    {.name = "the next piece that the smithy offers",
     .command = "s_zb_make",
     .reach =
         [](Play& play) {
           play.open("qvzbdazaowin");
           // The first two taps go through without a question. The third, in ask, opens the alert
           // whose button is then tapped.
           for (int free = 0; free < 2; ++free) play.tap("qvzbdazaowin", "btn_sx");
         },
     .send = [](Play& play) { play.tap("qvzbdazaowin", "btn_dz"); },
     .window = "alert",
     .button = "ok_btn",
     .sends = "s_zb_make&ref=1",
     .ask = [](Play& play) { play.tap("qvzbdazaowin", "btn_sx"); }},
    {.name = "another general's weapon",
     .command = "wj_zb_tp",
     .reach = [](Play& play) { play.open("qvwujiangwin"); },
     .send =
         [](Play& play) {
           // The weapon of 602 is changed and its dialog closed, all before the reply.
           play.tap("qvwujiangwin", "general_602");
           play.tap("qvwujiangwin", "cunrt_2");
           play.tap("qvwjzbwearwinhas", "tipin_btn");
           play.tap("qvbjzbtipinwin", "xuanze_btn");
           play.tap("qvbjzbtipinwin", "btn_tipin");
           play.tap("qvwjzbwearwinhas", "close_img");
         },
     .window = "qvwjzbwearwinhas",
     .button = "bt_xiexia",
     .sends = "zbid=353",
     .ask =
         [](Play& play) {
           // The same dialog is now opened for 601, so the late reply for 602 arrives while
           // another general is on show.
           play.tap("qvwujiangwin", "general_601");
           play.tap("qvwujiangwin", "cunrt_2");
         }},
    {.name = "the general beside the one who was sent to rest",
     .command = "wj_xz",
     .reach = [](Play& play) { play.open("qvwujiangwin"); },
     .send = [](Play& play) { play.tap("qvwujiangwin", "cunrt_10"); },
     .window = "qvwujiangwin",
     .button = "cunrt_10",
     .sends = "wj_xz"},
    {.name = "a general's next star",
     .command = "wj_sx",
     .reach = [](Play& play) { play.open("qvwjqianghuawin", 607); },
     .send =
         [](Play& play) {
           // A fixed reply makes sure that the star is gained; the same button then stands for the
           // step after it.
           play.answerNext("wj_sx", R"({"ret": 0, "is": "true", "xing": 1})");
           play.tap("qvwjqianghuawin", "btn_once");
         },
     .window = "qvwjqianghuawin",
     .button = "btn_once",
     .sends = "wj_sx",
     .arrival = {.orders = {R"(veteran {"packdata": "51033,99"})"}}},
    {.name = "a stunt's next level",
     .command = "s_wjstu_uplv",
     .reach =
         [](Play& play) {
           play.open("qvwjleveupwin", 605);
           play.tap("qvwjleveupwin", "btn_choise1");
         },
     .send =
         [](Play& play) {
           // The reply sets the new state of the stunt, so the button under his finger would now
           // buy another level.
           play.answerNext("s_wjstu_uplv", R"({"ret": 0, "wjid": 605, "stunt": "1,5,0"})");
           play.tap("qvwjleveupwin", "btn_leveup");
         },
     .window = "qvwjleveupwin",
     .button = "btn_leveup",
     .sends = "s_wjstu_uplv",
     .arrival = {.orders = {R"(veteran {"packdata": "70001,9"})"}}},
    {.name = "the luck that has gone with another gem of the stack",
     .command = "s_gem_xq",
     .reach = [](Play& play) { play.open("qvbaoshixqwinin", 307); },
     .send = [](Play& play) { play.tap("qvbaoshixqwinin", "stack_20197"); },
     .window = "qvbaoshileveupwin",
     .button = "shengji_btn",
     .sends = "s_gem_uplv",
     .ask = [](Play& play) { play.open("qvbaoshileveupwin", 20197); },
     .arrival = {.orders = {R"(veteran {"gems": "20017,99,0|20197,3,190"})"}}},
    {.name = "what has come to a stack since he was asked",
     .command = "s_fenjie",
     .reach = bag_taps::toTheItems,
     .send =
         [](Play& play) {
           // He holds 2 of 42001 and is asked about those. The reply adds 30, and a command with
           // count=32 would use up pieces that the question did not mention.
           play.answerNext("s_fenjie", R"({"ret": 0, "itemid": 30102, "items": "42001,30"})");
           bag_taps::useItem(play, 30102, "LR");
         },
     .window = "alert",
     .button = "ok_btn",
     .sends = "count=32",
     .ask = [](Play& play) { bag_taps::useItem(play, 42001, "L"); },
     .arrival = {.orders = {R"(veteran {"packdata": "30102,2|42001,2"})"}}},
    {.name = "what has come to the gear for sale",
     .command = "use_item",
     .reach = bag_taps::toTheItems,
     .send =
         [](Play& play) {
           // The reply puts the piece 9999 into the gear while the window for selling is already
           // open, so a sale as it comes could include a piece that he has not seen there.
           play.answerNext("use_item", R"({"ret": 0, "itemid": 40001, "itemc": 1,
                                           "itemsmd5": [{"id": 9999, "itemid": 10011}]})");
           bag_taps::useItem(play, 40001, "L");
         },
     .window = "qvsallequipwin",
     .button = "sall_btn1",
     .sends = "s_zb_sell",
     .ask = [](Play& play) { play.open("qvsallequipwin"); },
     .arrival = {.orders = {R"(veteran {"packdata": "40001,2"})"}}},
    anOpponent("tab0", "s_rodeo_open", "s_rodeo_individual"),
    anOpponent("tab2", "s_rodeo_tgopen", "s_rodeo_tgindividual"),
    {.name = "a gate's level that takes more pills",
     .command = "z_sst_uplv",
     .reach = [](Play& play) { play.open("qvxiushentangxiulianwin", 1); },
     .send =
         [](Play& play) {
           // The reply moves the gate to level 29 at one stroke, so that the next level has
           // another price than the one on show.
           play.answerNext("z_sst_uplv", R"({"ret": 0, "openlv": 29})");
           play.tap("qvxiushentangxiulianwin", "btn_train");
         },
     .window = "qvxiushentangxiulianwin",
     .button = "btn_train",
     .sends = "z_sst_uplv",
     .arrival = {.orders = {R"(veteran {"packdata": "21138,12"})"}}},
    {.name = "a second reset of the formation",
     .command = "z_bgz_restage",
     .reach = [](Play& play) { play.open("qvbaguazhenwin"); },
     .send =
         [](Play& play) {
           // The first confirmation sends the reset. Then ask opens the same dialog again, and its
           // button must not send a second one on the terms of the first.
           play.tap("qvbaguazhenwin", "btn_reset");
           play.tap("qvjiangshanruhuabuywin", "btn_queding");
         },
     .window = "qvjiangshanruhuabuywin",
     .button = "btn_queding",
     .sends = "z_bgz_restage",
     .ask = [](Play& play) { play.tap("qvbaguazhenwin", "btn_reset"); }},
    {.name = "an adventure",
     .command = "qiyu_reset",
     .reach = [](Play& play) { play.open("qvzzqiyuwin"); },
     .send =
         [](Play& play) {
           // The server is told of the next adventure before he asks for the change, so the reply
           // replaces the one he arrived with.
           play.order("adventure 2");
           play.tap("qvzzqiyuwin", "btn_change");
           play.tap("qvzzgaimingwin", "btn_ok");
         },
     .window = "qvzzqiyuwin",
     .button = "btn_act",
     .sends = "qiyu_receive",
     .arrival = {.orders = {"adventure 1"}}},
    // He hands in his own three books, and asks once more, for substitutes.
    {.name = "a bounty",
     .command = "s_taskxs_getreward",
     .reach =
         [](Play& play) {
           // Both replies are set before the page opens, and each waits for its own command. The
           // list starts with a bounty for 3 of 21105.
           play.answerNext("s_taskxs_open",
                           R"({"ret":0,"taskInfo":["1_pack,21105,3_coin,0,8000_0"]})");
           // Handing it in brings a bounty for 9 of 21122 to the same place, so an agreement to
           // substitutes given for the first would now pay for the second.
           play.answerNext("s_taskxs_getreward", R"({"ret":0,"type":1,"taskid":1,
                           "taskInfo":["1_pack,21122,9_coin,0,8000_0"]})");
           play.open("Task");
           play.tap("Task", "tab3");
         },
     .send =
         [](Play& play) {
           // Cancelling the question about substitutes hands in his own books, and this is the
           // command whose reply is awaited. Then ask opens the question once more.
           play.tap("Task", "claim_btn", 2);
           play.tap("alert", "cancel_btn");
         },
     .window = "alert",
     .button = "ok_btn",
     .sends = "replace=1",
     .ask = [](Play& play) { play.tap("Task", "claim_btn", 2); }},
    {.name = "the workshop's piece",
     .command = "ty_zb_make",
     .reach =
         [](Play& play) {
           play.open("qvtyinfowin", 1);
           play.tap("qvtyinfowin", "tab0");
         },
     .send = [](Play& play) { play.tap("qvtyinfowin", "btn_gf_shuaxin"); },
     .window = "qvtyinfowin",
     .button = "btn_gf_dazao",
     .sends = "ty_zb_makeok",
     .named = true},
};

struct SubjectTest : PlayedFixture, testing::WithParamInterface<Subject> {
  const Subject& subject = GetParam();

  // The delay starts after reach, so the way to the place is answered at normal speed. The record
  // is emptied last, and the tests see only what the final tap sends.
  void goOnBeforeTheReply() {
    enter(subject.arrival);
    subject.reach(*this);
    delayReply(5s);
    subject.send(*this);
    if (subject.ask) subject.ask(*this);
    ASSERT_TRUE(shows(subject.window, subject.button));
    commands();
  }
};

TEST_P(SubjectTest, IsTheOneThatHeSawAsTheReplyCame) {
  goOnBeforeTheReply();
  afterReplyTo(subject.command, [&] {
    // The reply may have taken the button away, and then there is nothing to tap and nothing may
    // be sent.
    if (shows(subject.window, subject.button)) tapAtOnce(subject.window, subject.button);
  });
  // One second more than the delay, so that the reply has come before the commands are searched.
  pass(6s);
  EXPECT_EQ(commands().find(subject.sends), std::string::npos);
}

TEST_P(SubjectTest, IsTheOneThatHeSawBeforeTheReply) {
  goOnBeforeTheReply();
  // He waits only until nothing covers the window, which has to happen within the five seconds of
  // delay for the tap to come before the reply.
  until([this] { return !covered(); });
  tapAtOnce(subject.window, subject.button);
  pass(6s);
  // Holds in both directions: a command that names what he saw must have left, and one that does
  // not must have been kept back.
  EXPECT_EQ(commands().find(subject.sends) != std::string::npos, subject.named);
}

INSTANTIATE_TEST_SUITE_P(Every, SubjectTest, testing::ValuesIn(SUBJECTS));

// Where each tap brings the next level, he taps twice a second and wants them all.
struct Ladder {
  const char* window;
  int data;
  const char *button, *level;
};
void PrintTo(const Ladder& ladder, std::ostream* out) {
  *out << ladder.window;
}

const Ladder LADDERS[] = {
    {"qvzhenqiwin", 3, "btn_zhuru", "text_cur_level"},
    {"qvxiushentangxiulianwin", 1, "btn_train", "level_now"},
};

struct LadderTest : PlayedFixture, testing::WithParamInterface<Ladder> {
  int level() const {
    // std::size counts the closing zero of the literal, so 4 - 1 = 3 characters are cut and
    // "Lv.12" gives 12.
    return std::stoi(text(GetParam().window, GetParam().level).substr(std::size("Lv.") - 1));
  }
};

TEST_P(LadderTest, IsClimbedBySteadyTaps) {
  // The supplies are ample, so that a level missed is not one that he could not pay for.
  enter({.orders = {R"(veteran {"zhenq": 60000, "packdata": "21138,99"})"}});
  open(GetParam().window, GetParam().data);
  const int before = level();
  // Twelve taps, half a second apart, take six seconds.
  for (int taps = 0; taps < 12; ++taps) {
    tapAtOnce(GetParam().window, GetParam().button);
    pass(500ms);
  }
  // Up to four of the twelve taps may be lost: from level 5 he has to reach at least 13.
  EXPECT_GE(level(), before + 8);
}

INSTANTIATE_TEST_SUITE_P(Every, LadderTest, testing::ValuesIn(LADDERS));

}  // namespace
