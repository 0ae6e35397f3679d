#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "core/settings.h"
#include "net/http_request.h"
#include "net/reply.h"

namespace net {

// The one road by which commands reach the game server: one at a time, signed, each answered once.
// Each entry into the game has a channel of its own; with the channel its request in flight goes,
// so that no reply reaches the records of another entry.
class JConnector : public core::Single<JConnector> {
 public:
  static constexpr platform::Duration TIME_OUT = std::chrono::seconds{15};  // for a command's reply

  JConnector(HTTPRequest& http, platform::Timers& timers, const platform::Clock& clock,
             const core::Settings& settings);

  const std::string& httpUrl() const { return http_.httpUrl(); }
  void setHttpUrl(std::string address) { http_.setHttpUrl(std::move(address)); }

  // Sends a command such as "type=3000&ac=s_sign". False if it was dropped, and its handler with
  // it: before the game data has started, and while the same command waits or hasn't been released
  // by the server.
  bool postRequest(const std::string& query, ReplyHandler handler);
  void postRequest2(const std::string& query, ReplyHandler handler);  // at once, past the queue

  // Unsigned, past the queue, and without what a command's reply tells of the session.
  void getRequest(const std::string& url, std::function<void(const core::Fields&)> handler);
  void request_the(const std::string& url, std::string value, ReplyHandler handler,
                   platform::Duration timeOut = std::chrono::seconds{60});

  bool busy() const { return busy_; }  // a reply is awaited
  void clearNet();                     // forgets what waits, and the reply that is awaited
  void resetNet();                     // commands leave again

  // After an error nothing leaves any more, and the player is asked to log in again. He may have
  // put the question away: then the next command brings it back.
  std::function<bool()> playerIsAsked;

 private:
  struct Command {
    std::string url;  // without the signing
    ReplyHandler handlerFun;
  };

  void onNetTimer();
  void request(Command command, platform::Duration timeOut);
  void receive(const Command& command, Reply reply);
  void refuse(const std::string& errorNum);
  void askToReconnect(std::string_view text);
  void keep(HTTPRequest::RequestHandle request);

  HTTPRequest& http_;
  const platform::Clock& clock_;
  const core::Settings& settings_;
  platform::Timer nettimer_;
  std::deque<Command> sendbuff_;
  std::deque<std::string> sendacbuff_;  // commands that the server hasn't released, oldest first
  std::vector<HTTPRequest::RequestHandle> requests_;
  std::optional<std::string> halted_;  // what the player was told last
  platform::Subscription told_;
  bool busy_ = false;  // the next command is signed with what the reply brings
};

}  // namespace net
