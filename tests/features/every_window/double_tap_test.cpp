#include <gtest/gtest.h>

#include "../bag/taps.h"
#include "../mine/taps.h"
#include "app/client.h"
#include "core/entry_events.h"
#include "platform/json.h"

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
  return [=](Play& play) {
    play.tap(bar, button);
    play.tap(page, tab);
  };
}

// The page opens with a reply. The pause lets its command leave right after the first touch.
void toTheSevenDays(Play& play) {
  play.tap("bar", "btzhaocaimao");
  play.scroll("qvhuodongkaifuwin", 450);
  play.pass(200ms);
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
};

struct DoubleTapTest : testing::TestWithParam<std::tuple<DoubleTap, int>> {};

TEST_P(DoubleTapTest, MeansOneTap) {
  const auto& [row, height] = GetParam();
  Play play({1080, height});
  const auto outcomeOf = [&play, &row = row](int taps) {
    play.enter();
    if (row.reach) row.reach(play);
    play.toasts();
    play.commands();
    const display::Point place = play.bringIntoView(play.part(row.window, row.button, row.nth));
    for (int tap = 0; tap < taps; ++tap) {
      for (const auto phase : {platform::TouchPhase::Began, platform::TouchPhase::Ended}) {
        const platform::Input input = platform::TouchInput{0, phase, place.x, place.y};
        play.client().handle({&input, 1});
      }
      play.pass(200ms);
    }
    play.pass(3s);
    std::string outcome = play.commands() + play.toasts();
    for (const std::string& dialog : play.dialogs()) outcome += dialog + " ";
    core::send(core::GAME_OTHER_START);  // back to the login
    play.pass(1s);
    return outcome;
  };
  const std::string once = outcomeOf(1);
  EXPECT_EQ(outcomeOf(2), once);
}

INSTANTIATE_TEST_SUITE_P(Every, DoubleTapTest,
                         testing::Combine(testing::ValuesIn(DOUBLE_TAPS),
                                          testing::Values(1920, 1482)));

}  // namespace
