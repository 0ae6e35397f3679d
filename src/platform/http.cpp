/*
 * Runs an HTTP call as an Exchange, a Traffic that the engine's list owns from start to stop. The
 * constructor sets up curl's handle; while curl works, receive only collects the body and calls no
 * handler. Network::update then records a result through finish and calls deliver, which reports a
 * new status, then progress, then the end. Handlers may stop the exchange, which frees curl's
 * handle, so deliver checks for that between its steps.
 */
#include <algorithm>
#include <utility>

#include "platform/attempt.h"
#include "platform/network.h"
#include "platform/network_engine.h"

namespace platform {
namespace {

std::string withoutBlanks(const std::string& address) {
  std::string result;
  for (const char letter : address) letter == ' ' ? result += "%20" : result += letter;
  return result;
}

bool onThisMachine(std::string_view address) {
  const std::size_t scheme = address.find("://");
  const auto host = scheme == address.npos ? address : address.substr(scheme + 3);
  return host.starts_with("127.") || host.starts_with("localhost");
}

class Exchange final : public Traffic {
 public:
  Exchange(NetworkEngine& engine, HttpRequest request, HttpEvents events)
      : Traffic(engine), request_(std::move(request)), events_(std::move(events)) {
    set(CURLOPT_URL, withoutBlanks(request_.address).c_str());
    set(CURLOPT_PATH_AS_IS, 1L);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_ACCEPT_ENCODING, "gzip");
    // Local servers bypass the system's proxy, which would look for them on its own machine.
    if (onThisMachine(request_.address)) set(CURLOPT_PROXY, "");
    set(CURLOPT_WRITEFUNCTION, &receive);
    set(CURLOPT_WRITEDATA, this);
    // Rounded up, since a fraction of a millisecond would become 0, which curl takes for no limit.
    const auto limit = std::chrono::ceil<std::chrono::milliseconds>(request_.timeLimit);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(limit.count()));
    if (request_.head) set(CURLOPT_NOBODY, 1L);
    if (!request_.post) return;
    set(CURLOPT_POSTFIELDS, request_.post->data());
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.post->size()));
    addHeader("Content-Type: " + request_.contentType);
    addHeader("Expect:");  // curl would ask before a large body, and simple servers never answer
    set(CURLOPT_HTTPHEADER, headers_);
    // A POST gets a new connection. When a server hangs up on a connection kept from earlier calls,
    // curl sends the request again over a new one silently: a purchase would be made twice.
    set(CURLOPT_FRESH_CONNECT, 1L);
  }

  ~Exchange() override {
    // Curl doesn't copy the header list or the body, so its handle must go before them; the base
    // destructor's own release comes too late and then finds nothing to do.
    release();
    curl_slist_free_all(headers_);
  }

  void deliver() override {
    long status = 0;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    // Interim answers such as 100 are passed over, and the exchange with status_ reports each new
    // status once.
    if (status >= 200 && status != std::exchange(status_, status) && events_.status)
      attempt(events_.status, static_cast<int>(status));
    if (!stopped()) deliverProgress();
    if (!stopped() && result_) deliverEnd();
  }

 private:
  template <class Value>
  void set(CURLoption option, Value value) {
    curl_easy_setopt(easy_, option, value);
  }

  void addHeader(const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); }

  static std::size_t receive(char* bytes, std::size_t, std::size_t size, void* exchange) {
    auto& self = *static_cast<Exchange*>(exchange);
    // The subtraction can't wrap, because reply_ never outgrows the limit. With a limit of 10 and
    // 8 bytes held, a piece of 3 exceeds the remaining 2; returning 0 makes curl fail with
    // CURLE_WRITE_ERROR, which deliverEnd reports as REPLY_TOO_LONG.
    if (size > self.request_.sizeLimit - self.reply_.size()) return 0;
    self.reply_.append(bytes, size);
    return size;
  }

  void deliverProgress() {
    curl_off_t received = 0, total = 0;
    curl_easy_getinfo(easy_, CURLINFO_SIZE_DOWNLOAD_T, &received);
    curl_easy_getinfo(easy_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    if (received != std::exchange(received_, received) && events_.progress)
      attempt(events_.progress, received, std::max<curl_off_t>(total, 0));
  }

  void deliverEnd() {
    // Stopped before the handler runs, so that dropping the call there does nothing more. The
    // result and the error text outlive curl's handle, and the copied list in Network::update
    // keeps this object alive.
    stop();
    if (*result_ == CURLE_OK) {
      if (events_.done) attempt(events_.done, static_cast<int>(status_), std::move(reply_));
    } else if (events_.failed) {
      attempt(events_.failed, *result_ == CURLE_WRITE_ERROR ? REPLY_TOO_LONG : reason());
    }
  }

  const HttpRequest request_;
  const HttpEvents events_;
  curl_slist* headers_ = nullptr;
  std::string reply_;
  long status_ = 0;
  curl_off_t received_ = 0;
};

}  // namespace

HttpCall Network::http(HttpRequest request, HttpEvents events) {
  const auto exchange = std::make_shared<Exchange>(*engine_, std::move(request), std::move(events));
  Traffic::start(exchange);
  // Holds the exchange weakly, so that a handle kept after the end, or after the network, does
  // nothing.
  return HttpCall{[call = std::weak_ptr(exchange)] {
    if (const auto running = call.lock()) running->stop();
  }};
}

}  // namespace platform
