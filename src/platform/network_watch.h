#pragma once

#include "platform/timers.h"

namespace platform {

// Tells when the device joins or leaves a network. Outside Linux it stays silent.
class NetworkWatch {
 public:
  NetworkWatch(Timers& timers, std::function<void()> changed);
  ~NetworkWatch();

 private:
  bool hasNews() const;

  const int news_;
  Timer look_;
};

}  // namespace platform
