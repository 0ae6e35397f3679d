#include "channel/platform_center.h"

#include <gtest/gtest.h>

TEST(PlatformCenterTest, ThereIsOnlyOne) {
  const channel::PlatformCenter first{core::Settings{}};
  EXPECT_THROW(channel::PlatformCenter{core::Settings{}}, std::logic_error);
}
