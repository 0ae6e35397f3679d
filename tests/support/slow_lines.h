#pragma once

// On a slow line the player goes on while his own command is still under way. Each row of a
// feature's table is a test: the reply to `first` takes eight seconds, and meanwhile he does
// `then`, which rests on what that reply will change. It may not cost him anything else than he
// saw.
//
//   const SlowLine MINE_COMMANDS[] = {
//       {.name = "another level's places",
//        .reach = [](Play& play) { play.open("qvkuangwin"); },
//        .first = [](Play& play) { play.tap("qvkuangwin", "tab_60"); },
//        .then = [](Play& play) { play.tap("qvkuangwin", "btn_dig"); },
//        .mayNotSend = "kuang_dig"},
//   };
//   NO_SURPRISE(mine, MINE_COMMANDS);

#include "support/played_fixture.h"

struct SlowLine {
  std::string name;
  Arrival arrival{};
  std::function<void(Play&)> reach{};  // from the home page, with quick replies
  std::function<void(Play&)> first;    // sends the command whose reply is late
  std::function<void(Play&)> then;     // all taps that follow, the OK of a question too
  // The command, with what tells it from those that may leave: "s_zb_sell", "wj_xz&wjid=602".
  std::string mayNotSend;
  bool isTold = true;  // that things have changed; false where the button rests instead
  std::string logs{};  // the lines that it leaves in the log
  std::vector<std::string> except{};  // passed on to `expectToAgreeWithTheServer`
};

struct SlowLineTest : PlayedFixture, testing::WithParamInterface<SlowLine> {
  static std::string nameOf(const testing::TestParamInfo<SlowLine>& row);
};

void PrintTo(const SlowLine& row, std::ostream* out);

#define NO_SURPRISE(feature, rows) \
  INSTANTIATE_TEST_SUITE_P(feature, SlowLineTest, testing::ValuesIn(rows), SlowLineTest::nameOf)
