#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/single.h"
#include "platform/signal.h"

namespace core {

// The name of something that happens, and what is told with it. Senders and listeners share one
// constant, so the compiler sees to it that they agree.
template <class... Data>
struct ViewEvent {
  std::string_view type;
};

// The event bus: by it any part tells any other that something has happened, or asks for a screen,
// without knowing who listens. Whoever listened first is called first, within the sender's call.
class ViewControl : public Single<ViewControl> {
 public:
  template <class... Data>
  [[nodiscard]] platform::Subscription addEventListener(
      const ViewEvent<Data...>& event,
      std::type_identity_t<std::function<void(Data...)>> listener) {
    return signal<Data...>(event.type).subscribe(std::move(listener));
  }

  // References in `data` are valid only during this call: a listener copies what it keeps.
  template <class... Data>
  void dispatchEvent(const ViewEvent<Data...>& event, std::type_identity_t<Data>... data) {
    if (watch) watch(event.type);
    if (const auto line = lines_.find(event.type); line != lines_.end())
      signal<Data...>(event.type)(data...);
  }

  bool hasEventListener(std::string_view type) const {
    const auto line = lines_.find(type);
    return line != lines_.end() && line->second->listeners() > 0;
  }
  std::size_t listeners() const {  // counts the listeners of all events
    std::size_t all = 0;
    for (const auto& [type, line] : lines_) all += line->listeners();
    return all;
  }

  std::function<void(std::string_view type)> watch;  // told of every event, for scripts and tests

 private:
  struct Line {
    virtual ~Line() = default;
    virtual std::size_t listeners() const = 0;
  };
  template <class... Data>
  struct TypedLine final : Line {
    platform::Signal<Data...> signal;
    std::size_t listeners() const override { return signal.listeners(); }
  };

  template <class... Data>
  platform::Signal<Data...>& signal(std::string_view type) {
    auto line = lines_.find(type);
    if (line == lines_.end())
      line = lines_.emplace(type, std::make_unique<TypedLine<Data...>>()).first;
    auto* typed = dynamic_cast<TypedLine<Data...>*>(line->second.get());
    if (!typed) throw std::logic_error(std::string(type) + " carries other data elsewhere");
    return typed->signal;
  }

  std::map<std::string, std::unique_ptr<Line>, std::less<>> lines_;
};

// Sends an event on the bus: core::send(core::HEADCOUNT_CHANGED).
template <class... Data>
void send(const ViewEvent<Data...>& event, std::type_identity_t<Data>... data) {
  ViewControl::getInstance().dispatchEvent(event, std::forward<Data>(data)...);
}

}  // namespace core
