#pragma once

#include <string>

#include "core/settings.h"
#include "net/http_request.h"
#include "net/reply.h"

namespace net {

// The one road by which commands reach the game server: one at a time, signed, each answered once.
// Each entry into the game has a channel of its own; with the channel its request in flight goes,
// so that no reply reaches the records of another entry.
class JConnector : public core::Single<JConnector> {
 public:
  JConnector(HTTPRequest& http, platform::Timers& timers, const platform::Clock& clock,
             const core::Settings& settings);

  // Sends a command such as "type=3000&ac=s_sign". Dropped without a word before the game data has
  // started, and while the same command waits or hasn't been released by the server.
  void postRequest(const std::string& query, ReplyHandler handler);

  void clearNet();  // nothing leaves any more
  void resetNet();  // commands leave again
};

}  // namespace net
