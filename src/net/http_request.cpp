/*
 * Sends commands and fetches pages, and ends those that take too long. Commands run as a
 * `Request`, whose callback gets text in any case: the reply, or JSON that names the error. Pages
 * and probes run through `fetch`, whose callback gets no text on failure. Both take the callback
 * out before they call it, so that it runs once at most, however many events follow.
 */
#include "net/http_request.h"

#include <utility>

#include "core/events.h"
#include "platform/json.h"
#include "platform/log.h"

namespace net {
namespace {

// Reading a longer reply would freeze the client for seconds, and take twenty times its size.
constexpr std::size_t LONGEST_REPLY = 8 << 20;
// What the caller gets for such a reply: the beginning of one, which it finds unreadable.
constexpr const char* CUT_OFF_REPLY = "{";

}  // namespace

HTTPRequest::HTTPRequest(platform::Network& network, platform::Timers& timers,
                         const platform::Clock& clock)
    : Single("实例化单例类出错-HTTPRequest"),
      network_(network),
      clock_(clock),
      mtimer_(timers, INTERVAL, [this] { sweep_(); }) {
  // One timer serves all requests through `sweep_`, so a time-out is noticed at the next tick, not
  // at its exact moment.
  mtimer_.start();
}

void HTTPRequest::setHttpUrl(std::string address) {
  mhttpUrl_ = std::move(address);
  // Makes sure that a command can be appended directly: "index.php" becomes "index.php?", and an
  // address that has a query already stays.
  if (mhttpUrl_.find('?', 1) == mhttpUrl_.npos) mhttpUrl_ += '?';
}

HTTPRequest::RequestHandle HTTPRequest::getRequest(const std::string& url, Callback callback,
                                                   RequestOptions options) {
  return start({.address = complete(url)}, std::move(callback), options);
}

HTTPRequest::RequestHandle HTTPRequest::postRequest(const std::string& url, std::string body,
                                                    Callback callback, RequestOptions options) {
  return start({.address = complete(url), .post = std::move(body)}, std::move(callback), options);
}

HTTPRequest::RequestHandle HTTPRequest::start(platform::HttpRequest message, Callback callback,
                                              RequestOptions options) {
  message.sizeLimit = LONGEST_REPLY;
  const auto request =
      std::make_shared<Request>(*this, std::move(message), std::move(callback), options);
  // Can't be done in the constructor: an answer uses `shared_from_this`, which needs the shared
  // pointer to exist.
  request->start();
  // The network and the sweep hold a plain `this`, so the request lives only as long as somebody
  // keeps this handle.
  return request;
}

platform::Subscription HTTPRequest::fetchPage(std::string address, std::optional<std::string> body,
                                              PageCallback callback) {
  return fetch({.address = std::move(address), .post = std::move(body)}, std::move(callback));
}

// Asks for the head alone. `fetch` passes on a text only for status 200, so any other status gives
// false.
platform::Subscription HTTPRequest::probe(std::string address, std::function<void(bool)> callback) {
  return fetch({.address = std::move(address), .head = true},
               [callback = std::move(callback)](const auto& text) { callback(text.has_value()); });
}

platform::Subscription HTTPRequest::fetch(platform::HttpRequest message, PageCallback callback) {
  struct Fetch {
    PageCallback callback;
    platform::HttpCall call{};
    platform::Subscription sweeps{};

    void end(const std::optional<std::string>& text) {  // the callback may free all of this
      const PageCallback last = std::exchange(callback, nullptr);
      call.end();
      sweeps.end();
      if (last) last(text);
    }
  };
  message.sizeLimit = LONGEST_REPLY;
  const auto fetch = std::make_shared<Fetch>(Fetch{std::move(callback)});
  // A plain pointer, because the callbacks are stored in the fetch's own call: a shared one would
  // make it own itself and never be freed. The returned subscription is what keeps it alive.
  const auto fail = [at = fetch.get()](const std::string& reason) {
    platform::log("A page did not come: ", reason);
    at->end(std::nullopt);
  };
  fetch->call =
      network_.http(std::move(message),
                    {.done =
                         [at = fetch.get(), fail](int status, const std::string& text) {
                           status == 200 ? at->end(text) : fail("status " + std::to_string(status));
                         },
                     .failed = fail});
  // The deadline is computed once, here, and each sweep compares the clock with it.
  fetch->sweeps = sweep_.subscribe([this, fail, end = clock_.now() + LOGIN_TIME_OUT] {
    if (clock_.now() >= end) fail("time is up");
  });
  return platform::Subscription([fetch] {
    // Cleared first, so that `end` closes the call and the sweep without telling the caller.
    fetch->callback = nullptr;
    fetch->end(std::nullopt);
  });
}

std::string HTTPRequest::complete(const std::string& url) const {
  return url.starts_with("http") ? url : mhttpUrl_ + url;
}

HTTPRequest::Request::Request(HTTPRequest& layer, platform::HttpRequest message, Callback callback,
                              RequestOptions options)
    : layer_(layer),
      message_(std::move(message)),
      callback_(std::move(callback)),
      options_(options),
      sweeps_(layer.sweep_.subscribe([this] { sweep(); })) {}

void HTTPRequest::Request::start() {
  // A reload comes through here again, so the time starts anew. The message is passed without
  // being moved from, because it may be needed a second time.
  started_ = layer_.clock_.now();
  call_ = layer_.network_.http(message_,
                               {.status =
                                    [this](int status) {
                                      // Reports a bad status before the body is in. When `done`
                                      // follows, the callback is gone and the body is ignored.
                                      if (status != 200) fail("httpStatus", status);
                                    },
                                .done = [this](int, const std::string& reply) { answer(reply); },
                                .failed =
                                    [this](const std::string& reason) {
                                      platform::log("A command got no reply: ", reason);
                                      if (reason == platform::REPLY_TOO_LONG)
                                        return answer(CUT_OFF_REPLY);
                                      fail("IOError", layer_.mhttpUrl_);
                                    }});
}

void HTTPRequest::Request::answer(const std::string& reply) {
  const auto alive = shared_from_this();  // the caller may drop it
  if (const Callback callback = std::exchange(callback_, nullptr)) callback(reply);
}

void HTTPRequest::Request::fail(const char* errorType, platform::Json errorNum) {
  // Errors travel the same way as replies: status 404 arrives as JSON with "errorType" of
  // "httpStatus" and "errorNum" of 404.
  answer(platform::writeJson({{"errorType", errorType}, {"errorNum", std::move(errorNum)}}));
}

void HTTPRequest::Request::sweep() {
  if (answered() || layer_.clock_.now() - started_ <= options_.timeOut) return;
  // The first time-out only sends the request again, if `reload` is set. It then fails after about
  // twice `timeOut`.
  if (options_.reload && !std::exchange(reloaded_, true)) return start();
  call_.end();
  // Keeps the request alive through the handler and serves as a count: 1 afterwards means that
  // this pointer is the last.
  const auto self = shared_from_this();
  fail("timeOut", "9999");
  // If the handler has dropped the request, the game has returned to the login, where the old
  // entry's time-out must not raise an alert.
  if (self.use_count() == 1) return;
  // Sent after the handler, which has already had its "timeOut" error by now.
  core::send(core::CLOSE_WINDOW, std::nullopt);
  core::send(core::SHOW_RECONNECT, "网络连接超时，请检查网络重新登录");
}

}  // namespace net
