#include <gtest/gtest.h>
#include <string>

#include "display/stage.h"
#include "display/toolkit.h"

namespace display {
namespace {

// A box that shows nothing, for what only asks where things are.
class Box : public DisplayObject {
 public:
  Box(double width, double height) : area_{0, 0, width, height} {}
  Rect extent() const override { return area_; }
  void draw(Painter&) const override {}

 private:
  Rect area_;
};

struct TreeTest : testing::Test {
  platform::VirtualClock clock;
  platform::Timers timers{clock};
  Toolkit toolkit{clock, timers};
  Stage stage{clock};
};

TEST_F(TreeTest, AnObjectThatMovesOnItsStageHearsNothingAndOneThatLeavesTakesAllInsideAlong) {
  std::string heard;
  auto& first = stage.add<Container>();
  auto& second = stage.add<Container>();
  auto& box = first.add<Box>(10, 10);
  box.added.listen([&] { heard += '+'; });
  box.removed.listen([&] { heard += '-'; });
  stage.put(first);
  EXPECT_EQ(stage.indexOf(first), 1u);
  second.put(box);
  EXPECT_EQ(heard, "");
  second.removeFromParent();
  EXPECT_EQ(heard, "-");
  EXPECT_EQ(box.stage(), nullptr);
  toolkit.emptyBin();
}

}  // namespace
}  // namespace display
