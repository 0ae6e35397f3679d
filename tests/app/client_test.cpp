#include "app/client.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"

namespace app {
namespace {

TEST(ClientTest, DrawsWhenSomethingHasChangedOrThePictureIsLost) {
  const TemporaryFolder folder;
  Options options;
  options.headless = true;
  options.storage = folder.path;
  Client client(options, {});
  const auto drawn = [&] {
    const std::size_t before = client.frames();
    for (int turn = 0; turn < 3; ++turn) client.turn(platform::Duration{0});
    return client.frames() - before;
  };
  EXPECT_EQ(drawn(), 1u);
  EXPECT_EQ(drawn(), 0u);
  client.handle(std::vector<platform::Input>{platform::RedrawInput{}});
  EXPECT_EQ(drawn(), 1u);
}

}  // namespace
}  // namespace app
