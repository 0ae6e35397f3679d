#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "display/object.h"
#include "platform/clock.h"
#include "platform/signal.h"

namespace display {

using platform::Duration;
class MotionClock;

// Something that goes on with time while a clock carries it.
class Motion {
 public:
  virtual ~Motion();
  Motion() = default;
  Motion(const Motion&) = delete;
  Motion& operator=(const Motion&) = delete;

  MotionClock* clock() const { return clock_; }
  platform::Signal<> left;  // it is no longer on its clock, finished or taken off

 protected:
  friend class MotionClock;
  virtual void advance(Duration step) = 0;

 private:
  MotionClock* clock_ = nullptr;
};

// Carries motions, and may be carried itself: a screen that pauses takes its clock off.
class MotionClock final : public Motion {
 public:
  ~MotionClock() override;
  void attach(Motion& motion);  // from any clock that it was on; its holder keeps it
  void attach(std::unique_ptr<Motion> motion);  // freed when it leaves
  void detach(Motion& motion);
  bool carries(const Motion& motion) const { return motion.clock() == this; }
  bool moving() const { return !motions_.empty(); }
  void advance(Duration step) override;

 private:
  std::vector<Motion*> motions_;
  std::vector<std::unique_ptr<Motion>> owned_;
};

using Curve = std::function<double(double)>;  // the part of the time gone by to the part of the way
namespace curves {
double linear(double t);
double easeIn(double t);  // cubic, as are the next two
double easeOut(double t);
double easeInOut(double t);
double easeInBack(double t);
double easeOutBack(double t);  // overshoots a little and settles
double easeInElastic(double t);
double easeOutElastic(double t);
double easeInBounce(double t);
double easeOutBounce(double t);
}  // namespace curves

// Takes values from where they stand to where they should be. Ends quietly when the object that it
// moves is freed.
//
//   tween.restart(300ms, curves::easeOutBack).scaleTo(panel, 1).fadeTo(panel, 1);
//   toolkit.motion.attach(tween);
class Tween final : public Motion {
 public:
  explicit Tween(Duration length = Duration{0}, Curve curve = curves::linear);

  // Forgets values, delay and repeats, and begins anew; who listens to it stays.
  Tween& restart(Duration length, Curve curve = curves::linear);

  Tween& moveTo(DisplayObject& object, double x, double y);
  Tween& scaleTo(DisplayObject& object, double scale);
  Tween& fadeTo(DisplayObject& object, double alpha);
  Tween& turnTo(DisplayObject& object, double radians);  // any number of whole turns
  // Any other value; `get` is asked when the motion begins, after the delay.
  Tween& change(std::function<double()> get, std::function<void(double)> set, double to);

  Tween& delay(Duration before);
  Tween& repeat(int times, Duration pause = Duration{0});  // 0: without end
  Tween& reverse();                                        // every other repeat goes back

  platform::Signal<> repeated;  // a repeat is over and another follows
  platform::Signal<> finished;

 protected:
  void advance(Duration step) override;

 private:
  struct Value;
  std::vector<Value> values_;
  Duration length_{0}, gone_{0}, delay_{0}, pause_{0};
  int times_ = 1, done_ = 0;
  bool reverse_ = false, begun_ = false;
  Curve curve_;
};

}  // namespace display
