#pragma once

#include <functional>
#include <list>
#include <memory>
#include <vector>

#include "display/curves.h"
#include "display/object.h"
#include "display/watch.h"
#include "platform/clock.h"
#include "platform/signal.h"

namespace display {

using platform::Duration;
class MotionClock;

// Something that goes on with time while a clock carries it.
class Motion : public Watched {
 public:
  Motion() = default;
  virtual ~Motion();

  MotionClock* clock() const { return clock_; }
  // Finished or taken off: it is no longer on its clock. Not sent when either is destroyed.
  platform::Signal<> left;

 protected:
  friend class MotionClock;
  virtual void advance(Duration step) = 0;
  virtual bool moves() const { return true; }
  virtual bool hurries() const { return true; }

 private:
  MotionClock* clock_ = nullptr;
};

// Carries motions, and may be carried itself: a screen that pauses takes its clock off.
class MotionClock final : public Motion {
 public:
  ~MotionClock() override;
  void attach(Motion& motion);  // moves it here from any other clock; doesn't own it
  void attach(std::unique_ptr<Motion> motion);  // freed after it has left
  void detach(Motion& motion);
  bool carries(const Motion& motion) const { return motion.clock() == this; }
  bool moving() const;    // it needs frames
  bool hurrying() const;  // it needs every frame: more than slow endless loops is under way
  // Motions may come, go and end, and so may the clock, while it advances. What comes begins with
  // the next step.
  void advance(Duration step) override;

 private:
  struct Place {
    Motion* motion;  // none once it has left
    std::unique_ptr<Motion> owned;
  };
  friend class Motion;
  void forget(Motion& motion);
  void sweep();
  bool moves() const override { return moving(); }
  bool hurries() const override { return hurrying(); }

  std::vector<Place> places_;
  int advancing_ = 0;
};

// Takes values from where they stand to where they should be. Ends quietly when the objects that it
// moves are freed.
//
//   tween.restart(300ms, curves::easeOutBack).scaleTo(panel, 1).fadeTo(panel, 1);
//   toolkit.motion.attach(tween);
class Tween final : public Motion {
 public:
  explicit Tween(Duration length = Duration{0}, Curve curve = curves::linear);

  // Forgets values, delay and repeats, and begins anew. Its listeners stay, and so does its place
  // on a clock.
  Tween& restart(Duration length, Curve curve = curves::linear);

  Tween& moveTo(DisplayObject& object, double x, double y);
  Tween& scaleTo(DisplayObject& object, double scale);
  Tween& fadeTo(DisplayObject& object, double alpha);
  Tween& turnTo(DisplayObject& object, double radians);  // may go round more than once
  // Any other property: change(bar, &DisplayObject::width, &DisplayObject::setWidth, 478).
  Tween& change(DisplayObject& object, double (DisplayObject::*get)() const,
                void (DisplayObject::*set)(double), double to);
  // Any other value. They are all asked when the motion begins, after the delay.
  Tween& change(std::function<double()> get, std::function<void(double)> set, double to);

  Tween& delay(Duration before);
  Tween& repeat(int times, Duration pause = Duration{0});  // plays `times` in all; 0: without end
  Tween& reverse();                                        // every other repeat goes back

  platform::Signal<> repeated;  // a repeat is over and another follows
  platform::Signal<> finished;  // comes after `left`, so that it may be started anew

 private:
  struct Value;
  using Values = std::list<Value>;
  void advance(Duration step) override;
  bool hurries() const override;
  bool show(double part);
  bool lost();

  std::shared_ptr<Values> values_;
  Duration length_{0}, pause_{0};
  Duration gone_{0};  // time gone in this repeat; below 0 while it waits
  int times_ = 1, done_ = 0;
  bool reverse_ = false, begun_ = false;
  Curve curve_;
};

}  // namespace display
