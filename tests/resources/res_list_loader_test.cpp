/*
 * Checks how a `ResListLoader` fetches portraits from an HTTP server that the fixture runs itself.
 * The loader answers through two events, which the fixture writes into `told` as `key:width` or
 * `key:error`, so that one string shows both what came and in which order. As the width is the
 * number asked for, it tells a fresh picture from a kept one. A test adds portraits, moves the
 * queue on with `tick` and waits for the network with `until`.
 */
#include "resources/res_list_loader.h"

#include "core/client_data.h"
#include "core/formatting.h"
#include "support/resources_fixture.h"
#include "support/server.h"

namespace resources {
namespace {

// Player 7 plays. The server has a portrait for everyone but player 404; each is as wide as the
// player's number.
struct PortraitTest : ResourcesFixture {
  core::ClientData stored{clock, files, [] { return "7"; }};
  tests::HttpServer server{[](const std::string& request) {
    // The number stands between `.png` and the last slash before it: `/face/3.png` gives 3.
    // Slashes further on in the request don't count.
    const int player =
        std::stoi(request.substr(request.find_last_of('/', request.find(".png")) + 1));
    if (player == 404) return tests::Reply{.status = 404};
    return tests::Reply{.body = platform::encodePng(noise(player, 4))};
  }};
  std::unique_ptr<ResListLoader> loader;
  std::string told;

  PortraitTest() {
    keys.FACE_PATH = server.address("/face/");
    renew();
  }
  void renew() {
    // Without this the old loader would still live while the new one is made.
    loader.reset();
    loader = std::make_unique<ResListLoader>(clock, timers, files, [] { return "7"; });
    loader->loadcomplete.listen([this](const std::string& key, const display::Texture& picture) {
      told += key + ":" + std::to_string(int(picture.width)) + " ";
    });
    loader->loaderror.listen([this](const std::string& key) { told += key + ":error "; });
  }
  void tick(int times = 1) {
    while (times--) {
      clock.advance(std::chrono::milliseconds{200});
      timers.update();
    }
  }
  std::filesystem::path kept(const std::string& key) const {
    const std::string day = core::getToday(clock);
    return storage.path / "tarvophoto" / day / (day + key + ".png");
  }
};

TEST_F(PortraitTest, TheyComeOneAfterTheOtherAndTheOwnOneAtOnce) {
  loader->addLoaderInfo("first", 3);
  loader->addLoaderInfo("missing", 404);
  loader->addLoaderInfo("last", 5);
  loader->addLoaderInfo("last", 6);
  loader->addLoaderInfo("given up", 9);
  loader->deleteLoaderInfo("given up");
  loader->addLoaderInfo("me", 7);
  ASSERT_TRUE(until([&] { return told == "me:7 "; })) << told;
  EXPECT_FALSE(std::filesystem::exists(kept("me")));

  tick(3);
  ASSERT_TRUE(until([&] { return told == "me:7 first:3 "; })) << told;
  EXPECT_EQ(server.requests().size(), 2u) << "the next one waits for its tick";
  tick();
  ASSERT_TRUE(until([&] { return told == "me:7 first:3 missing:error "; })) << told;
  tick();
  ASSERT_TRUE(until([&] { return told == "me:7 first:3 missing:error last:5 "; })) << told;
  tick(5);
  // These are 7, 3, 404 and 5. The second `last` and the one given up were never asked for.
  EXPECT_EQ(server.requests().size(), 4u);
  EXPECT_GT(timers.untilNext(std::chrono::hours{1}), std::chrono::minutes{1})
      << "an empty queue doesn't wake the client";
}

TEST_F(PortraitTest, APortraitIsKeptForTheDayAndReadAgainOnOneKindOfDevice) {
  const auto load = [&](double player) {
    told.clear();
    loader->addLoaderInfo("rival", player);
    tick();
    until([&] { return !told.empty(); });
    return told;
  };
  EXPECT_EQ(load(3), "rival:3 ");
  ASSERT_TRUE(std::filesystem::exists(kept("rival")));
  renew();
  EXPECT_EQ(load(5), "rival:3 ") << "today's, although it has changed";

  // With this `osIndex` the kept file isn't used: the picture is fetched anew and the file written
  // over.
  game.osIndex = 3;
  EXPECT_EQ(load(5), "rival:5 ");
  const auto size = std::filesystem::file_size(kept("rival"));
  EXPECT_EQ(load(5), "rival:5 ");
  EXPECT_EQ(std::filesystem::file_size(kept("rival")), size) << "replaced, not added to";

  game.osIndex = 2;
  // With its file removed the key gives an error, although the server has the picture. A day later
  // it is fetched again, now 4 wide.
  std::filesystem::remove(kept("rival"));
  EXPECT_EQ(load(5), "rival:error ");
  clock.advance(std::chrono::hours{24});
  EXPECT_EQ(load(4), "rival:4 ");
}

TEST_F(PortraitTest, TheQueueHasAnEndAndKeysNameNoFolders) {
  // The keys 0 to 50 fit, which makes 51. The next one is refused inside `addLoaderInfo`, before
  // any tick.
  for (int i = 0; i < 51; ++i) loader->addLoaderInfo(std::to_string(i), 3);
  EXPECT_EQ(told, "");
  loader->addLoaderInfo("one too many", 3);
  loader->addLoaderInfo("../../tarvo_2013", 3);
  EXPECT_EQ(told, "one too many:error ../../tarvo_2013:error ");
  tick();
  // A load may still be under way here. Neither its end nor the next tick may add to `told`, which
  // outlives the loader.
  loader.reset();
  settle();
  tick();
  EXPECT_EQ(told, "one too many:error ../../tarvo_2013:error ") << "nobody hears what comes late";
}

}  // namespace
}  // namespace resources
