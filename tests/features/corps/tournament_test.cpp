/*
 * Tests the corps tournament in played sessions: signing up, the rewards in prestige, watching a
 * fight, the carousel and the standings. Where a certain state or a late answer is needed, a reply
 * is prepared or delayed before the tap that asks for it.
 */
#include "app/client.h"
#include "core/language.h"
#include "core/public_data.h"
#include "display/scroller.h"
#include "frame/layer.h"
#include "support/played_fixture.h"
#include "taps.h"

namespace {

using namespace corps_taps;
using namespace std::chrono_literals;
using TournamentPlayedTest = PlayedFixture;

// Adds the bar with which toasts() ends each entry, so the result can be compared directly.
std::string toastOf(const char* key) {
  return core::Language::getstr(key) + "|";
}

TEST_F(TournamentPlayedTest, TheVeteranSignsUpWatchesAndSpendsHisPrestige) {
  enter();
  toTheTournament(*this);
  tapAndAgree(*this, TOURNAMENT, "cur_2");
  EXPECT_EQ(text(TOURNAMENT, "cur_2"), "已报名");
  EXPECT_FALSE(shows(TOURNAMENT, "btn_see"));
  tap(TOURNAMENT, "cur_5");
  commands();
  // The standings open on the first tab, whose rows are then kept: going back to tab0 sends
  // nothing, so there are two commands for three taps.
  for (const char* tab : {"tab1", "tab2", "tab0"}) tap(STANDINGS, tab);
  EXPECT_EQ(commands(), "s_biwu_rank&t=1 s_biwu_rank&t=2 ");

  order("later 172800");
  toTheHall(*this);
  tap(HALL, "btn_history");
  EXPECT_EQ(lastReply("s_corps_hismsg").json("ls").size(), 11u);
  tap("lishizhanji", "btn_see");
  EXPECT_TRUE(shows("chakanlishizhanji"));

  // The prestige is compared with its value before the mail: 300 from the claim, then 20 less for
  // the purchase. The page's 600 thus means that he began with 320.
  const double before = info().pespect;
  goHome();
  tap("bar", "btYoujia");
  tap("youxiang", "btn_claim");
  EXPECT_EQ(info().pespect, before + 300);
  toTheExchange(*this);
  tap(HALL, "btn_buy");
  EXPECT_EQ(info().pespect, before + 280);
  EXPECT_EQ(text(HALL, "prestige_text"), "我的威望：600");
  // The client learns of a new day's counters only at its next entry.
  expectToAgreeWithTheServer({"clan_juan_num", "kswarc", "winc"});

  toTheTournament(*this);
  tap(TOURNAMENT, "btn_see");
  EXPECT_TRUE(shows("qvwarwindow"));
  const auto fights = [] { return core::PublicData::getInstance().isWar; };
  // First waits for the fight to begin. Without this, the wait for its end could be over before it
  // had started.
  until(fights);
  until([&] { return !fights(); }, 10min);
  enterAgain();
  expectToAgreeWithTheServer();
}

// The three states show which reason comes first: having signed up goes before the end of the
// sign-up, and this before the number of members signed up. Each state therefore still contains
// the reasons of the later ones.
TEST_F(TournamentPlayedTest, ASignUpIsRefusedForOneReasonAfterTheOther) {
  enter();
  constexpr std::pair<const char*, const char*> CASES[] = {
      {R"({"ret":0,"isbm":1,"isend":1,"bmnum":3})", "qv_ac_263"},
      {R"({"ret":0,"isbm":0,"isend":1,"bmnum":3})", "qv_ac_264"},
      {R"({"ret":0,"isbm":0,"isend":0,"bmnum":3})", "qv_ac_265"}};
  for (const auto& [state, refusal] : CASES) {
    answerNext("s_biwu_open", state);
    toTheTournament(*this);
    tap(TOURNAMENT, "cur_2");
    EXPECT_EQ(toasts(), toastOf(refusal));
  }

  toTheTournament(*this);
  commands();
  // The silver is changed in the client alone, so the refusal must come from there; the empty
  // command record confirms it. The old amount is put back afterwards.
  const double silver = std::exchange(info().coin, 99'999);
  tapAndAgree(*this, TOURNAMENT, "cur_2");
  EXPECT_EQ(toasts() + commands(), toastOf("qv_ac_39"));
  info().coin = silver;

  tap(TOURNAMENT, "cur_6");
  EXPECT_TRUE(shows(HALL, "btn_tournament"));
  EXPECT_FALSE(shows(TOURNAMENT));
}

TEST_F(TournamentPlayedTest, TheCarouselTurnsBackFromTheLastPageAlsoAfterASwipe) {
  enter();
  toTheTournament(*this);
  auto& pager = part<display::Scroller>(TOURNAMENT, "pager");
  pass(12s);
  EXPECT_EQ(pager.page(), 1u);
  // Puts the pager at its end as a swipe would. The next turn must lead to page 3 and not jump to
  // page 0.
  pager.setPosition(pager.limit());
  pass(10s);
  EXPECT_EQ(pager.page(), 3u);
}

TEST_F(TournamentPlayedTest, ThePageStandsStillBetweenTheCarouselsTurns) {
  enter();
  toTheTournament(*this);
  frame::GameBottom::getInstance().setVisible(false);  // its badges never stand still
  pass(30s);                                           // a notice runs through
  const auto& pager = part<display::Scroller>(TOURNAMENT, "pager");
  // Waits for one whole turn, so that the eight seconds below are counted from the moment the
  // pager comes to rest.
  until([&] { return pager.moving(); });
  until([&] { return !pager.moving(); });
  client().picture();
  // Takes the change left by the picture, so that the next call reports only what happens in the
  // eight seconds of rest. The ninth second must bring the next turn.
  client().stage.takeChange();
  pass(8s);
  EXPECT_FALSE(client().stage.takeChange());
  pass(1s);
  EXPECT_TRUE(client().stage.takeChange());
}

// The old rows must go at the tap, not with the reply, and stay away when the reply is a refusal.
TEST_F(TournamentPlayedTest, ARankingShowsNoOtherStagesRows) {
  enter();
  open(STANDINGS);
  EXPECT_TRUE(holds(text(STANDINGS), "五虎堂"));
  delayReply(8s);
  answerNext("s_biwu_rank", R"({"ret":1})");
  tap(STANDINGS, "tab1");
  EXPECT_FALSE(holds(text(STANDINGS), "五虎堂")) << "before the reply";
  pass(9s);
  EXPECT_FALSE(holds(text(STANDINGS), "五虎堂")) << "after a refusal";
  // The reply names stage 1 although tab2 asked, so its row must not be shown there. It appears on
  // tab1, where it belongs.
  answerNext("s_biwu_rank", R"({"ret":0,"t":1,"ls":[{"jfrank":1,"cname":"听雨楼"}]})");
  tap(STANDINGS, "tab2");
  EXPECT_FALSE(holds(text(STANDINGS), "听雨楼"));
  tap(STANDINGS, "tab1");
  EXPECT_TRUE(holds(text(STANDINGS), "听雨楼"));
}

}  // namespace
