#pragma once

#include <functional>
#include <list>
#include <map>
#include <optional>
#include <type_traits>

#include "core/view_control.h"
#include "display/container.h"
#include "display/motion.h"
#include "platform/timers.h"

namespace ui {

using platform::Duration;
using namespace std::chrono_literals;

// A piece of a screen that owns listeners, timers and tweens. They all end the moment it leaves the
// stage, so their handlers may capture `this`; hiding it ends nothing. A component that has left
// the stage can't be used again, and is freed with its children at the end of the turn.
class Component : public display::Container {
 public:
  using Listener = std::size_t;

  // A handler that has no use for the data needn't take it.
  template <class... Data, class Handler>
  Listener addListener(const core::ViewEvent<Data...>& event, Handler handler) {
    return keep(core::ViewControl::getInstance().addEventListener(
        event, taking<Data...>(std::move(handler))));
  }
  template <class... Data, class Handler>
  Listener addListener(platform::Signal<Data...>& signal, Handler handler) {
    return keep(signal.subscribe(taking<Data...>(std::move(handler))));
  }
  // Calls the handler when a button is triggered, wherever the finger is lifted, or when another
  // object is tapped: a finger that slips off it, or strays, does nothing.
  Listener onTap(display::DisplayObject& object, std::function<void()> handler);
  // Calls it after each reply, once the records have changed. So what the player may confirm, such
  // as a price, says what is true.
  void afterReplies(std::function<void()> show);
  // Holds a subscription, such as that for a loading picture, until the component ends.
  Listener keep(platform::Subscription subscription);
  void removeListener(Listener listener) { listenerArray_.erase(listener); }

  // Wraps a handler that others keep, such as a command's step, so that it does nothing once this
  // component has ended.
  template <class Handler>
  auto whileLiving(Handler handler) {
    return [
      self = display::Watch(*this), handler
    ](const auto&... data) -> void requires std::is_invocable_v<const Handler&, decltype(data)...> {
      if (self && !self->disposed()) handler(data...);
    };
  }

  // The timer is already running; the caller may stop and start it.
  platform::Timer& every(Duration interval, std::function<void()> tick);
  void after(Duration delay, std::function<void()> call);
  // A tween that starts at once and is freed when it finishes: tween(300ms).fadeTo(panel, 0).
  display::Tween& tween(Duration length, display::Curve curve = display::curves::linear);

  void dispose();  // removes and ends the component, even if it never was on the stage
  bool disposed() const { return state_ != State::Living; }
  platform::Signal<> ended;  // it has been disposed, or has left the stage

 protected:
  // Called as the component ends, while its listeners and widgets still work.
  virtual void remove_stage_handler() {}
  virtual void otherClear() {}  // called after its listeners and timers have ended
  void dropListeners() { listenerArray_.clear(); }
  bool spent() const { return state_ == State::Spent; }  // both hooks above have run
  void onRemoved() final { end(); }

 private:
  template <class... Data, class Handler>
  static std::function<void(Data...)> taking(Handler handler) {
    if constexpr (std::is_invocable_v<Handler&, Data...>)
      return handler;
    else
      return [handler = std::move(handler)](Data...) mutable { handler(); };
  }
  void end();
  static void endAll(display::DisplayObject& branch);

  std::map<Listener, platform::Subscription> listenerArray_;
  Listener lastListener_ = 0;
  std::list<platform::Timer> timers_;
  std::optional<display::MotionClock> motion_;
  enum class State { Living, Ending, Spent } state_ = State::Living;
};

}  // namespace ui
