/*
 * Drives single windows with hand-made answers and a clock that the test moves, to see what they
 * ask when the server is slow or refuses. Each test walks through a table of cases: it opens a
 * window, compares the pending commands with the expected text, and answers with a refusal.
 * Commands stay pending until they are answered or forgotten, so each case has to clear them and
 * close its dialogs before the next one starts.
 */
#include "features/nation/stronghold/commands.h"
#include "support/dialog_fixture.h"

namespace {

using namespace std::chrono_literals;
using nation::stronghold::StatusRequest;

// A server that takes its time, or says no.
struct SlowServerTest : DialogFixture {
  static constexpr std::int32_t NOW = 1'700'000'000;

  SlowServerTest()
      : DialogFixture({"paihangwin", "qiuzuxinxi", "qvtyinfowin", "qvtymainwin", "qvtyjudianwin",
                       "qvtyzhankuangwin", "qvzhuanpaizhaocaishopwin", "qvzzbwpmwin", "qvzzqiyuwin",
                       "rankingpaywin"}) {
    me.addWujiang(core::Fields(platform::Json{{"id", 601}, {"info", {{"itemid", 11011}}}}));
    // The records in the replies are dated from NOW, so the client's idea of the server's time has
    // to start there too.
    keys.ServerTime = NOW;
  }

  // A record that began so long ago that three seconds are left.
  static std::string beganBefore(int span) { return std::to_string(NOW - span + 3); }
  // He sees what he taps: a touch that follows at once would only end a double tap.
  void tapOn(std::string_view id) {
    clock.advance(display::DOUBLE_TAP);
    DialogFixture::tapOn(id);
  }
  void enterCity() {
    core::openWindow("qvtyinfowin", 1);
    answer(R"({"ret":0,"dis":601,"disi":"601","type":1})");
  }
  void openStronghold() {
    core::openPage("qvtyjudianwin", 1);
    // The page's files have to arrive before the answer is given.
    filesCome();
    answer(R"({"ret":0})");
  }
};

TEST_F(SlowServerTest, WhatIsOfUseWithoutItsListOpensAtOnce) {
  for (const char* window : {"qiuzuxinxi", "qvzhuanpaizhaocaishopwin"}) {
    core::openWindow(window);
    // The window must be on view and usable while its command is still unanswered.
    EXPECT_TRUE(dialog(window)->visible() && !busy()) << window;
    EXPECT_NE(commands(), "") << window;
    core::send(core::CLOSE_WINDOW, window);
    forgetCommands();
  }
}

TEST_F(SlowServerTest, ACountdownThatHasRunOutIsAskedAboutUntilTheServerAnswers) {
  const auto openTab = [this](const char* tab, const std::string& reply) {
    enterCity();
    tapOn(tab);
    answer(reply);
  };
  const struct {
    std::function<void()> open;
    const char* asks;
  } CASES[] = {
      {[&] {
         // A span of 14400 gives 1'700'000'000 - 14400 + 3 = 1'699'985'603, so the countdown ends
         // three seconds after the opening.
         core::openWindow("qvzzqiyuwin");
         answer(R"({"ret":0,"state":1,"qitime":)" + beganBefore(14400) + "}");
       },
       "qiyu_open "},
      {[&] {
         openTab("tab2",
                 R"({"ret":0,"currnum":2,"cqid":10001,"lasttime":)" + beganBefore(5760) + "}");
       },
       "s_ty_cq_open&city=1 "},
      {[&] {
         openTab("tab0",
                 R"({"ret":0,"zb":{"id":9,"itemid":90011},"refnum":1,"_num":3,"lasttime":)" +
                     beganBefore(86400) + "}");
       },
       "ty_zb_make&ref=0 "},
      {[&] {
         core::openPage("qvtymainwin");
         filesCome();
         answer(R"({"ret":0,"jdi":"1,0,0","addtime":")" + beganBefore(172800) + R"(,0,0"})");
       },
       "s_ty_open "},
  };
  for (const auto& [open, asks] : CASES) {
    SCOPED_TRACE(asks);
    open();
    // With three seconds left there is nothing to ask yet.
    EXPECT_EQ(commands(), "");
    for (int refusals = 0; refusals < 3; ++refusals) {
      // Ten seconds cover the three that are left and, in later rounds, the wait after a refusal.
      // The command must be there exactly once, not piled up.
      pass(10s);
      EXPECT_EQ(commands(), asks) << refusals;
      // An answer needs a pending command, so the loop ends here if the expectation above has
      // failed.
      if (commands().empty()) break;
      answer(R"({"ret":1})");
    }
    EXPECT_LE(std::ranges::count(toasts(), '|'), 1) << "he has asked for nothing";
    // The last refusal leaves the question open. While the process is stopped a whole minute may
    // bring no command, and the reset must bring it at once, without any time passing.
    core::send(core::STOP_WAR_PROCESS);
    pass(60s);
    EXPECT_EQ(commands(), "") << "in the background";
    core::send(core::RESET_WAR_PROCESS);
    EXPECT_EQ(commands(), asks);
    forgetCommands();
    dialogs().closeWhere([](const auto&) { return true; });
  }
}

TEST_F(SlowServerTest, WhatCouldNotBeShownIsAskedForByTheNextTap) {
  const struct {
    std::function<void()> open;
    const char *tab, *asks;
  } CASES[] = {
      {[&] { enterCity(); }, "tab0", "ty_zb_make&ref=0 "},
      {[&] { enterCity(); }, "tab2", "s_ty_cq_open&city=1 "},
      {[&] { core::openWindow("qvzzbwpmwin"); }, "tab0", "s_biwu_rank&t=0 "},
      {[&] { core::openWindow("rankingpaywin"); }, "tab0", "z_hd_payRank "},
      {[&] { core::openWindow("paihangwin"); }, "tab0", "rank&t=3 "},
      {[] {
         core::openWindow("qvtyzhankuangwin", StatusRequest{1, StatusRequest::CONTESTED});
       },
       "tab0", "ty_zk&city=1&t=1 "},
      {[] {
         core::openWindow("qvtyzhankuangwin", StatusRequest{1, StatusRequest::HELD});
       },
       "tab3", "ty_wingift&city=1&t=4 "},
      {[&] { openStronghold(); }, "btn_right", "ty_gzlist&city=1&t=1&page=2 "},
  };
  for (const auto& [open, tab, asks] : CASES) {
    SCOPED_TRACE(asks);
    open();
    // In the stronghold's case each round must ask for page 2 again: a refused page may not count
    // as turned.
    for (int refusals = 0; refusals < 3; ++refusals) {
      // Some windows send the command as they open; only where nothing is pending does the tap
      // have to bring it.
      if (commands().empty()) tapOn(tab);
      EXPECT_EQ(commands(), asks) << refusals;
      if (commands().empty()) break;
      answer(R"({"ret":1})");
      // A tap whose command is dropped must not count as asked, or the tap of the next round would
      // send nothing.
      dropsCommands = true;  // the server hasn't released it
      tapOn(tab);
      dropsCommands = false;
    }
    dialogs().closeWhere([](const auto&) { return true; });
  }
}

}  // namespace
