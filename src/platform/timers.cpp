/*
 * Ticks the running timers from one `update` call, which picks the entry with the earliest moment
 * again and again until none is due. A Timer shares its Entry with the Timers, whose list holds it
 * while the timer runs.
 */
#include "platform/timers.h"

#include <algorithm>

#include "platform/attempt.h"

namespace platform {
namespace {

// A timer that is later than this drops its missed ticks: the device slept, or a debugger paused
// us.
constexpr Duration STALL = 500ms;

}  // namespace

struct Timers::Entry {
  Duration interval;
  std::function<void()> tick;
  Duration due{0};
  bool running = false;
};

Timers::~Timers() {
  // A timer that outlives this object then counts as stopped and doesn't touch the destroyed list.
  for (const auto& entry : entries_) entry->running = false;
}

void Timers::update() {
  const Duration now = clock_.now();
  for (const auto& entry : entries_)
    if (now - entry->due > STALL) entry->due = now;
  const auto earlier = [](const auto& a, const auto& b) { return a->due < b->due; };
  while (!entries_.empty()) {
    // The copy keeps the tick alive if it destroys its own timer.
    const std::shared_ptr<Entry> next =
        *std::min_element(entries_.begin(), entries_.end(), earlier);
    if (next->due > now) break;
    // Moved on before the tick, so that the tick may restart the timer. With 16 ms, due at 100 and
    // now 140, it ticks for 100, 116 and 132, then waits for 148.
    next->due += next->interval;
    attempt(next->tick);
  }
}

Duration Timers::untilNext(Duration atMost) const {
  const Duration now = clock_.now();
  for (const auto& entry : entries_) atMost = std::min(atMost, entry->due - now);
  // An overdue timer gives zero, not a negative wait.
  return std::max(atMost, Duration{0});
}

bool Timers::anyFasterThan(Duration interval) const {
  const Duration soon = clock_.now() + interval;
  return std::ranges::any_of(
      entries_, [&](const auto& entry) { return entry->interval < interval && entry->due < soon; });
}

Timer::Timer(Timers& timers, Duration interval, std::function<void()> tick)
    : timers_(timers),
      entry_(std::make_shared<Timers::Entry>(
          Timers::Entry{std::max(interval, Duration{1ms}), std::move(tick)})) {}

Timer::~Timer() {
  stop();
}

void Timer::start() {
  if (entry_->running) return;
  entry_->running = true;
  entry_->due = timers_.clock_.now() + entry_->interval;
  timers_.entries_.push_back(entry_);
}

void Timer::startAt(Duration moment) {
  start();
  entry_->due = moment;
}

Duration Timer::due() const {
  return entry_->due;
}

void Timer::stop() {
  if (!entry_->running) return;
  entry_->running = false;
  std::erase(timers_.entries_, entry_);
}

bool Timer::running() const {
  return entry_->running;
}

void Timer::setInterval(Duration interval) {
  // At least 1 ms: with zero, `update` would never get past the timer's moment.
  entry_->interval = std::max(interval, Duration{1ms});
}

}  // namespace platform
