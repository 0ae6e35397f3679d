/*
 * Runs TcpConnection against a real server on the local machine, whose side of the talk is the
 * function given to TcpServer. Connecting, sending and receiving proceed while the network is
 * driven, so the tests wait with until() for a condition instead of expecting results at once. The
 * connection refers to its Network and is declared after it, so that it is destroyed first.
 */
#include "platform/tcp.h"

#include <gtest/gtest.h>
#include <optional>
#include <thread>

#include "support/server.h"
#include "support/turns.h"

namespace platform {
namespace {

using tests::Peer;
using tests::TcpServer;
using tests::until;

TEST(TcpTest, CarriesMegabytesBothWaysForASlowReader) {
  TcpServer server([](Peer& peer) {
    for (std::string bytes; !(bytes = peer.read()).empty();) peer.write(bytes);
  });
  Network network;
  std::string sent;
  for (int i = 0; sent.size() < 5'000'000; ++i) sent += std::to_string(i) + ',';
  TcpConnection connection(network, "127.0.0.1", server.port());
  EXPECT_EQ(connection.state(), TcpState::Connecting);
  // Both pieces are handed over while the connection is still being made, so they must be queued,
  // and in order.
  connection.send(sent.substr(0, 1000));
  connection.send(sent.substr(1000));
  std::string received;
  EXPECT_TRUE(until(network, [&] {
    // With at most 30,000 bytes a read, five million need at least 167 rounds.
    received += connection.read(30'000);
    return received.size() >= sent.size();
  }));
  // Comparing inside EXPECT_TRUE keeps a failure from printing megabytes.
  EXPECT_TRUE(received == sent);
  EXPECT_EQ(connection.state(), TcpState::Open);
}

TEST(TcpTest, TellsWhatHappensAndClosesOnlyAfterTheLastByteIsRead) {
  TcpServer server([](Peer& peer) { peer.write("farewell"); });
  const SystemClock clock;
  Network network;
  std::vector<TcpState> news;
  TcpConnection connection(network, "127.0.0.1", server.port(),
                           [&] { news.push_back(connection.state()); });
  EXPECT_TRUE(until(network, [&] { return news.size() == 2; }));
  network.update();
  const Duration start = clock.now();
  network.wait(20ms);
  EXPECT_GE(clock.now() - start, 20ms) << "unread bytes must not keep the client awake";

  EXPECT_EQ(connection.read(4), "fare");
  EXPECT_EQ(connection.read(100), "well");
  EXPECT_TRUE(until(network, [&] { return connection.state() == TcpState::Closed; }));
  EXPECT_EQ(connection.reason(), "Closed by the peer");
  EXPECT_EQ(connection.read(100), "");
  connection.send("too late");
  network.update();
  // The first Open tells of the connection, the second of the bytes that came. Sending after the
  // end adds no fourth entry.
  EXPECT_EQ(news, (std::vector{TcpState::Open, TcpState::Open, TcpState::Closed}));
}

TEST(TcpTest, SaysWhyItCannotConnect) {
  Network network;
  TcpConnection connection(network, "127.0.0.1", 1);
  connection.send("login");
  EXPECT_TRUE(until(network, [&] { return connection.state() == TcpState::Closed; }));
  EXPECT_TRUE(connection.reason().starts_with("Failed to connect")) << connection.reason();
}

TEST(TcpTest, SurvivesAPeerThatBreaksOffWhileItSends) {
  TcpServer server([](Peer&) {});
  Network network;
  TcpConnection connection(network, "127.0.0.1", server.port());
  const std::string chunk(100'000, 'x');
  EXPECT_TRUE(until(network, [&] {
    // Sending goes on inside the condition, because a break may show only when a later write
    // fails.
    connection.send(chunk);
    return connection.state() == TcpState::Closed;
  }));
}

TEST(TcpTest, ItsNewsMayEndItAndOthers) {
  TcpServer server([](Peer& peer) { peer.read(); });
  Network network;
  std::optional<TcpConnection> one, other;
  int news = 0;
  const auto end = [&] {
    ++news;
    // This destroys the connection whose callback is running, and the other one while its own news
    // may be due in the same update; that news must then be dropped, so the count stays at 1.
    one.reset();
    other.reset();
  };
  one.emplace(network, "127.0.0.1", server.port(), end);
  other.emplace(network, "127.0.0.1", server.port(), end);
  network.update();
  std::this_thread::sleep_for(50ms);  // both stand before the next update sees either
  EXPECT_TRUE(until(network, [&] { return news > 0; }));
  EXPECT_EQ(news, 1);
}

}  // namespace
}  // namespace platform
