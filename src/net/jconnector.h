#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "core/settings.h"
#include "net/http_request.h"
#include "net/reply.h"

namespace net {

// Sends all commands to the game server: one at a time, signed, each answered once. Each entry into
// the game has its own connector, whose end cancels the request in flight, so that no reply reaches
// the records of another entry.
class JConnector : public core::Single<JConnector> {
 public:
  static constexpr platform::Duration TIME_OUT = std::chrono::seconds{15};  // for a command's reply

  JConnector(HTTPRequest& http, platform::Timers& timers, const platform::Clock& clock,
             const core::Settings& settings);

  const std::string& httpUrl() const { return http_.httpUrl(); }
  void setHttpUrl(std::string address) { http_.setHttpUrl(std::move(address)); }

  // Sends a command such as "type=3000&ac=s_sign". Returns false, and never calls the handler, if
  // the game data hasn't been asked for yet, or if the same query is still queued or the server
  // hasn't released it (by a reply with "netac", or a failed one). `mayLeave` is asked just before
  // the command would leave, when the reply to the one before has been applied; if not, the handler
  // gets an unsent reply. If it is `urgent`, it leaves before those that wait.
  bool postRequest(const std::string& query, ReplyHandler handler,
                   std::function<bool()> mayLeave = {}, bool urgent = false);
  void postRequest2(const std::string& query, ReplyHandler handler);  // at once, past the queue

  // Sends unsigned and without queueing. The session's time and rolling key aren't taken from the
  // reply.
  void getRequest(const std::string& url, std::function<void(const core::Fields&)> handler);
  void request_the(const std::string& url, std::string value, ReplyHandler handler,
                   platform::Duration timeOut = std::chrono::seconds{60});

  bool busy() const { return busy_; }  // a reply is awaited
  void clearNet();                     // drops the queue, and cancels the request in flight
  void resetNet();                     // resumes sending after `clearNet` or an error

  // Tells whether the alert that asks the player to log in again is showing. After an error no more
  // commands are sent; if the player has closed that alert, the next command opens it again.
  std::function<bool()> playerIsAsked;

  // For whoever watches the traffic, as tests do: each command as it leaves, and its reply once
  // that has been applied.
  platform::Signal<const std::string& /*query*/> leaving;
  platform::Signal<const Reply&> answered;

 private:
  struct Command {
    std::string url;  // the address without the signing
    ReplyHandler handlerFun;
    std::function<bool()> mayLeave{};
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
  std::optional<std::string> halted_;  // after an error: the text of its alert
  platform::Subscription told_;
  bool busy_ = false;  // the next command must wait: it is signed with a key from this reply
};

}  // namespace net
