#include "core/entry_events.h"
#include "core/public_data.h"
#include "features/generals/commands.h"
#include "model/tasks.h"
#include "support/dead_ends.h"
#include "taps.h"
#include "ui/widgets/button.h"

namespace {

using namespace city_taps;

struct CityPlayedTest : PlayedFixture {
  int claims() {
    const std::string sent = commands();
    int count = 0;
    for (auto at = sent.find("s_ty_cq_reward"); at != sent.npos;
         at = sent.find("s_ty_cq_reward", at + 1))
      ++count;
    return count;
  }
  void expectTheServersGrain() { EXPECT_EQ(info().ty_grain, serverRecord().real("grain")); }
};

TEST_F(CityPlayedTest, AGatheringPaysWhatTheFinishedPanelPromised) {
  enter();
  toChengdu(*this);
  dispatch(*this, "general_601");
  tap(CITY, "btn_biangeng");
  tap(HOURS, "btn_set3");
  tap(HOURS, "button_queren");
  EXPECT_EQ(text(CITY, "text_time"), "<12小时可得>");
  tap(CITY, "btn_muji");
  EXPECT_FALSE(part<ui::BrelNewButton>(CITY, "btn_mujilingqu").enabledEx());

  close(CITY);
  order("later 43200");
  toChengdu(*this);
  const double grain = info().ty_grain + std::stod(text(CITY, "text_getliangcao").substr(1));
  tap(CITY, "btn_mujilingqu");
  EXPECT_EQ(info().ty_grain, grain);
  EXPECT_TRUE(shows(CITY, "btn_muji"));
  expectTheServersGrain();
  expectToAgreeWithTheServer();
}

TEST_F(CityPlayedTest, ANewRoleGathersWithHisFirstGeneralAndTheMapCountsDown) {
  constexpr const char* MAP = "qvtymainwin";
  enter({.player = "newcomer"});
  for (const int stage : {1, 2}) {  // their bosses leave the souls of a general
    tap("bar", "btFight");
    until([stage] { return info().level >= 2 * stage; }, std::chrono::minutes{30});
    if (stage == 2) tap("qvwarwindow", "btn_nextfb");
    tap("qvwarwindow", "btn_tiaozhan");
    until([stage] { return info().fubenid > stage; });
    pass(std::chrono::seconds{10});
    goHome();
  }
  generals::Wj_get_wj(11011);
  settle();

  until([] { return info().coin >= 10000; }, std::chrono::hours{3});
  goHome();
  open(MAP);
  tap(MAP, "button_6");
  dispatch(*this, "general_" + std::to_string(me().QVWujiangLis.at(0)->severid));
  tap(CITY, "btn_muji");
  close(CITY);
  EXPECT_TRUE(shows(MAP, "textarea_6"));

  order("later 14400");
  tap(MAP, "button_6");
  tap(CITY, "btn_mujilingqu");
  close(CITY);
  EXPECT_FALSE(shows(MAP, "textarea_6"));
  EXPECT_GE(info().ty_grain, 8000);
  expectTheServersGrain();
}

TEST_F(CityPlayedTest, AFinishedGatheringMarksTheHomePageUntilItIsClaimed) {
  enter({.idleFight = true});
  const std::int32_t& mark = core::PublicData::getInstance().istymjr;
  until([&mark] { return mark == 1; });
  toTaoyuan(*this);
  tap(CITY, "btn_mujilingqu");
  EXPECT_EQ(mark, 0);
}

TEST_F(CityPlayedTest, EstimatesAreCutAndARefusedGeneralIsNotOnDuty) {
  enter();
  me().QVWujiangLis.back()->stunt = "2,5,0|1,99,0";
  const std::string last = std::to_string(me().QVWujiangLis.back()->severid);
  answerNext("s_ty_mj_open", R"({"ret":0,"type":3,"dis":)" + last + "}");
  toTaoyuan(*this);
  EXPECT_EQ(text(CITY, "text_getcoin"), "125999~142800");
  EXPECT_EQ(text(CITY, "text_getliangcao"), "48000~60000");
  answerNext("s_ty_mj_dispatch", R"({"ret":1})");
  dispatch(*this, "general_601");
  EXPECT_EQ(text(CITY, "text_getcoin"), "125999~142800");
}

TEST_F(CityPlayedTest, AnEarnedRewardIsClaimedOnceHoweverItsOutcomeIsLeft) {
  enter();
  const std::function<void()> ways[] = {[this] { tap(CITY, "button_cqqueren"); },
                                        [this] { tap(CITY, "tab1"); }, [this] { close(CITY); }};
  for (const auto& leaveOutcome : ways) {
    toPetitions(*this);
    answer(*this);
    const bool earned = lastReply("s_ty_cq_answer").has("reward");
    EXPECT_EQ(claims(), 0);
    leaveOutcome();
    goHome();
    EXPECT_EQ(claims(), earned ? 1 : 0);
  }
  EXPECT_TRUE(std::ranges::any_of(model::QVTaskLib::getInstance().list, [](const auto& task) {
    return task.second->name == "为民请命" && task.second->curStatus == model::QVTaskData::DONE;
  }));

  // The fourth petition's first answer is always rewarded.
  toPetitions(*this);
  beforeReplyTo("s_ty_cq_answer", [this] { leave(CITY); });
  answer(*this);
  EXPECT_EQ(claims(), 1);
  expectTheServersGrain();
  expectToAgreeWithTheServer();
}

TEST_F(CityPlayedTest, TheVeteranForgesTradesAidsAndKeepsHisGranary) {
  enter();
  toWorkshop(*this);
  for (int piece = 0; piece < 3; ++piece) {
    tap(CITY, "btn_gf_dazao");
    close("qvzbinfowin");
  }
  EXPECT_TRUE(shows(CITY, "text_gf_time"));

  toMerchant(*this);
  const double gold = info().money;
  for (const char* offer : {"btn_sj_gm1", "btn_sj_gm2", "btn_sj_gm2"}) tap(CITY, offer);
  EXPECT_EQ(info().money, gold - 20);
  EXPECT_EQ(text(CITY, "text_dsj_ned1"), "x40");
  close(CITY);

  open(AID);
  tap(AID, "yuanzhuBtn2");
  EXPECT_TRUE(part<ui::BrelNewButton>(AID, "yuanzhuBtn1").enabledEx());
  EXPECT_FALSE(part<ui::BrelNewButton>(AID, "yuanzhuBtn2").enabledEx());
  tap(AID, "button_kuozhan");
  tap(GRANARY, "button_kuozhan");
  tap(GRANARY, "granary");
  tap(CAPACITY, "btn_cuilian");
  EXPECT_EQ(text(GRANARY, "text_curHas"), "0/150000");

  const double silver = info().coin, grain = info().ty_grain;
  expectToAgreeWithTheServer();
  core::send(core::GAME_OTHER_START);  // back to the login
  pass(std::chrono::seconds{1});
  enter();
  EXPECT_EQ(info().coin, silver);
  EXPECT_EQ(info().ty_grain, grain);
}

std::function<void(Play&)> tapping(const char* window, const char* id) {
  return [=](Play& play) { play.tap(window, id); };
}

void toAMannedCity(Play& play) {
  toChengdu(play);
  if (play.text(CITY, "btn_wjadd") == "派遣部将") dispatch(play, "general_601");
}

// The fourth petition's first answer is always rewarded.
void toAnEarnedReward(Play& play) {
  toPetitions(play);
  for (int passed = 0; passed < 3; ++passed) {
    answer(play);
    play.tap(CITY, "button_cqqueren");
  }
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
     .reach = toAnEarnedReward,
     .send = tapping(CITY, "button_cqqueren"),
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

}  // namespace
