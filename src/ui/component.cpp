/*
 * Ties listeners, timers and tweens to the life of a component and ends them together. What is
 * added after the end is dropped or never started, so callers needn't check first. `dispose` and
 * removal from the stage both lead to `end`, which does its work once and takes `state_` from
 * Living through Ending to Spent around the two hooks.
 */
#include "ui/component.h"

#include <vector>

#include "display/toolkit.h"
#include "model/jdata.h"
#include "ui/widgets/button.h"

namespace ui {

Component::Listener Component::keep(platform::Subscription subscription) {
  if (!disposed()) listenerArray_.emplace(lastListener_ + 1, std::move(subscription));
  // The number is used up even if the subscription was dropped; `removeListener` then finds
  // nothing to erase.
  return ++lastListener_;
}

Component::Listener Component::onTap(display::DisplayObject& object,
                                     std::function<void()> handler) {
  if (auto* button = dynamic_cast<BrelNewButton*>(&object))
    return addListener(button->triggered, std::move(handler));
  object.setTouchable(true);
  return addListener(object.touched,
                     [&object, handler = std::move(handler)](display::TouchEvent& event) {
                       if (event.taps(object)) handler();
                     });
}

void Component::afterReplies(std::function<void()> show) {
  addListener(model::JData::getInstance().replied, std::move(show));
}

platform::Timer& Component::every(Duration interval, std::function<void()> tick) {
  // A list keeps the returned reference valid while other timers come and go.
  platform::Timer& timer = timers_.emplace_back(
      display::Toolkit::get().timers, interval, [this, tick = std::move(tick)] {
        if (!disposed()) tick();  // the timer's holder may have restarted it after the end
      });
  if (!disposed()) timer.start();
  return timer;
}

void Component::after(Duration delay, std::function<void()> call) {
  // The handler must know its own timer, whose address exists only after `every` returns, so both
  // share a holder that is filled afterwards.
  const auto timer = std::make_shared<const platform::Timer*>();
  *timer = &every(delay, [this, timer, call = std::move(call)] {
    timers_.remove_if([&](const platform::Timer& each) { return &each == *timer; });
    call();
  });
}

display::Tween& Component::tween(Duration length, display::Curve curve) {
  auto made = std::make_unique<display::Tween>(length, std::move(curve));
  display::Tween& tween = *made;
  if (!motion_) motion_.emplace();
  motion_->attach(std::move(made));
  if (!disposed()) display::Toolkit::get().motion.attach(*motion_);
  return tween;
}

void Component::dispose() {
  const display::Watch<Component> self(*this);
  removeFromParent();
  // Removal may have ended the component already, and `end` then returns at once; for one that
  // never was on the stage, this call does the work.
  if (self) endAll(*this);
}

void Component::endAll(display::DisplayObject& branch) {
  auto* container = dynamic_cast<display::Container*>(&branch);
  if (!container) return;
  std::vector<display::Watch<display::DisplayObject>> children;
  // The children are noted before `end` runs, since its hooks may remove or free some of them.
  for (display::DisplayObject* child : container->children()) children.emplace_back(*child);
  if (auto* component = dynamic_cast<Component*>(container)) component->end();
  for (const auto& child : children)
    if (child) endAll(*child);
}

void Component::end() {
  if (disposed()) return;
  // Set before the first hook, so that a hook which calls `dispose` doesn't run `end` a second
  // time.
  state_ = State::Ending;
  platform::attempt(std::function<void()>([this] { remove_stage_handler(); }));
  dropListeners();
  for (platform::Timer& timer : timers_) timer.stop();
  motion_.reset();
  platform::attempt(std::function<void()>([this] { otherClear(); }));
  state_ = State::Spent;
  // Signalled last, when both hooks have run and the component's own listeners and timers are
  // gone.
  ended();
}

}  // namespace ui
