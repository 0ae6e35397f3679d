#include "core/client_data.h"
#include "core/events.h"
#include "support/played_fixture.h"

namespace {

using LevelTipsTest = PlayedFixture;

Arrival atLevel(int level) {
  return {.player = "newcomer", .orders = {"recruit " + std::to_string(level)}};
}

TEST_F(LevelTipsTest, WhoSkipsLevelsIsShownWhatTheyOpenAtHisNextEntry) {
  enter(atLevel(4));
  info().level = 12;
  core::openWindow("qvleveupwin");
  pass(std::chrono::seconds{5});
  EXPECT_FALSE(shows("bar", "guide"));
  EXPECT_EQ(text("bar", "btZudui"), "");

  enterAgain(atLevel(12));
  EXPECT_EQ(text("bar", "btZudui"), "新");
  tap("bar", "glow");
  EXPECT_TRUE(shows("qvbingfawin"));

  enterAgain(atLevel(12));
  EXPECT_FALSE(shows("bar", "guide"));
  EXPECT_EQ(text("bar", "btZudui"), "");
}

TEST_F(LevelTipsTest, AnImpossibleLevelIsNotCountedUpTo) {
  enter(atLevel(4));
  info().level = 2'000'000'000;
  core::openWindow("qvleveupwin");
  const core::Fields kept(core::ClientData::getInstance().getObject("level_tips"));
  EXPECT_EQ(kept.integer("level"), 2'000'000'000);
  EXPECT_LT(kept.text("skipped").size(), 100u);
}

}  // namespace
