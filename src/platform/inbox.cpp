/*
 * Queues functions under the lock but runs them outside it, so a message may post another, which
 * waits for the next delivery.
 */
#include "platform/inbox.h"

#include <utility>

#include "platform/attempt.h"

namespace platform {

void Inbox::post(std::function<void()> message) {
  {
    const std::lock_guard lock(guard_);
    messages_.push_back(std::move(message));
  }
  if (wake_) wake_();
}

void Inbox::deliver() {
  std::vector<std::function<void()>> messages;
  {
    const std::lock_guard lock(guard_);
    messages.swap(messages_);
  }
  for (const auto& message : messages) attempt(message);
}

}  // namespace platform
