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
  std::string sends;                 // the command that it would send
  std::function<void(Play&)> ask{};  // opens the question, if there is one
  Arrival arrival{};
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
                for (int batch = 1; batch < 7; ++batch) play.tap("jingjiWin", "button_huan");
              },
          .send =
              [=](Play& play) {
                play.answerNext(command, R"({"ret":0,"list":"21,1,甲,7,1,9"})");
                play.tap("jingjiWin", "button_huan");
              },
          .window = "jingjiWin",
          .button = "btn_challenge",
          .sends = challenge,
          .arrival = {.player = "newcomer"}};
}

const Subject SUBJECTS[] = {
    {.name = "a good of the arena's shop",
     .command = "s_rodeo_reexc",
     .reach =
         [](Play& play) {
           play.open("jingjiWin");
           play.tap("jingjiWin", "tab3");
         },
     .send =
         [](Play& play) {
           play.tap("jingjiWin", "button_shuaxin");
           play.tap("alert", "ok_btn");
         },
     .window = "alert",
     .button = "ok_btn",
     .sends = "s_rodeo_exc&",
     .ask = [](Play& play) { play.tap("jingjiWin", "btn_exchange"); }},
    anOpponent("tab0", "s_rodeo_open", "s_rodeo_individual"),
    anOpponent("tab2", "s_rodeo_tgopen", "s_rodeo_tgindividual"),
    {.name = "a gate's next level",
     .command = "z_sst_uplv",
     .reach = [](Play& play) { play.open("qvxiushentangxiulianwin", 1); },
     .send = [](Play& play) { play.tap("qvxiushentangxiulianwin", "btn_train"); },
     .window = "qvxiushentangxiulianwin",
     .button = "btn_train",
     .sends = "z_sst_uplv",
     .arrival = {.orders = {R"(veteran {"packdata": "21138,12"})"}}},
    {.name = "a second reset of the formation",
     .command = "z_bgz_restage",
     .reach = [](Play& play) { play.open("qvbaguazhenwin"); },
     .send =
         [](Play& play) {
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
           play.order("adventure 2");
           play.tap("qvzzqiyuwin", "btn_change");
           play.tap("qvzzgaimingwin", "btn_ok");
         },
     .window = "qvzzqiyuwin",
     .button = "btn_act",
     .sends = "qiyu_receive",
     .arrival = {.orders = {"adventure 1"}}},
};

struct SubjectTest : PlayedFixture, testing::WithParamInterface<Subject> {};

TEST_P(SubjectTest, IsTheOneThatHeSaw) {
  const Subject& subject = GetParam();
  enter(subject.arrival);
  subject.reach(*this);
  delayReply(5s);
  subject.send(*this);
  if (subject.ask) subject.ask(*this);
  ASSERT_TRUE(shows(subject.window, subject.button));
  commands();
  afterReplyTo(subject.command, [&] {
    if (shows(subject.window, subject.button)) tapAtOnce(subject.window, subject.button);
  });
  pass(6s);
  EXPECT_EQ(commands().find(subject.sends), std::string::npos);
}

INSTANTIATE_TEST_SUITE_P(Every, SubjectTest, testing::ValuesIn(SUBJECTS));

}  // namespace
