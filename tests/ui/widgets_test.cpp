#include "support/screen_fixture.h"
#include "ui/window.h"

namespace ui {
namespace {

using display::Rect;
using WidgetsTest = ScreenFixture;

TEST_F(WidgetsTest, AButtonGrowsUnderOneFingerAndFiresWhereverThatIsLifted) {
  auto& row = stage.add<display::Container>();
  int heardAbove = 0, fired = 0;
  row.touched.listen([&](auto&) { ++heardAbove; });
  auto& button = row.add<BrelNewButton>("AbuttonCommonBlue", "确定");
  button.resize(200, 100);
  button.triggered.listen([&] { ++fired; });

  press(50, 50);
  EXPECT_TRUE(near(button.face().bounds(), {-11, -5.5, 220, 110}));
  EXPECT_EQ(row.bounds(), (Rect{0, 0, 200, 100})) << "a press moves nothing else";
  press(60, 60, 1), release(1);
  EXPECT_EQ(fired, 0) << "a second finger";
  moveTo(900, 900), release();
  EXPECT_EQ(fired, 1);
  EXPECT_TRUE(near(button.face().bounds(), {0, 0, 200, 100}));
  EXPECT_EQ(heardAbove, 0);

  press(50, 50);
  stage.cancelTouches();
  EXPECT_EQ(fired, 1) << "a call that comes in buys nothing";
  EXPECT_TRUE(near(button.face().bounds(), {0, 0, 200, 100}));

  button.enabledEx(false);
  tap(button);
  EXPECT_TRUE(fired == 1 && button.visible() && button.face().grey() == 1);
  button.enabledEx(true);
  tap(button);
  EXPECT_TRUE(fired == 2 && button.face().grey() == 0 && button.face().alpha() == 1);
}

}  // namespace
}  // namespace ui
