/*
 * Checks when the client draws a frame: on a change or a lost picture, at half the pace while only
 * slow loops run, and later by itself when a frame was held back. These tests step a client by a
 * virtual clock and count its frames. The last test instead checks that a headless client stores a
 * secret without asking the keyring.
 */
#include "app/client.h"

#include <gtest/gtest.h>

#include "display/image.h"
#include "display/movie.h"
#include "platform/log.h"
#include "support/environment.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

using namespace std::chrono_literals;

struct ClientTest : testing::Test {
  const TemporaryFolder folder;
  Options options;
  platform::VirtualClock clock;

  ClientTest() {
    options.headless = true;
    options.storage = folder.path;
    options.width = 54;
    options.height = 96;
  }

  // Only this loop moves the virtual clock, one millisecond after each turn, so 100ms means 100
  // turns.
  std::size_t framesIn(Client& client, platform::Duration time) {
    const std::size_t before = client.frames();
    for (const auto end = clock.now() + time; clock.now() < end; clock.advance(1ms))
      client.turn(0ms);
    return client.frames() - before;
  }
};

TEST_F(ClientTest, DrawsWhenSomethingHasChangedOrThePictureIsLost) {
  Client client(options, {}, clock);
  EXPECT_EQ(framesIn(client, 100ms), 1u);
  EXPECT_EQ(framesIn(client, 100ms), 0u);
  client.handle(std::vector<platform::Input>{platform::RedrawInput{}});
  EXPECT_EQ(framesIn(client, 100ms), 1u);
}

TEST_F(ClientTest, SlowLoopsGetHalfOfTheFramesAndAllElseGetsAll) {
  // 16 * 33ms is 528ms, which holds 33 frames of 16ms or 16 frames of 33ms.
  constexpr std::size_t SLOW = 16, QUICK = 33;  // how many frames come in the time below
  Client client(options, {}, clock);
  // The first 100ms let the pace change before the counting starts.
  const auto frames = [&] {
    framesIn(client, 100ms);
    return framesIn(client, 16 * 33ms);
  };
  auto& thing = client.stage.add<display::Quad>(10, 10);
  std::vector<std::unique_ptr<display::Movie>> badges;
  // Five movies that tick every 50ms, started 10ms apart, change something about every 10ms, more
  // often than either pace.
  for (int i = 0; i < 5; ++i) {
    framesIn(client, 10ms);  // so that each ticks at moments of its own
    auto& badge = *badges.emplace_back(std::make_unique<display::Movie>(50ms));
    badge.addFrames(std::vector(2, display::placeholder()));
    client.stage.put(badge);
    badge.start();
  }
  EXPECT_EQ(frames(), SLOW);

  display::Tween breathing(5s), other;
  client.toolkit.motion.attach(breathing.scaleTo(thing, 2).repeat(0).reverse());
  EXPECT_EQ(frames(), SLOW);
  // The next count takes 628ms of the 1s delay, and the 400ms after it bring the time to 1028ms,
  // so the tween moves throughout the count that follows and ends only later.
  client.toolkit.motion.attach(other.restart(1s).delay(1s).moveTo(thing, 40, 0));
  EXPECT_EQ(frames(), SLOW) << "a tween that is still waiting";
  framesIn(client, 400ms);
  EXPECT_EQ(frames(), QUICK) << "a tween with an end";
  other.restart(100ms).moveTo(thing, 0, 40).repeat(0);
  EXPECT_EQ(frames(), QUICK) << "a quick loop";
  client.toolkit.motion.detach(other);

  platform::Timer runningText(client.timers, 10ms, [&] { thing.setX(thing.x() + 1); });
  runningText.start();
  EXPECT_EQ(frames(), QUICK);
  runningText.stop();
  client.stage.touch({0, platform::TouchPhase::Began, 1, 1});
  EXPECT_EQ(frames(), QUICK) << "a finger is down";
  client.stage.cancelTouches();
  EXPECT_EQ(frames(), SLOW);
}

TEST_F(ClientTest, AFrameThatWasHeldBackComesByItselfAndAPictureDoesNotWaitForIt) {
  Client client(options, {}, clock);
  client.stage.add<display::Quad>(54, 96, 0);
  client.turn(0ms);
  client.stage.add<display::Quad>(54, 96, 0xFF0000);
  // The virtual clock stands still during the turn and would show no sleep.
  const platform::Duration began = platform::SYSTEM_CLOCK.now();
  client.turn();
  EXPECT_LT(platform::SYSTEM_CLOCK.now() - began, 900ms) << "it must not sleep through that frame";
  EXPECT_EQ(client.frames(), 1u);
  EXPECT_EQ(client.picture().rgba[0], 0xFF);
  EXPECT_EQ(framesIn(client, 34ms), 1u);
}

TEST_F(ClientTest, WithoutADisplayItLeavesThePlayersKeyringAlone) {
  const EnvironmentValue bus("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
  Client client(options, {});
  std::string logged;
  platform::setLogSink([&](std::string_view line) { logged += line; });
  EXPECT_TRUE(client.secrets.set("login", "open sesame"));
  // The sink refers to logged, so it has to go before that string does.
  platform::setLogSink({});
  EXPECT_EQ(logged, "") << "a keyring that was asked has failed";
}

}  // namespace
}  // namespace app
