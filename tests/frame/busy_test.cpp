/*
 * Checks that the busy layer holds back touches for four seconds, by tapping a cover underneath
 * it.
 */
#include "support/layers_fixture.h"

namespace frame {
namespace {

using namespace std::chrono_literals;
using BusyTest = LayersFixture;

TEST_F(BusyTest, ItSwallowsTouchesForFourSecondsFromItsFirstStart) {
  enter();
  int taps = 0;
  dialogs().onTap(dialogs().add<ui::BrelCover>(1080, 1920), [&] { ++taps; });
  const auto reaches = [&] {
    taps = 0;
    tap(1070, 1910);
    return taps == 1;
  };
  EXPECT_TRUE(reaches());

  core::send(core::SHOW_BUSY);
  pass(3s);
  // A second start does not prolong the span: touches are still held at 3.99 s and pass at 4 s.
  core::send(core::SHOW_BUSY);
  pass(990ms);
  EXPECT_FALSE(reaches());
  pass(10ms);
  EXPECT_TRUE(reaches());

  core::send(core::SHOW_BUSY);
  pass(1s);
  core::send(core::HIDE_BUSY);
  EXPECT_TRUE(reaches());
  // If the hidden span's timer still ran, it would end this one after 3 s.
  core::send(core::SHOW_BUSY);
  pass(3990ms);
  EXPECT_FALSE(reaches()) << "a new span has begun";
}

}  // namespace
}  // namespace frame
