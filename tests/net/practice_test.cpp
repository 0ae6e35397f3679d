/*
 * Drives the client against a practice server in the same process: signed commands go over HTTP
 * through JConnector, and a greeting comes over the message socket. The server hands out the
 * settings that both tests build on. Replies arrive through callbacks while the network is polled,
 * and the virtual clock moves when a test passes time.
 */
#include "core/public_data.h"
#include "net/jconnector.h"
#include "net/net_fixture.h"
#include "net/socket_client.h"
#include "practice_server/server.h"

namespace net {
namespace {

using namespace std::chrono_literals;

// The client's signing and the server's check of it were written apart from each other.
struct PracticeTest : NetFixture {
  // Stands before settings, which is made from it.
  practice::Server server;
  const core::Settings settings = server.settings();
};

TEST_F(PracticeTest, CommandsAreUnderstoodOneAfterTheOther) {
  keys.InitInfo(core::Fields(server.login()));
  keys.updatetime = 1;
  game.serverid = "1";
  JConnector channel(http, timers, clock, settings);
  channel.setHttpUrl(keys.SERVER + "game.php?");
  std::vector<Reply> replies;
  // The name decodes to "刘 &备", so a space and an ampersand inside a value have to survive the
  // signing.
  for (const char* command : {"getGameData", "s_hd_info", "getuserinfo&otherid=10003",
                              "s_name&name=%E5%88%98+%26%E5%A4%87", "getGameData"}) {
    const std::size_t before = replies.size();
    EXPECT_TRUE(channel.postRequest(std::string("type=3000&ac=") + command,
                                    [&](const Reply& reply) { replies.push_back(reply); }));
    pass(600ms);
    ASSERT_TRUE(tests::until(network, [&] { return replies.size() > before; }));
    EXPECT_EQ(replies.back().result, 1) << command << ": " << replies.back().text("reason");
  }
  EXPECT_EQ(replies[0].text("username"), "关山月");
  EXPECT_EQ(replies[2].object("info").text("username"), "风满楼");
  EXPECT_EQ(replies[3].integer("ret"), practice::UNKNOWN);
  EXPECT_EQ(takeLog(), "");
}

TEST_F(PracticeTest, TheMessageServerGreets) {
  const core::PublicData publicData(settings);
  SocketClient client(network, timers, [] { return SocketClient::Player{"10001", "星"}; });
  core::Fields heard;
  const auto listener =
      bus.addEventListener(core::OSTREL_MESSAGE, [&](auto& message) { heard = message; });
  client.connect(client.data());
  // The condition moves the clock itself, a second at each look, so the client's timers run while
  // the network is polled.
  EXPECT_TRUE(tests::until(network, [&] {
    pass(1s);
    return !heard.empty();
  }));
  EXPECT_EQ(heard.text("msg"), "5|主公星驾到，三军肃立！");
}

}  // namespace
}  // namespace net
