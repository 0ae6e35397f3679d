#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "platform/clock.h"
#include "platform/signal.h"

namespace platform {

class NetworkEngine;

struct HttpRequest {
  std::string address;                // sent as it stands, only a blank as %20
  std::optional<std::string> post{};  // the body, byte for byte; without one it is a GET
  std::string contentType = "application/x-www-form-urlencoded";
  Duration timeLimit{0};                     // for the whole call, in real time; 0: none
  std::size_t sizeLimit = 64 * 1024 * 1024;  // a longer reply is a failure
  bool head = false;                         // a GET that wants only the status
};

inline constexpr const char* REPLY_TOO_LONG = "The reply is too long";  // why such a reply failed

// What a caller wants to hear, in this order. Each call ends with `done` or `failed`, unless it is
// cancelled. A handler may cancel its own call, start others, or destroy whatever owns it.
struct HttpEvents {
  std::function<void(int status)> status{};  // 404 and 302 are answers too: no redirect is followed
  std::function<void(std::int64_t received, std::int64_t total)> progress{};  // total 0: unknown
  std::function<void(int status, std::string reply)> done{};
  std::function<void(const std::string& reason)> failed{};  // nothing came, or not all of it
};

// Dropping it cancels the call, at once and without calling a handler. It may outlive the network.
using HttpCall = Subscription;

// Carries the client's traffic, and is where the idle client sleeps.
class Network {
 public:
  Network();
  ~Network();
  Network(const Network&) = delete;
  Network& operator=(const Network&) = delete;

  [[nodiscard]] HttpCall http(HttpRequest request, HttpEvents events);

  void update();  // calls the handlers of all that has happened

  // Sleeps until there is traffic, one of the descriptors can be read, or someone wakes it.
  void wait(Duration atMost, std::span<const int> descriptors = {});
  void wake();  // from any thread; a wait that hasn't begun yet ends at once too

 private:
  friend class TcpConnection;
  const std::unique_ptr<NetworkEngine> engine_;
};

}  // namespace platform
