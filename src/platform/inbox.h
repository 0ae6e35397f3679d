#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace platform {

// Lets other threads have functions run on the main thread.
class Inbox {
 public:
  explicit Inbox(std::function<void()> wake = {}) : wake_(std::move(wake)) {}

  void post(std::function<void()> message);  // from any thread; wakes the main loop
  void deliver();                            // on the main thread, in the order of posting

 private:
  std::mutex guard_;
  std::vector<std::function<void()>> messages_;
  const std::function<void()> wake_;
};

}  // namespace platform
