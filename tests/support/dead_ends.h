#pragma once

// No command may leave the player in a dead end. Each row of a feature's table is a test, in which
// the command is refused, then answered with an error, then carried out with its window closed
// before the reply, and then tried once more. After each try no cover stays, and client and server
// agree; and each shows that the try before it has left no button dead. In the end the home page
// shows the gold and the silver that he has left.
//
//   const DeadEnd BAG_COMMANDS[] = {
//       {.command = "s_sell",
//        .window = "pack",
//        .reach = [](Play& play) { play.open("pack"); },
//        .send = [](Play& play) { play.tap("pack", "btn_sell"); }},
//   };
//   NO_DEAD_END(bag, BAG_COMMANDS);

#include <optional>

#include "support/played_fixture.h"

struct DeadEnd {
  std::string command;
  std::string name{};  // tells the rows of one command apart
  std::string window;  // the window that is closed before the reply
  Arrival arrival{};
  // From the home page to the window. It is only taken again if the window has gone. None for a
  // command that the opening of the window sends: then each try starts at home.
  std::function<void(Play&)> reach{};
  std::function<void(Play&)> send;  // does all taps from there, the OK of a question too
  std::string refusal = R"({"ret":1})";
  int success = 0;                    // the `ret` of the practice server when it carries it out
  bool once = false;                  // after a success it can't be sent again
  std::vector<std::string> except{};  // passed on to `expectToAgreeWithTheServer`
};

struct DeadEndTest : PlayedFixture, testing::WithParamInterface<DeadEnd> {
  static std::string nameOf(const testing::TestParamInfo<DeadEnd>& row);

  void tryOnce(const char* when, const std::function<void()>& prepare);

 private:
  void comeToTheWindow();

  std::optional<std::vector<std::string>> dialogsThere_;  // those that `reach` has left open
};

void PrintTo(const DeadEnd& row, std::ostream* out);

#define NO_DEAD_END(feature, rows) \
  INSTANTIATE_TEST_SUITE_P(feature, DeadEndTest, testing::ValuesIn(rows), DeadEndTest::nameOf)
