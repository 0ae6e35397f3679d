#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "core/fields.h"
#include "net/byte_array_utils.h"
#include "net/call_pool.h"
#include "net/packet_buffer.h"
#include "platform/tcp.h"

namespace net {

// Where a connection leads.
struct SocketData {
  std::string host;
  int port = 0;
  std::string name = "default";

  bool equals(const SocketData& other) const;
  std::string toString() const { return name + ".socket://" + host + ":" + std::to_string(port); }
};

// The connection to the message server, which sends chat lines, notices and the marquee. They go
// out as OSTREL_MESSAGE, at most one a second. A lost connection is made again once by itself, and
// after that with the next text to be sent or the next return from the background.
class SocketClient {
 public:
  struct Player {
    std::string sid, name;
  };

  // `player` returns who to log in as; while it returns none, no connection is made.
  SocketClient(platform::Network& network, platform::Timers& timers,
               std::function<std::optional<Player>()> player);

  const SocketData& data() const { return data_; }
  bool isActive() const;
  bool connected(const SocketData& target) const { return isActive() && data_.equals(target); }
  void connect(const SocketData& target);
  void disconnect();
  void clearSocket();  // disconnects, drops queued messages and doesn't reconnect

  void timestop();  // disconnects while the application is in the background
  void timestart() { timer_.start(); }

  void sendmsg(const std::string& text);

  static constexpr std::string_view CONNECT = "connect", CLOSE = "close", IO_ERROR = "ioError";
  platform::Signal<std::string_view> notified;

  // Calls in binary form, which today's message server doesn't use.
  void addCallback(const std::string& name, CallHandler handler, const platform::Json& module);
  void removeCallback(const std::string& name, const CallHandler& handler);
  void call(std::int32_t command, const BaseModel& model);
  std::uint32_t writeBytes() const { return writeBytes_; }

 private:
  void hearNews();
  void timerhandler();
  void receive();
  void deliver();

  platform::Network& network_;
  const std::function<std::optional<Player>()> player_;
  SocketData data_;
  platform::Timer timer_;
  CallPool callbacks_;
  CallModPool modules_;
  PacketBuffer packets_;
  std::deque<core::Fields> msgpool_;
  std::string backfirstmsg_;  // a line to send once the connection is open
  bool is_reconnect_ = false;
  bool is_start_ = false;
  bool opened_ = false;  // the current connection has been open
  std::uint32_t writeBytes_ = 0;
  std::optional<platform::TcpConnection> connection_;
};

}  // namespace net
