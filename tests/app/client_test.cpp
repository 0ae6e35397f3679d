#include "app/client.h"

#include <gtest/gtest.h>

#include "platform/log.h"
#include "support/environment.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

struct ClientTest : testing::Test {
  const TemporaryFolder folder;
  Options options;

  ClientTest() {
    options.headless = true;
    options.storage = folder.path;
  }
};

TEST_F(ClientTest, DrawsWhenSomethingHasChangedOrThePictureIsLost) {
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

TEST_F(ClientTest, WithoutADisplayItLeavesThePlayersKeyringAlone) {
  const EnvironmentValue bus("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
  Client client(options, {});
  std::string logged;
  platform::setLogSink([&](std::string_view line) { logged += line; });
  EXPECT_TRUE(client.secrets.set("login", "open sesame"));
  platform::setLogSink({});
  EXPECT_EQ(logged, "") << "a keyring that was asked has failed";
}

}  // namespace
}  // namespace app
