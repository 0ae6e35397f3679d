/*
 * Checks that the bar's hints come from reaching a level, not from entering the game at it.
 */
#include "core/events.h"
#include "support/played_fixture.h"

namespace {

using LevelTipsTest = PlayedFixture;

Arrival atLevel(int level) {
  return {.player = "newcomer", .orders = {"recruit " + std::to_string(level)}};
}

TEST_F(LevelTipsTest, OnlyTheLevelThatHeReachesSendsItsHints) {
  enter(atLevel(4));
  // Jumps from 4 straight to 11, so the hints of the levels between are passed over.
  info().level = 11;
  core::openWindow("qvleveupwin");
  pass(std::chrono::seconds{5});
  EXPECT_EQ(text("bar", "btZudui"), "新");
  EXPECT_EQ(text("bar", "btBingfa"), "") << "the tactics are a hint of the levels 5 and 10";
  EXPECT_FALSE(shows("bar", "guide"));

  enterAgain(atLevel(11));
  EXPECT_EQ(text("bar", "btBingfa") + text("bar", "btZudui"), "");
  EXPECT_FALSE(shows("bar", "guide"));
}

}  // namespace
