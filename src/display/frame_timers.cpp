/*
 * Timers enter one shared list that hangs on the motion clock of the frames. In each frame the
 * list calls run() on its timers, which compare the clock's time with their delay and tell the
 * callbacks. Callbacks may make or dispose of timers at that moment, and much of the order here
 * serves that.
 */
#include "display/frame_timers.h"

#include <algorithm>

#include "display/toolkit.h"

namespace display {

using std::chrono::milliseconds;

Timer2D::Timer2D(std::int32_t milliseconds) : delay(milliseconds), list_(TimerLists::target()) {
  event_.target = this;
  list_->addTimer(*this);
}

// Gives null for an unknown kind, so adding or removing a listener for one does nothing. tell()
// doesn't check for it and needs a kind from KINDS.
Timer2D::Heard* Timer2D::heard(std::string_view kind) {
  const auto at = std::ranges::find(KINDS, kind);
  return at == KINDS.end() ? nullptr : &heard_[std::size_t(at - KINDS.begin())];
}

void Timer2D::addEventListener(std::string_view kind, Callback callback) {
  removeEventListener(kind);
  if (Heard* signal = heard(kind)) signal->listen(std::move(callback));
}

void Timer2D::removeEventListener(std::string_view kind) {
  if (Heard* signal = heard(kind)) signal->clear();
}

// A second call while it runs changes nothing. The count is kept: only reset() sets it to 0.
void Timer2D::start() {
  if (std::exchange(running_, true)) return;
  since_ = Toolkit::get().clock.now();
  tell(TimerEvent2D::TIMER_SRATR);
}

void Timer2D::stop() {
  running_ = false;
  tell(TimerEvent2D::TIMER_STOP);
}

void Timer2D::reset() {
  since_ = Toolkit::get().clock.now();
  targetRepeatCount = 0;
  tell(TimerEvent2D::TIMER_RESET);
}

void Timer2D::suspend(std::int32_t length) {
  if (running_) pausedUntil_ = Toolkit::get().clock.now() + milliseconds{length};
}

void Timer2D::dispose() {
  if (list_) list_->removeTimer(*this);
}

void Timer2D::run() {
  const Duration now = Toolkit::get().clock.now();
  if (now < pausedUntil_ || !running_ || now - since_ < milliseconds{delay}) return;
  // With a delay of 20 ms and frames every 16 ms it fires at 32 and 64, not at 40 and 60.
  since_ = now;  // lateness isn't caught up
  ++targetRepeatCount;
  const Watch<Timer2D> self(*this);
  if (heard(TimerEvent2D::TIMER)->heard()) {
    event_.targetRepeatCount = targetRepeatCount;
    event_.repeatCount = repeatCount;
    tell(TimerEvent2D::TIMER);
  }
  // The callback may have destroyed this timer, so `self` must be asked before any member is read.
  if (!self || repeatCount == WITHOUT_END || targetRepeatCount < repeatCount) return;
  running_ = false;
  tell(TimerEvent2D::TIMER_END);
}

TimerLists& TimerLists::target() {
  static Watch<TimerLists> list;  // the clock of the frames owns it
  MotionClock& frames = Toolkit::get().motion;
  // Made anew when the old list is gone or the present clock doesn't carry it.
  if (!list || !frames.carries(*list)) {
    auto made = std::make_unique<TimerLists>();
    list = Watch(*made);
    frames.attach(std::move(made));
  }
  return *list;
}

void TimerLists::removeTimer(Timer2D& timer) {
  // Only empties the place: advance() may be walking the list, and erasing would shift the timers
  // behind it. The next frame clears it out.
  std::ranges::replace(timers_, &timer, nullptr);
}

void TimerLists::suspend(std::int32_t length) {
  for (Timer2D* timer : timers_)
    if (timer) timer->suspend(length);
}

// A callback may make timers and dispose of any.
void TimerLists::advance(Duration) {
  ++frames_;
  std::erase(timers_, nullptr);
  // The count is taken beforehand, so timers made by a callback wait for the next frame. An index
  // stays valid when their arrival moves the vector's storage.
  for (std::size_t i = 0, count = timers_.size(); i < count; ++i)
    if (timers_[i]) timers_[i]->run();
}

bool TimerLists::moves() const {
  return std::ranges::any_of(timers_,
                             [](const Timer2D* timer) { return timer && timer->running(); });
}

}  // namespace display
