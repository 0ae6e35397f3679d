/*
 * The tests check what VadodiCenter sends and where: plain lines to a socket, the older chat texts
 * as encoded commands, and a notice that is paid for when its reply comes. The first test runs a
 * local TCP server and compares all the bytes it has received. The others read the fixture's
 * commands or feed replies in.
 */
#include "actions/message_hub.h"

#include "actions/steps.h"
#include "support/command_fixture.h"
#include "support/server.h"

namespace actions {
namespace {

using namespace std::chrono_literals;

struct MessageHubTest : CommandFixture {
  VadodiCenter& hub = VadodiCenter::getInstance();
};

TEST_F(MessageHubTest, LinesGoOutAsTheyAreOnceThereIsASocket) {
  std::mutex guard;
  std::string heard;
  // Declared after guard and heard, so it is destroyed before the variables that its handler uses.
  const tests::TcpServer server([&](tests::Peer& peer) {
    for (std::string bytes; !(bytes = peer.read()).empty();) {
      const std::lock_guard lock(guard);
      heard += bytes;
    }
  });
  // Drives the network for up to 2000 turns of 5 ms, about ten seconds. It compares the whole
  // text, so an extra byte fails as surely as a missing one.
  const auto hears = [&](const std::string& all) {
    for (int turn = 0; turn < 2000; ++turn) {
      network.wait(5ms);
      network.update();
      if (const std::lock_guard lock(guard); heard == all && session.socketdclient->isActive())
        return true;
    }
    return false;
  };
  game.serverid = "3";
  me.info.sid = "7";
  me.info.myName = "云";
  shared.msg_server_ip = "127.0.0.1";
  shared.msg_server_port = server.port();

  // Sent before there is a socket, this line is lost: the server's text begins with the login.
  hub.sendLabaMessage("too early");
  session.socketInit();
  ASSERT_TRUE(hears("login,3,7,云"));
  hub.sendLabaMessage("a,b|c", "7");
  sendSystemNotice("捷报");
  sendsocketHeartbeat("1");
  // The lines follow each other without a separator, and the comma and bar of "a,b|c" go out
  // unencoded.
  EXPECT_TRUE(hears("login,3,7,云a,b|cggmsg,3,捷报heart,3,1"));
  EXPECT_EQ(commands(), "");
}

TEST_F(MessageHubTest, TheOlderCommandsEncodeTheirTexts) {
  hub.sendGameMessage("a&b");
  hub.sendGmMessage("c");
  hub.sendFriendGameMessage("9", "d");
  hub.sendClanMessage("e");
  // Of the four kinds, 4 alone sends a command.
  for (const int kind : {1, 2, 3, 4}) hub.AddHearsyMsg(kind, "p");
  EXPECT_EQ(commands(),
            "type=5000&ac=sendgamemsg&msg=a%26b type=5000&ac=sendgmmsg&msg=c "
            "type=5000&ac=sendfriendgamemsg&fid=9&msg=d type=5000&ac=sendclanmsg&msg=e "
            "type=5000&ac=chuanwen&t=4&player=p&item=0&value=0&value2=0 ");
}

TEST_F(MessageHubTest, ANoticeCostsWhatItsReplyNames) {
  me.buySetPack(21104, 3);
  session.isFriend = true;  // whom he looks at doesn't pay
  std::string changes;
  const auto watching = bus.addEventListener(PACK_ITEM_CHANGE, [&](const PackItemChange& change) {
    changes += std::to_string(change.id) + ":" + std::to_string(change.count);
  });
  // The error names an item too but costs nothing. The good reply takes 1 of the 3, so one change
  // is told, with 2 left.
  for (const char* reply :
       {R"({"errorNum":9,"itemid":21104,"count":1})", R"({"itemid":21104,"count":1})"}) {
    hub.sendNoticeMessage("x");
    answer(reply);
  }
  EXPECT_EQ(changes, "21104:2");
}

}  // namespace
}  // namespace actions
