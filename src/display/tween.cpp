/*
 * Moves numbers from the value they have at the first shown frame to a target, along a curve.
 * `change` collects pairs of getter and setter, and `advance` adds the frame's step to `gone_` and
 * lets `show` write the values. `gone_` is the time within the current round and is negative while
 * the tween waits. Setters and `repeated` may free, stop or restart the tween, so the code checks
 * for that before it touches the tween again.
 */
#include <cmath>
#include <optional>

#include "display/motion.h"

namespace display {

struct Tween::Value {
  std::function<double()> get;
  std::function<void(double)> set;
  double to;
  std::optional<Watch<DisplayObject>> object;  // the object that the value belongs to, if any
  double from = 0;
};

Tween::Tween(Duration length, Curve curve) {
  restart(length, std::move(curve));
}

// Makes a new list instead of clearing the old one: a `show` or `advance` that is still running
// sees by the changed pointer that its run is over. Delay, repeats and direction go back to their
// defaults, so they are set after this call.
Tween& Tween::restart(Duration length, Curve curve) {
  values_ = std::make_shared<Values>();
  length_ = length;
  curve_ = std::move(curve);
  pause_ = gone_ = Duration{0};
  times_ = 1;
  done_ = 0;
  reverse_ = begun_ = false;
  return *this;
}

Tween& Tween::moveTo(DisplayObject& object, double x, double y) {
  return change(object, &DisplayObject::x, &DisplayObject::setX, x)
      .change(object, &DisplayObject::y, &DisplayObject::setY, y);
}

Tween& Tween::scaleTo(DisplayObject& object, double scale) {
  return change(object, &DisplayObject::scaleX, &DisplayObject::setScaleX, scale)
      .change(object, &DisplayObject::scaleY, &DisplayObject::setScaleY, scale);
}

Tween& Tween::fadeTo(DisplayObject& object, double alpha) {
  return change(object, &DisplayObject::alpha, &DisplayObject::setAlpha, alpha);
}

Tween& Tween::turnTo(DisplayObject& object, double radians) {
  return change(object, &DisplayObject::rotation, &DisplayObject::setRotation, radians);
}

Tween& Tween::change(DisplayObject& object, double (DisplayObject::*get)() const,
                     void (DisplayObject::*set)(double), double to) {
  values_->push_back({[&object, get] { return (object.*get)(); },
                      [&object, set](double value) { (object.*set)(value); }, to,
                      Watch<DisplayObject>(object)});
  return *this;
}

Tween& Tween::change(std::function<double()> get, std::function<void(double)> set, double to) {
  values_->push_back({std::move(get), std::move(set), to, std::nullopt});
  return *this;
}

Tween& Tween::delay(Duration before) {
  gone_ = -before;
  return *this;
}

Tween& Tween::repeat(int times, Duration pause) {
  times_ = times;
  pause_ = pause;
  return *this;
}

Tween& Tween::reverse() {
  reverse_ = true;
  return *this;
}

void Tween::advance(Duration step) {
  if (lost()) return clock()->detach(*this);
  const Watch<Tween> self(*this);
  gone_ += step;
  while (gone_ >= Duration{0}) {
    const bool over = gone_ >= length_;
    if (!show(over ? 1 : double(gone_.count()) / double(length_.count())) || !over) return;
    // `done_` is at least 1 here, so a tween with `times_` 0 never ends by itself.
    if (++done_ == times_) {
      clock()->detach(*this);
      if (self) finished();
      return;
    }
    const Duration round = length_ + pause_;
    // What is left over counts for the next round. With a length of 200, no pause and `gone_` at
    // 230, the next round starts at 30 within the same frame; with a pause of 100 `gone_` becomes
    // -70 and the loop ends.
    gone_ -= round;
    const auto run = values_;
    repeated();
    if (!self || run != values_ || !clock()) return;
    if (round <= Duration{0}) return;  // a round without length would repeat for ever
  }
}

// Half of the frames are enough for a slow endless loop, and for a tween that is still waiting.
bool Tween::hurries() const {
  constexpr Duration SLOW_ROUND = std::chrono::milliseconds{300};
  constexpr Duration ABOUT_TO_BEGIN = std::chrono::milliseconds{50};
  if (times_ == 0 && length_ >= SLOW_ROUND) return false;
  return gone_ > -ABOUT_TO_BEGIN;
}

// False when one of the setters has freed this tween, stopped it or started it anew.
bool Tween::show(double part) {
  const Watch<Tween> self(*this);
  const std::shared_ptr<Values> run = values_;
  // Start values are read once, after the delay, so all rounds run between the same two ends.
  if (!std::exchange(begun_, true))
    for (Value& value : *run) value.from = value.get();
  const double way = curve_(reverse_ && done_ % 2 == 1 ? 1 - part : part);
  for (const Value& value : *run) {
    if (value.object && !*value.object) continue;
    value.set(std::lerp(value.from, value.to, way));
    if (!self || run != values_ || !clock()) return false;
  }
  return true;
}

// True only if values were dropped just now and none is left. A tween that was given no values is
// not lost and still runs its time.
bool Tween::lost() {
  return std::erase_if(*values_,
                       [](const Value& value) { return value.object && !*value.object; }) > 0 &&
         values_->empty();
}

}  // namespace display
