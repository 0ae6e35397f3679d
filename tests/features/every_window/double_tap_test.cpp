/*
 * Checks that a second tap on the same spot changes nothing: a run with two taps must end with the
 * same commands, toasts and dialogs as a run with one. A row names the button and the way to it,
 * and outcomeOf plays it from a new Play. The last test looks at the opposite case, a row of
 * notices where a steady series of taps must close one notice with each tap.
 */
#include <gtest/gtest.h>

#include "../bag/taps.h"
#include "../mine/taps.h"
#include "../nation/city/taps.h"
#include "core/events.h"
#include "platform/json.h"
#include "support/play/play.h"

namespace {

using namespace std::chrono_literals;

// What the first touch opens has something under the finger that spends, sells or attacks.
struct DoubleTap {
  std::string window, button;
  int nth = 0;
  std::function<void(Play&)> reach{};  // from the home page
};
void PrintTo(const DoubleTap& row, std::ostream* out) {
  *out << row.window << " " << row.button << " " << row.nth;
}

std::function<void(Play&)> toTheTab(std::string bar, std::string button, std::string page,
                                    std::string tab) {
  // Copies the four names, because the function it returns is kept in the table and runs long
  // after the arguments are gone.
  return [=](Play& play) {
    play.tap(bar, button);
    play.tap(page, tab);
  };
}

void toTheSevenDays(Play& play) {
  play.tap("bar", "btzhaocaimao");
  play.scroll("qvhuodongkaifuwin", 450);
}

const DoubleTap DOUBLE_TAPS[] = {
    {"qvhuodongkaifuwin", "chakan_btn", 0, toTheSevenDays},
    {"jingjiWin", "btn_exchange", 6, toTheTab("mainwin", "btn_2", "jingjiWin", "tab3")},
    {"Task", "claim_btn", 3, toTheTab("bar", "btTask", "Task", "tab3")},
    {"qvsellmainwin", "btn_buy", 5, [](Play& play) { play.tap("mainwin", "btn_1"); }},
    {"qvbaguazhenwin", "btn_fight", 0, [](Play& play) { play.open("qvbaguazhenwin"); }},
    {mine_taps::MINE, "slot5", 0,
     [](Play& play) {
       mine_taps::toTheMine(play);
       play.tap(mine_taps::MINE, "level60");
     }},
    {"qvmingmenstagewin", "btn_choose", 0,
     [](Play& play) {
       play.open("qvmingmenwin");
       play.tap("qvmingmenwin", "scalin_4");
     }},
    {"qvzbinfowinex", "xilian_btn", 0,
     [](Play& play) {
       play.open("qvzbinfowinex", platform::Json{{"data", 1007}});
     }},
    {"qvzbwearwinhas", "xiangqian_btn", 0,
     toTheTab("bar", "btWujiang", "qvzhuangbeiwin", "icon_1")},
    {"qvzhuangbeiwin", "icon_10", 0, [](Play& play) { play.tap("bar", "btWujiang"); }},
    {"baoxiangAlert", "btn_buy", 0, bag_taps::opening(21122)},
    {"qvguajishezhiwin", "btn_queren", 0,
     [](Play& play) {
       play.tap("bar", "btFight");
       play.open("qvguajishezhiwin");
     }},
    {"qvnanhuawin", "chou_btn1", 0, [](Play& play) { play.open("qvnanhuawin"); }},
    {"youxiang", "btn_delete", 0,
     [](Play& play) {
       // The common tail of both letters. The reply puts it after "id":1 and "id":2, so they
       // differ by id alone.
       const std::string letter =
           R"(,"fromid":9,"status":0,"title":"","content":"","itemInfo":""})";
       // Has to be arranged before the tap below, which asks for the list.
       play.answerNext("getGiftList",
                       R"({"ret":0,"gifts":[{"id":1)" + letter + R"(,{"id":2)" + letter + "]}");
       play.tap("bar", "btYoujia");
     }},
    {city_taps::CITY, "btn_gf_shuaxin", 0, city_taps::toWorkshop},
};

struct DoubleTapTest : testing::TestWithParam<std::tuple<DoubleTap, int>> {};

TEST_P(DoubleTapTest, MeansOneTap) {
  const auto& [row, height] = GetParam();
  const auto outcomeOf = [&row = row, height = height](int taps, double strays) {
    Play play({1080, height});
    play.enter();
    if (row.reach) row.reach(play);
    // That returns as commands leave. So the next ones leave right after the first touch.
    play.serverRecord();
    play.pass(500ms);
    // Both results are dropped here: what the way there has told and sent must not count in the
    // outcome.
    play.toasts();
    play.commands();
    // Found once, before the first touch. The second tap lands on the same point even if another
    // window lies there by then.
    const display::Point place = play.bringIntoView(play.part(row.window, row.button, row.nth));
    for (int tap = 0; tap < taps; ++tap) {
      play.touch(platform::TouchPhase::Began, place);
      play.touch(platform::TouchPhase::Ended, {place.x + strays, place.y});
      play.pass(200ms);
    }
    // Leaves time for late commands, replies and windows to show up in the outcome.
    play.pass(3s);
    std::string outcome = play.commands() + play.toasts();
    for (const std::string& dialog : play.dialogs()) outcome += dialog + " ";
    return outcome;
  };
  // The single tap is played with the same stray, so the test doesn't say what a strayed touch
  // does, just that two of them do the same as one.
  for (const double strays : {0.0, 1.5 * display::STRAY}) {
    const std::string once = outcomeOf(1, strays);
    EXPECT_EQ(outcomeOf(2, strays), once) << strays;
  }
}

INSTANTIATE_TEST_SUITE_P(Every, DoubleTapTest,
                         testing::Combine(testing::ValuesIn(DOUBLE_TAPS),
                                          testing::Values(1920, 1482)));

TEST(SteadyTapsTest, CloseEachNoticeOfARowHoweverLongTheFingerRests) {
  Play play;
  play.enter();
  constexpr int NOTICES = 6;
  for (const auto rests : {100ms, 200ms, 400ms}) {
    int told = 0, taps = 0;
    // Closing a notice calls this again and opens the next. The seventh call finds told at 7,
    // above NOTICES, and opens none, which ends the row.
    const std::function<void()> tell = [&] {
      if (++told <= NOTICES) core::alertWindowTitle("", std::to_string(told), tell);
    };
    // The limit of twelve taps ends the loop if taps stop closing notices.
    for (tell(); play.shows("alert") && taps < 2 * NOTICES; ++taps) {
      const display::Point place = play.bringIntoView(play.part("alert", "ok_btn"));
      play.touch(platform::TouchPhase::Began, place);
      play.pass(rests);
      play.touch(platform::TouchPhase::Ended, place);
      // Keeps the taps 500ms apart whatever the rest: after 400ms on the button 100ms remain.
      play.pass(500ms - rests);
    }
    EXPECT_EQ(taps, NOTICES) << rests / 1ms;
  }
}

}  // namespace
