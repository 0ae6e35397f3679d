/*
 * Tests the small blocks that a window is put together from: a count between two buttons, a bar, a
 * countdown, a tick box and a choice of ticks. They sit in one window, on a clock that the tests
 * move by hand. Taps and passing time go in, and what comes out is read from the texts, widths and
 * pictures on show or from the blocks' signals.
 */
#include <cmath>

#include "support/written_window.h"
#include "ui/blocks/count_chooser.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/fill_bar.h"
#include "ui/blocks/tick_box.h"

namespace ui {
namespace {

struct Controls : Written<> {
  Controls() {
    build(R"(<button id="down" upicon="minus_btn"/> <button id="up" x="100" upicon="plus_btn"/>
             <textarea id="count" size="30"/> <textarea id="time" size="30"/>
             <image id="bar" y="200" width="400" background="GameStatusExp"/>
             <textarea id="exp" size="30"/>
             <button id="box" y="300" upicon="AbuttonCheckNO"/>
             <button id="one" y="400" upicon="AbuttonCheckNO"/>
             <button id="two" y="500" upicon="AbuttonCheckNO"/>)");
    addListener(time.ended, [this] { ++endings; });
  }
  // Members are initialised before the constructor's body, so the blocks get their ids before
  // build() has loaded the elements.
  CountChooser count{*this, "down", "count", "up"};
  FillBar bar{*this, "bar", "exp"};
  Countdown time{*this, "time"};
  TickBox box{*this, "box"};
  TickChoice choice{*this, {"one", "two"}};
  int endings = 0;
};

struct ControlsTest : ScreenFixture {
  Controls& window = stage.add<Controls>();

  void tapOn(const char* id) { tap(*window.ui(id)); }
  double filled() const { return std::round(window.ui("bar")->width()); }
  bool showsTick(const char* id) const {
    return window.ui<BrelNewButton>(id)->face().texture().sheet == picture("AbuttonCheckYES").sheet;
  }
};

TEST_F(ControlsTest, ACountStaysWithinItsBounds) {
  std::string heard;
  window.count.changed.listen([&](int count) { heard += std::to_string(count); });
  window.count.range(1, 3);
  // From 1 the taps lead to 1, 2, 3, 3, 2, 3; the first and the fourth change nothing and aren't
  // told.
  for (const char* id : {"down", "up", "up", "up", "down", "up"}) tapOn(id);
  EXPECT_EQ(heard, "2323");
  EXPECT_FALSE(window.ui<BrelNewButton>("up")->enabledEx());

  window.count.range(1, 2);
  EXPECT_EQ(window.says("count"), "2");
  window.count.range(1, 0);  // nothing can be afforded
  EXPECT_EQ(window.count.count(), 1);
  EXPECT_EQ(heard, "2323") << "only the player's changes are told";
}

TEST_F(ControlsTest, ABarShowsItsShareWhateverTheFigures) {
  const double cases[][3] = {{1, 4, 100}, {0, 4, 0}, {9, 4, 400}, {-1, 4, 0},
                             {3, 0, 0},   {0, 0, 0}, {NAN, 4, 0}, {3, 4, 300}};
  // The bar is 400 wide, so 1 of 4 fills 100. The last case has to stay last, as its figures are
  // read again after the loop.
  for (const auto& [part, whole, width] : cases) {
    window.bar.show(part, whole);
    EXPECT_EQ(filled(), width) << part << " of " << whole;
  }
  EXPECT_EQ(window.says("exp"), "3/4");
}

TEST_F(ControlsTest, ABarRunsFullAtALevelGainedAndTheNewestFiguresWin) {
  window.bar.show(2, 4);
  // The bar first runs from 200 to its full 400, then from 0 to the 100 of 2 in 8. Half a second
  // for either puts it at 300 after 250 ms and at 50 after 750.
  window.bar.glide(2, 8, true);
  pass(250ms);
  EXPECT_EQ(filled(), 300);
  pass(500ms);
  EXPECT_EQ(filled(), 50);
  pass(300ms);
  EXPECT_EQ(filled(), 100);

  window.bar.glide(1, 8, true);
  pass(100ms);
  window.bar.show(6, 8);
  EXPECT_FALSE(toolkit.motion.moving());
  pass(2s);
  EXPECT_EQ(filled(), 300);
}

TEST_F(ControlsTest, ACountdownKeepsTimeThroughLateTicksAndEndsOnce) {
  // Moves the start off the clock's whole seconds: the first second has to be counted from
  // start().
  pass(700ms);
  window.time.start(3600);
  pass(990ms);
  EXPECT_EQ(window.says("time"), "01:00:00");
  pass(10ms);
  EXPECT_EQ(window.says("time"), "00:59:59");
  pass(1700s, 1700ms);
  EXPECT_EQ(window.says("time"), "00:31:39");
  pass(1h, 1min);
  EXPECT_EQ(window.says("time"), "00:00:00");

  // Without AtZero::Ends such a start ends nothing; the one ending comes from the hour above.
  for (const double over : {0.0, -5.0, double(NAN)}) {
    window.time.start(over);
    pass(2s);
  }
  EXPECT_EQ(window.endings, 1);
}

TEST_F(ControlsTest, ACountdownFromZeroEndsOnRequestButASecondLater) {
  window.time.start(0, Countdown::AtZero::Ends);
  EXPECT_EQ(window.says("time"), "00:00:00");
  pass(990ms);
  EXPECT_EQ(window.endings, 0);
  pass(10ms);
  EXPECT_EQ(window.endings, 1);

  window.time.start(-5, Countdown::AtZero::Ends);
  window.time.start(60);
  pass(5s);
  EXPECT_EQ(window.endings, 1) << "a newer start takes the end back";
}

TEST_F(ControlsTest, TimeInTheBackgroundCountsOnceWhetherTheDeviceSleptOrNot) {
  window.time.start(100);
  // Thirty seconds pass in either round: first the clock shows them too, then only timeAdd does.
  // Counted twice, the first would leave 40.
  for (const auto& [clockWent, left] : {std::pair{30s, 70}, {0s, 40}}) {
    core::send(core::STOP_WAR_PROCESS);
    pass(clockWent, 1s);
    session.timeAdd = 30;
    core::send(core::RESET_WAR_PROCESS);
    EXPECT_EQ(window.says("time"), core::timeStr(left));
  }
  core::send(core::RESET_WAR_PROCESS);  // without a pause before it
  pass(1s);
  EXPECT_EQ(window.time.left(), 39);

  core::send(core::STOP_WAR_PROCESS);
  session.timeAdd = 500;
  core::send(core::RESET_WAR_PROCESS);
  EXPECT_EQ(window.endings, 1);
}

// A reply that was under way while the device slept tells the figures of then, and a later one that
// much time has passed. Its seconds are whole ones, so it may be a second off.
TEST_F(ControlsTest, TheServersTimeEndsACountdownThatBeganTooLate) {
  keys.ServerTime = 1000;
  session.replied();
  window.time.start(100);
  pass(10s, 1s);
  // 1011 is 11 seconds after the reply at the start against 10 on the clock, which is within the
  // second allowed. 1060 leaves 100 - 60 and that second, 41; 1020 is older and gives no time
  // back.
  for (const auto& [serverTime, left] : {std::pair{1011u, 90}, {1060u, 41}, {1020u, 41}}) {
    keys.ServerTime = serverTime;
    session.replied();
    EXPECT_EQ(window.time.left(), left) << serverTime;
  }
  keys.ServerTime = 9000;
  session.replied();
  pass(1s);
  EXPECT_EQ(window.endings, 1);
}

TEST_F(ControlsTest, ACountdownStartsInFullLongAfterTheLastReply) {
  keys.ServerTime = 1000;
  session.replied();
  pass(10min, 1s);
  window.time.start(100);
  // The 600 seconds since the last reply went by before the start, so they mustn't be taken off.
  keys.ServerTime = 1600;
  session.replied();
  EXPECT_EQ(window.time.left(), 100);
}

TEST_F(ControlsTest, ATickMayBeRefusedButAlwaysTakenAway) {
  bool allowed = false;
  int changes = 0;
  window.box.allowed = [&] { return allowed; };
  window.box.changed.listen([&](bool) { ++changes; });
  tapOn("box");
  EXPECT_FALSE(window.box.ticked() || showsTick("box"));
  allowed = true;
  tapOn("box");
  EXPECT_TRUE(window.box.ticked() && showsTick("box"));
  allowed = false;
  tapOn("box");
  EXPECT_FALSE(window.box.ticked() || showsTick("box"));
  EXPECT_EQ(changes, 2);
}

TEST_F(ControlsTest, OfAChoiceOnlyOneIsTicked) {
  std::string heard;
  window.choice.changed.listen([&](std::size_t index) { heard += std::to_string(index); });
  // The second tap on "two" neither unticks it nor is told.
  for (const char* id : {"one", "two", "two"}) tapOn(id);
  EXPECT_EQ(heard, "01");
  EXPECT_TRUE(!showsTick("one") && showsTick("two"));
}

}  // namespace
}  // namespace ui
