/*
 * Lets the client's real channel talk to the practice server over HTTP, to show that both sides
 * agree on login, form encoding and replies. The login must be read first, because the channel's
 * address is built from it. Commands then go out one at a time, each waiting for its reply.
 */
#include "net/jconnector.h"
#include "net/net_fixture.h"
#include "practice_server/server.h"

namespace practice {
namespace {

struct PracticeClientTest : net::NetFixture {
  Server server;
  const core::Settings settings = server.settings();
  net::JConnector channel{http, timers, clock, settings};
};

TEST_F(PracticeClientTest, TheClientsCommandsAreUnderstoodOneAfterTheOther) {
  keys.InitInfo(core::Fields(server.login()));
  keys.updatetime = 1;  // the game data may be asked for
  channel.setHttpUrl(keys.SERVER + "game.php?");
  std::vector<net::Reply> replies;
  for (const char* command : {"getGameData", "s_hd_info", "getuserinfo&otherid=10003",
                              "s_name&name=%E5%88%98+%26%E5%A4%87", "getGameData"}) {
    channel.postRequest(std::string("type=3000&ac=") + command,
                        [&](const net::Reply& reply) { replies.push_back(reply); });
    const std::size_t before = replies.size();
    pass(std::chrono::milliseconds{600});
    ASSERT_TRUE(tests::until(network, [&] { return replies.size() > before; }));
    EXPECT_EQ(replies.back().result, 1) << command << ": " << replies.back().text("reason");
  }
  EXPECT_EQ(replies[0].text("username"), "关山月");
  EXPECT_EQ(replies[2].object("info").text("username"), "风满楼");
  // The transport's result is 1 for s_name as well; only its ret says that the command is not
  // known. The getGameData that follows shows that the channel goes on working.
  EXPECT_EQ(replies[3].integer("ret"), UNKNOWN);
}

}  // namespace
}  // namespace practice
