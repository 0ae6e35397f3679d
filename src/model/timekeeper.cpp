#include "model/timekeeper.h"

namespace model {
namespace {

using namespace std::chrono_literals;

std::int64_t milliseconds(platform::Duration time) {
  return std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
}

}  // namespace

Timekeeper::Timekeeper(platform::Timers& timers, const platform::Clock& clock)
    : clock_(clock),
      regulatorCache_(milliseconds(clock.now())),
      regulator_(timers, 1000ms, [this] { regulate(); }) {
  regulator_.start();
}

void Timekeeper::setRealTimeValue() {
  time_ = static_cast<double>(milliseconds(clock_.wall()));
  oldtime_ = time_ - tickDuration_;  // time away counts even if it comes before the first tick
}

void Timekeeper::setRealTimeTick() {
  tickDuration_ = 1000;
  tickFrequency_ = 1000;
}

void Timekeeper::setValue(double value) {
  if (value == time_) return;
  time_ = value;
  if (change) change(time_);
}

double Timekeeper::getNewTime() const {
  return (time_ - oldtime_) / 1000;
}

// Makes at most one tick per call, so the time left over from a long stall is caught up gradually.
void Timekeeper::regulate() {
  const std::int64_t now = milliseconds(clock_.now());
  regulatorAcc_ += now - regulatorCache_;
  regulatorCache_ = now;
  if (regulatorAcc_ <= tickFrequency_) return;
  regulatorAcc_ -= tickFrequency_;
  if (!isTicking_) return;
  oldtime_ = time_;
  setValue(time_ + tickDuration_);
}

}  // namespace model
