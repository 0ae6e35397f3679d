#pragma once

#include <functional>
#include <list>
#include <memory>
#include <string>

#include "core/single.h"
#include "platform/network.h"
#include "platform/timers.h"

namespace net {

// The layer under the commands: completes addresses, and gives every caller one answer, whatever
// happens: the reply, or an error text of its own.
class HTTPRequest : public core::Single<HTTPRequest> {
 public:
  static constexpr platform::Duration INTERVAL =
      std::chrono::seconds{1};  // between time-out sweeps

  HTTPRequest(platform::Network& network, platform::Timers& timers, const platform::Clock& clock);

  const std::string& httpUrl() const { return mhttpUrl_; }
  void setHttpUrl(std::string address);  // ends in "?" unless it holds one already

  struct Options {
    platform::Duration timeOut = std::chrono::seconds{60};
    bool reload = false;  // tries once more after the first time-out
  };
  using Callback = std::function<void(const std::string& reply)>;

  // Nobody is called any more once the returned handle is gone, and the request is closed.
  [[nodiscard]] platform::Subscription getRequest(const std::string& url, Callback callback,
                                                  Options options);
  [[nodiscard]] platform::Subscription postRequest(const std::string& url, std::string body,
                                                   Callback callback, Options options);

 private:
  struct Request;
  std::string mhttpUrl_;
};

}  // namespace net
