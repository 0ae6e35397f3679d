#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "platform/attempt.h"

namespace platform {

// A handle that unsubscribes, or cancels a request, when it is destroyed. It may outlive the
// signal.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : end_(std::move(end)) {}
  Subscription(Subscription&& other) noexcept : end_(std::exchange(other.end_, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    if (this != &other) {
      end();
      end_ = std::exchange(other.end_, nullptr);
    }
    return *this;
  }
  ~Subscription() { end(); }

  bool active() const { return end_ != nullptr; }
  void end() {
    if (auto end = std::exchange(end_, nullptr)) end();
  }

 private:
  std::function<void()> end_;
};

// An event of one object, with its listeners, which are called in the order of subscription. During
// a delivery they may subscribe, unsubscribe or destroy the signal: a removed listener is not
// called any more, and a new one is called from the next delivery on.
template <class... Args>
class Signal {
 public:
  using Listener = std::function<void(Args...)>;

  Signal() = default;
  ~Signal() { clear(); }
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;

  [[nodiscard]] Subscription subscribe(Listener listener) {
    auto slot = add(std::move(listener));
    return Subscription{[slots = std::weak_ptr(slots_), slot] {
      slot->live = false;
      if (auto all = slots.lock()) std::erase(*all, slot);
    }};
  }

  // For a listener that lives as long as the signal, such as a window's for its own button.
  void listen(Listener listener) { add(std::move(listener)); }

  void clear() {
    if (!slots_) return;
    for (auto& slot : *slots_) slot->live = false;
    slots_->clear();
  }

  std::size_t listeners() const { return slots_ ? slots_->size() : 0; }
  bool heard() const { return listeners() > 0; }

  void operator()(Args... args) const {
    if (!heard()) return;
    const Slots delivery = *slots_;  // the delivery survives whatever its listeners do
    for (const auto& slot : delivery)
      if (slot->live) attempt(slot->call, args...);
  }

 private:
  struct Slot {
    Listener call;
    bool live = true;
  };
  using Slots = std::vector<std::shared_ptr<Slot>>;

  std::shared_ptr<Slot> add(Listener listener) {
    if (!slots_) slots_ = std::make_shared<Slots>();
    return slots_->emplace_back(std::make_shared<Slot>(Slot{std::move(listener)}));
  }

  std::shared_ptr<Slots> slots_;  // made for the first listener, since most signals have none
};

}  // namespace platform
