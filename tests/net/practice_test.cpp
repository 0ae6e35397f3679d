#include "core/public_data.h"
#include "net/jconnector.h"
#include "net/net_fixture.h"
#include "net/socket_client.h"
#include "practice_server/server.h"

namespace net {
namespace {

using namespace std::chrono_literals;

// The client's signing and the server's check of it were written apart from each other.
TEST_F(NetFixture, ThePracticeServerUnderstandsTheClient) {
  practice::Server server;
  const core::Settings& settings = server.settings();
  const core::PublicData publicData(settings);
  keys.InitInfo(core::Fields(server.login()));
  keys.updatetime = 1;
  game.serverid = "1";
  JConnector channel(http, timers, clock, settings);
  channel.setHttpUrl(keys.SERVER + "game.php?");
  const auto answer = [&](const std::string& command) {
    core::Fields told;
    channel.postRequest("type=3000&ac=" + command, [&](const Reply& reply) { told = reply; });
    pass(600ms);
    EXPECT_TRUE(tests::until(network, [&] { return !told.empty(); }));
    return told;
  };
  EXPECT_GT(answer("getGameData").integer("level"), 1);
  EXPECT_EQ(answer("getuserinfo&otherid=10002").text("errorNum"), "");
  EXPECT_EQ(answer("getGameData").text("errorNum"), "") << "the server released it";
  EXPECT_EQ(takeLog(), "");

  SocketClient client(network, timers, [&] { return SocketClient::Player{"10001", "星"}; });
  core::Fields heard;
  const auto listener =
      bus.addEventListener(core::OSTREL_MESSAGE, [&](auto& message) { heard = message; });
  client.connect(client.data());
  EXPECT_TRUE(tests::until(network, [&] {
    pass(1s);
    return !heard.empty();
  }));
  EXPECT_EQ(heard.text("msg"), "5|主公星驾到，三军肃立！");
}

}  // namespace
}  // namespace net
