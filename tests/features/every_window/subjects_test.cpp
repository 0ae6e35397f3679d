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
    // He hands in his own three books, and asks once more, for substitutes.
    {.name = "a bounty",
     .command = "s_taskxs_getreward",
     .reach =
         [](Play& play) {
           play.answerNext("s_taskxs_open",
                           R"({"ret":0,"taskInfo":["1_pack,21105,3_coin,0,8000_0"]})");
           play.answerNext("s_taskxs_getreward", R"({"ret":0,"type":1,"taskid":1,
                           "taskInfo":["1_pack,21122,9_coin,0,8000_0"]})");
           play.open("Task");
           play.tap("Task", "tab3");
         },
     .send =
         [](Play& play) {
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
     .sends = "ty_zb_makeok"},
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
  afterReplyTo(subject.command, [&] {
    if (shows(subject.window, subject.button)) tapAtOnce(subject.window, subject.button);
  });
  pass(6s);
  EXPECT_EQ(commands().find(subject.sends), std::string::npos);
}

INSTANTIATE_TEST_SUITE_P(Every, SubjectTest, testing::ValuesIn(SUBJECTS));

}  // namespace
