#pragma once

#include <mutex>

#include "support/screen_fixture.h"
#include "support/server.h"

// Stands for the message server in tests that have none: it only listens.
class MessageServer {
 public:
  explicit MessageServer(ScreenFixture& client) : client_(client) {}

  void connect() {
    client_.shared.msg_server_ip = "127.0.0.1";
    client_.shared.msg_server_port = server_.port();
    client_.session.socketInit();
    heard();  // takes the greeting
  }

  // What the client has written since. It waits for the first bytes of it.
  std::string heard() {
    for (int round = 0; round < 2000; ++round) {
      client_.network.wait(std::chrono::milliseconds{2});
      client_.network.update();
      const std::lock_guard lock(guard_);
      if (!wire_.empty()) return std::exchange(wire_, "");
    }
    return "nothing";
  }

 private:
  ScreenFixture& client_;
  std::mutex guard_;
  std::string wire_;
  const tests::TcpServer server_{[this](tests::Peer& peer) {
    for (std::string more; !(more = peer.read()).empty();) {
      const std::lock_guard lock(guard_);
      wire_ += more;
    }
  }};
};
