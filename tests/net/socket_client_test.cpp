/*
 * Checks how a byte stream is cut into messages, and how a client keeps its connection through
 * hang-ups, pauses and floods. The fixture runs a real TCP server whose threads record what each
 * connection says, while the test thread polls the network and moves a virtual clock. Bytes go in
 * with push(), and tick() lets a second pass and returns what the listener was told. A test waits
 * for the login before it pushes, because push() writes to the newest peer.
 */
#include "net/socket_client.h"

#include <mutex>
#include <sys/socket.h>

#include "core/public_data.h"
#include "net/logger.h"
#include "net/net_fixture.h"

namespace net {
namespace {

using namespace std::chrono_literals;

// The length is given as text so that a test can also write a wrong one. It counts UTF-16 units,
// not bytes: {"msg":"5|刘备😀"} has 8 units before the value, 2 + 2 + 2 in it and 2 after it, which
// makes 16.
std::string framed(const std::string& length, const std::string& json) {
  return "刘a=?" + length + json;
}

std::string read(PacketBuffer& buffer, std::string_view bytes) {
  std::string read;
  buffer.append(bytes);
  for (const core::Fields& packet : buffer.getPackets()) read += packet.text("msg") + "\n";
  return read;
}

TEST(PacketBufferTest, ReadsWhatIsCutAnywhere) {
  const std::string stream = framed("0016", R"({"msg":"5|刘备😀"})") +
                             framed("0011", R"({"msg":"a"})") + framed("0012", R"({"msg":"é!"})");
  // The cut goes through every place, also inside a character or a length, with a middle piece of
  // two bytes. The last piece needs std::min, since substr throws when it starts beyond the end.
  for (std::size_t first = 0; first <= stream.size(); ++first) {
    PacketBuffer buffer;
    std::string all;
    for (const auto& piece : {stream.substr(0, first), stream.substr(first, 2),
                              stream.substr(std::min(first + 2, stream.size()))})
      all += read(buffer, piece);
    EXPECT_EQ(all, "5|刘备😀\na\né!\n") << first;
  }
}

TEST(PacketBufferTest, ADamagedMessageIsTheEndOfWhatWasRead) {
  const std::string good = framed("0011", R"({"msg":"a"})");
  // A sign isn't accepted in a length, although "+011" would fit its text. "0010" cuts off the
  // closing brace, and "0002" holds valid units that are no JSON.
  for (const std::string& damaged :
       {framed("0000", ""), framed("+011", R"({"msg":"b"})"), framed("1e01", R"({"msg":"bc"})"),
        framed("0010", R"({"msg":"b"})"), framed("0002", "😀")}) {
    PacketBuffer buffer;
    // The good message before the damage is dropped along with the one after it, but the same
    // buffer reads on with the next bytes.
    EXPECT_EQ(read(buffer, good + damaged + good), "") << damaged;
    EXPECT_EQ(read(buffer, good), "a\n") << damaged;
  }
  PacketBuffer buffer;
  // A character that breaks off becomes U+FFFD, which counts as one unit, so the length of 11
  // still fits.
  EXPECT_EQ(read(buffer, framed("0011", "{\"msg\":\"\xE5\"}")), "\xEF\xBF\xBD\n");
}

struct SocketClientTest : NetFixture {
  // What the message server hears on each connection, one after the other.
  std::mutex guard;
  std::vector<tests::Peer*> peers;
  std::vector<std::string> heard;
  tests::TcpServer server{[this](tests::Peer& peer) {
    std::size_t self = 0;
    {
      const std::lock_guard lock(guard);
      // Peers and heard grow together under the lock, so this index stays with its connection when
      // newer ones are added.
      self = peers.size();
      peers.push_back(&peer);
      heard.emplace_back();
    }
    for (std::string bytes; !(bytes = peer.read()).empty();) {
      const std::lock_guard lock(guard);
      heard[self] += bytes;
    }
  }};
  core::PublicData publicData{core::Settings{}};
  // The client asks for the player through a function, so a test can take the player away or give
  // it back while the client lives.
  std::optional<SocketClient::Player> player{{"1204", "刘备"}};
  SocketClient client{network, timers, [this] { return player; }};
  const platform::Subscription messages =
      bus.addEventListener(core::OSTREL_MESSAGE, [this](auto& message) {
        takeLog();  // drops the name of the event
        told += message.text("msg") + "\n";
        // The text is noted before the throw, so tick() still shows it. The comparison holds if
        // nothing else was told since the last tick().
        if (told == "odd\n") throw std::out_of_range("too few fields");
      });
  std::string told;

  SocketClientTest() {
    // Has to be set before connecting, as the login carries it.
    game.serverid = "3";
    publicData.msg_server_port = server.port();
    client.connect({"127.0.0.1", server.port()});
  }

  // The server's threads don't wake the network.
  template <class Condition>
  bool soon(Condition happened) {
    // Real time, since sockets and threads don't follow the virtual clock.
    const auto end = std::chrono::steady_clock::now() + 10s;
    while (!happened()) {
      if (std::chrono::steady_clock::now() > end) return false;
      network.wait(1ms);
      network.update();
    }
    return true;
  }
  // Compares the whole text, so a surplus or repeated message fails too.
  bool hears(const std::string& text) {  // looks at the newest connection
    return soon([&] {
      const std::lock_guard lock(guard);
      return !heard.empty() && heard.back() == text;
    });
  }
  std::size_t connections() {
    const std::lock_guard lock(guard);
    return heard.size();
  }
  void push(const std::string& bytes) {
    peers.back()->write(bytes);
    network.wait(1s);
    network.update();
  }
  // Shuts both directions down but leaves the descriptor to its peer, then waits until the client
  // has noticed.
  void hangUp() {
    ::shutdown(peers.back()->socket(), SHUT_RDWR);
    EXPECT_TRUE(soon([&] { return !client.isActive(); }));
  }
  std::string tick() {
    pass(1s);
    return std::exchange(told, {});
  }

  const std::string login = "login,3,1204,刘备";
};

TEST_F(SocketClientTest, TellsOneMessageASecond) {
  EXPECT_TRUE(hears(login));
  EXPECT_EQ(tick(), "");
  // The texts beginning with 1| and 110| and the msg that is a number bring this listener nothing,
  // yet each uses up its second: hence three silent ticks before "odd".
  push(framed("0013", R"({"msg":"5|a"})") + framed("0013", R"({"msg":"1|b"})") +
       framed("0015", R"({"msg":"110|c"})") + framed("0009", R"({"msg":5})") +
       framed("0013", R"({"msg":"odd"})") + framed("0011", R"({"msg":"d"})"));
  EXPECT_EQ(tick(), "5|a\n");
  EXPECT_EQ(tick() + tick() + tick(), "");
  EXPECT_EQ(tick(), "odd\n") << "a listener may stumble over it";
  EXPECT_EQ(tick(), "d\n");
}

TEST_F(SocketClientTest, ALostConnectionComesBackOnceByItselfThenWithTheNextText) {
  EXPECT_TRUE(hears(login));
  // The last frame promises 11 units and brings one, so half a message is pending when the
  // connection breaks.
  push(framed("0011", R"({"msg":"a"})") + framed("0011", R"({"msg":"b"})") + framed("0011", "{"));
  EXPECT_EQ(tick(), "a\n");
  hangUp();
  tick();
  EXPECT_TRUE(soon([&] { return connections() == 2; }) && hears(login));
  push(framed("0011", R"({"msg":"c"})"));
  EXPECT_EQ(tick(), "b\n") << "what had come whole isn't lost";
  EXPECT_EQ(tick(), "c\n") << "and half a message isn't joined with the next connection's";

  // The one reconnection by itself is used up now, so passing time brings nothing until a text is
  // sent.
  hangUp();
  EXPECT_EQ(tick() + tick(), "");
  client.sendmsg("lost");
  // Of the two texts sent without a connection, the later one arrives, a tick after the login.
  client.sendmsg("semsg,3,hello");
  EXPECT_TRUE(soon([&] { return client.isActive(); }) && hears(login));
  tick();
  EXPECT_TRUE(hears(login + "semsg,3,hello"));
  // On an open connection a text goes out without waiting for a tick.
  client.sendmsg("heart");
  EXPECT_TRUE(hears(login + "semsg,3,helloheart"));
}

TEST_F(SocketClientTest, InTheBackgroundThereIsNoConnection) {
  EXPECT_TRUE(hears(login));
  push(framed("0011", R"({"msg":"a"})"));
  client.timestop();
  EXPECT_FALSE(client.isActive());
  EXPECT_EQ(tick() + tick(), "");
  client.timestart();
  tick();
  EXPECT_TRUE(soon([&] { return connections() == 2; }) && hears(login));
  // The message that came before the stop was kept and is told after the new login.
  EXPECT_EQ(tick(), "a\n");

  // Without a player neither the restart nor a text opens a connection, and clearSocket() is
  // called with none open.
  player.reset();
  client.timestop();
  client.timestart();
  tick();
  client.sendmsg("nobody's");
  EXPECT_FALSE(client.isActive());
  client.clearSocket();
  EXPECT_EQ(connections(), 2U);
}

TEST_F(SocketClientTest, APauseLetsItTryAgainAfterItsOneAttemptHasFailed) {
  EXPECT_TRUE(hears(login));
  client.timestart();
  hangUp();
  // With no player the one attempt comes to nothing, and giving the player back doesn't earn
  // another.
  const auto away = std::exchange(player, std::nullopt);
  tick();
  player = away;
  tick();
  EXPECT_EQ(connections(), 1U);
  // Stopping and starting again renews the attempt.
  client.timestop();
  client.timestart();
  tick();
  EXPECT_TRUE(soon([&] { return connections() == 2; }) && hears(login));
}

TEST_F(SocketClientTest, AServerThatFloodsHasToWait) {
  EXPECT_TRUE(hears(login));
  std::string flood;
  while (flood.size() < 32'000'000) flood += framed("0011", R"({"msg":"a"})");
  std::atomic<bool> sent = false;
  std::thread sender([&] {
    peers.back()->write(flood);
    sent = true;
  });
  client.timestart();
  // At one message a second, 600 ticks use up 600 frames of 21 bytes, about 12,600 of 32 million,
  // so the writer stays blocked if the client stops reading when it has enough.
  for (int i = 0; i < 600; ++i) {
    network.update();
    tick();
  }
  EXPECT_FALSE(sent);
  // Closing the connection ends the blocked write; without it join() would wait forever.
  client.clearSocket();
  sender.join();
}

}  // namespace
}  // namespace net
