/*
 * Plays the city windows by taps and checks what is sent and what the texts show. Two tests act
 * out scenarios on PlayedFixture: the estimates after a refused dispatch, and the claiming of
 * petition rewards. Two tables then describe single steps for shared checks: reach brings the play
 * to a screen, and send or first makes the tap that causes a request. Tests and tables walk by the
 * helpers of city_taps, so a route that changes is mended there once.
 */
#include "model/tasks.h"
#include "support/dead_ends.h"
#include "support/slow_lines.h"
#include "taps.h"
#include "ui/widgets/button.h"

namespace {

using namespace std::chrono_literals;
using namespace city_taps;

struct CityPlayedTest : PlayedFixture {
  // The search restarts one character past each hit, so a claim that was sent twice counts as two.
  int claims() {
    const std::string sent = commands();
    int count = 0;
    for (auto at = sent.find("s_ty_cq_reward"); at != sent.npos;
         at = sent.find("s_ty_cq_reward", at + 1))
      ++count;
    return count;
  }
};

TEST_F(CityPlayedTest, EstimatesAreCutAndARefusedGeneralIsNotOnDuty) {
  enter();
  me().QVWujiangLis.back()->stunt = "2,5,0|1,99,0";
  const std::string last = std::to_string(me().QVWujiangLis.back()->severid);
  // The reply has to be ready before the window opens, because opening is what asks for it. It
  // puts the last general on duty, the one whose stunt was set above, so the estimates are his.
  answerNext("s_ty_mj_open", R"({"ret":0,"type":3,"dis":)" + last + "}");
  toTaoyuan(*this);
  EXPECT_EQ(text(CITY, "text_getcoin"), "125999~142800");
  EXPECT_EQ(text(CITY, "text_getliangcao"), "48000~60000");
  answerNext("s_ty_mj_dispatch", R"({"ret":1})");
  dispatch(*this, "general_601");
  // The refusal leaves the estimate as it was; had general_601 taken the post on the tap alone,
  // the figures would be his.
  EXPECT_EQ(text(CITY, "text_getcoin"), "125999~142800");
}

TEST_F(CityPlayedTest, AnEarnedRewardIsClaimedOnceHoweverItsOutcomeIsLeft) {
  enter({.orders = {"thanks"}});
  const std::function<void()> ways[] = {[this] { tap(CITY, "button_cqqueren"); },
                                        [this] { tap(CITY, "tab1"); }, [this] { close(CITY); }};
  // Each round leaves the outcome in its own way and then goes home. Nothing may be claimed while
  // the outcome still shows, and a claim sent both on leaving and on closing would count as two.
  for (const auto& leaveOutcome : ways) {
    toPetitions(*this);
    answer(*this);
    EXPECT_EQ(claims(), 0);
    leaveOutcome();
    goHome();
    EXPECT_EQ(claims(), 1);
  }
  EXPECT_TRUE(std::ranges::any_of(model::QVTaskLib::getInstance().list, [](const auto& task) {
    return task.second->name == "为民请命" && task.second->curStatus == model::QVTaskData::DONE;
  }));

  toPetitions(*this);
  // The hook is set before the answer goes out, so the window is already left when the reply
  // comes. The reward must be claimed although its outcome was not seen.
  beforeReplyTo("s_ty_cq_answer", [this] { leave(CITY); });
  answer(*this);
  EXPECT_EQ(claims(), 1);
  expectToAgreeWithTheServer();
}

std::function<void(Play&)> tapping(const char* window, const char* id) {
  // The closure copies the two pointers, not their text, so both must outlive it, as literals and
  // the constants of city_taps do.
  return [=](Play& play) { play.tap(window, id); };
}

void toAMannedCity(Play& play) {
  toChengdu(play);
  // The button's words tell whether the post is vacant, so no second general is sent to a city
  // that has one.
  if (play.text(CITY, "btn_wjadd") == "派遣部将") dispatch(play, "general_601");
}

void toAnEarnedReward(Play& play) {
  toPetitions(play);
  answer(play);
}

const DeadEnd CITY_COMMANDS[] = {
    {.command = "s_ty_mj_open", .window = CITY, .send = toTaoyuan},
    {.command = "s_ty_mj_dispatch",
     .window = CITY,
     .reach = toChengdu,
     .send = [](Play& play) { dispatch(play, "general_601"); },
     .once = true},
    {.command = "s_ty_mj_chtime",
     .window = CITY,
     .reach = toChengdu,
     .send =
         [](Play& play) {
           play.tap(CITY, "btn_biangeng");
           play.tap(HOURS, "btn_set2");
           play.tap(HOURS, "button_queren");
         },
     .once = true},
    {.command = "s_ty_mj_start",
     .window = CITY,
     .reach = toAMannedCity,
     .send = tapping(CITY, "btn_muji"),
     .once = true},
    {.command = "s_ty_mj_reward",
     .window = CITY,
     .reach = toTaoyuan,
     .send = tapping(CITY, "btn_mujilingqu"),
     .once = true},
    {.command = "s_ty_cq_open", .window = CITY, .send = toPetitions},
    {.command = "s_ty_cq_answer", .window = CITY, .reach = toPetitions, .send = answer},
    {.command = "s_ty_cq_reward",
     .window = CITY,
     .arrival = {.orders = {"thanks"}},
     .reach = toAnEarnedReward,
     .send =
         [](Play& play) {
           // When btn_set1 shows, a question stands there instead of an outcome, and it must be
           // answered before there is a reward to claim.
           if (play.shows(CITY, "btn_set1")) answer(play);  // after two failures the next one came
           play.tap(CITY, "button_cqqueren");
         },
     .once = true},
    {.command = "ty_zb_make", .window = CITY, .send = toWorkshop},
    {.command = "ty_zb_makeok",
     .window = CITY,
     .reach = toWorkshop,
     .send = tapping(CITY, "btn_gf_dazao")},
    {.command = "ty_dsj", .window = CITY, .reach = toMerchant, .send = tapping(CITY, "btn_sj_gm2")},
    {.command = "s_ty_lc_open", .window = GRANARY, .send = [](Play& play) { play.open(GRANARY); }},
    {.command = "s_ty_lc_get",
     .window = GRANARY,
     .reach = [](Play& play) { play.open(GRANARY); },
     .send = tapping(GRANARY, "button_kuozhan"),
     .once = true},
    {.command = "s_ty_lc_up",
     .window = GRANARY,
     .reach = [](Play& play) { play.open(GRANARY); },
     .send =
         [](Play& play) {
           play.tap(GRANARY, "granary");
           play.tap(CAPACITY, "btn_cuilian");
         }},
    {.command = "s_ty_lc_send",
     .window = AID,
     .reach = [](Play& play) { play.open(AID); },
     .send = tapping(AID, "yuanzhuBtn1"),
     .once = true},
};
NO_DEAD_END(city, CITY_COMMANDS);

const SlowLine CITY_LINES[] = {
    {.name = "another offer of the workshop while the next comes free",
     .reach =
         [](Play& play) {
           toWorkshop(play);
           for (int free = 0; free < 3; ++free) play.tap(CITY, "btn_gf_shuaxin");
         },
     .first = tapping(CITY, "btn_gf_dazao"),
     .then =
         [](Play& play) {
           // Five seconds are enough for the busy cover to give up, so the next taps reach the
           // workshop.
           play.pass(5s);
           play.tap(CITY, "btn_gf_shuaxin");
           play.tapText("alert", "确定");
         },
     .mayNotSend = "ty_zb_make&ref=1"},
};
NO_SURPRISE(city, CITY_LINES);

}  // namespace
