#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/single.h"
#include "platform/json.h"
#include "platform/network.h"
#include "platform/timers.h"

namespace net {

struct RequestOptions {
  platform::Duration timeOut = std::chrono::seconds{60};
  bool reload = false;  // tries once more after the first time-out
};

// The layer under the commands: completes addresses, and gives every caller one answer, whatever
// happens: the reply, or an error text of its own.
class HTTPRequest : public core::Single<HTTPRequest> {
 public:
  static constexpr platform::Duration INTERVAL = std::chrono::seconds{1};  // between time-out tests

  HTTPRequest(platform::Network& network, platform::Timers& timers, const platform::Clock& clock);

  const std::string& httpUrl() const { return mhttpUrl_; }
  void setHttpUrl(std::string address);  // the start of every address that doesn't name a server

  // The caller owns the request: dropping the handle cancels it, and the callback is never called.
  class Request;
  using RequestHandle = std::shared_ptr<Request>;
  using Callback = std::function<void(const std::string& reply)>;
  [[nodiscard]] RequestHandle getRequest(const std::string& url, Callback callback,
                                         RequestOptions options = {});
  [[nodiscard]] RequestHandle postRequest(const std::string& url, std::string body,
                                          Callback callback, RequestOptions options = {});

  // For the login server, which is asked before there is a session: a POST of `body`, or without
  // one a GET. The answer comes once and on a later turn, unless the handle has ended by then. The
  // text is none after a network failure, a status other than 200, or LOGIN_TIME_OUT; no alert is
  // shown.
  static constexpr platform::Duration LOGIN_TIME_OUT = std::chrono::seconds{30};
  using PageCallback = std::function<void(const std::optional<std::string>& text)>;
  [[nodiscard]] platform::Subscription fetchPage(std::string address,
                                                 std::optional<std::string> body,
                                                 PageCallback callback);
  [[nodiscard]] platform::Subscription probe(std::string address,
                                             std::function<void(bool reachable)> callback);

 private:
  platform::Subscription fetch(platform::HttpRequest message, PageCallback callback);
  RequestHandle start(platform::HttpRequest message, Callback callback, RequestOptions options);
  std::string complete(const std::string& url) const;

  platform::Network& network_;
  const platform::Clock& clock_;
  std::string mhttpUrl_;
  platform::Signal<> sweep_;
  platform::Timer mtimer_;
};

class HTTPRequest::Request : public std::enable_shared_from_this<Request> {
 public:
  Request(HTTPRequest& layer, platform::HttpRequest message, Callback callback,
          RequestOptions options);
  void start();
  bool answered() const { return !callback_; }

 private:
  void answer(const std::string& reply);
  void fail(const char* errorType, platform::Json errorNum);
  void sweep();

  HTTPRequest& layer_;
  const platform::HttpRequest message_;
  Callback callback_;  // empty once it has been called
  const RequestOptions options_;
  platform::Duration started_{};
  bool reloaded_ = false;
  platform::HttpCall call_;
  platform::Subscription sweeps_;
};

}  // namespace net
