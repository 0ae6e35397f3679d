#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/network.h"

namespace platform {

enum class TcpState { Connecting, Open, Closed };

// A connection that never blocks, neither for the name look-up nor for a peer that is slow. What
// its owner doesn't read stays with the system, which then slows the peer down.
class TcpConnection {
 public:
  // `news` is called from Network::update when the connection stands, when something has come since
  // the last read, and when it is closed. It may destroy the connection. After announcing bytes it
  // isn't called again, not even for a close, until the owner has called `read`.
  TcpConnection(Network& network, const std::string& host, int port,
                std::function<void()> news = {});
  ~TcpConnection();
  TcpConnection(const TcpConnection&) = delete;
  TcpConnection& operator=(const TcpConnection&) = delete;

  TcpState state() const;             // Closed only once all that came has been read
  const std::string& reason() const;  // why it is closed

  void send(std::string_view bytes);     // waits in memory for the connection, or for a slow peer
  std::string read(std::size_t atMost);  // what has come, or nothing

 private:
  class Link;
  const std::shared_ptr<Link> link_;
};

}  // namespace platform
