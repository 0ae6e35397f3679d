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

// A piece of a screen that listens, waits and moves. All of that ends the moment it leaves the
// stage, so a handler may capture `this`; being hidden ends nothing. Once it has left it is spent.
// What stands in it is freed with it, at the end of the turn.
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
  // A button's trigger, or a tap on anything else; in a list, a drag is none.
  Listener onTap(display::DisplayObject& object, std::function<void()> handler);
  Listener keep(platform::Subscription subscription);  // such as a picture that is on its way
  void removeListener(Listener listener) { listenerArray_.erase(listener); }

  // For a handler that is given to others, such as a command's step: once this has ended, it does
  // nothing.
  template <class Handler>
  auto whileLiving(Handler handler) {
    return [
      self = display::Watch(*this), handler
    ](const auto&... data) -> void requires std::is_invocable_v<const Handler&, decltype(data)...> {
      if (self && !self->disposed()) handler(data...);
    };
  }

  platform::Timer& every(Duration interval,
                         std::function<void()> tick);  // running, and yours to stop and start
  void after(Duration delay, std::function<void()> call);
  // It is running, and is freed once it has finished: tween(300ms).fadeTo(panel, 0).
  display::Tween& tween(Duration length, display::Curve curve = display::curves::linear);

  void dispose();  // off the tree and spent, also where it never was on the stage
  bool disposed() const { return state_ != State::Living; }
  platform::Signal<> ended;  // it has been disposed, or has left the stage

 protected:
  virtual void remove_stage_handler() {}  // its last word, while it still hears and has everything
  virtual void otherClear() {}            // after that has gone
  void dropListeners() { listenerArray_.clear(); }
  bool spent() const { return state_ == State::Spent; }  // its last word has been said too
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
