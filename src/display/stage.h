#pragma once

#include <memory>
#include <span>
#include <vector>

#include "display/container.h"
#include "platform/clock.h"
#include "platform/input.h"

namespace display {

// The root of what is shown. It stands in the window, so that its children are in device pixels
// unless it is scaled itself. Hands each touch to what lies under it.
class Stage final : public Container {
 public:
  explicit Stage(const platform::Clock& clock);
  ~Stage() override;

  void touch(std::span<const platform::TouchInput> turn);  // all that came in one turn
  void touch(const platform::TouchInput& input) { touch({&input, 1}); }
  void cancelTouches();  // when the application is left: the touches must not count as taps
  std::size_t touches() const { return fingers_.size(); }  // fingers down, or just being lifted

  // The finger is this object's alone from now on. Whoever else heard its beginning hears that it
  // is cancelled, so that a drag never ends as a tap. False when the object doesn't hear that
  // finger.
  bool claim(int finger, DisplayObject& owner);
  bool hasFingerOn(const DisplayObject& object) const;  // counts fingers on anything inside it, too
  platform::Signal<> fingerLifted;                      // sent after the touch's own listeners
  bool telling() const { return telling_; }  // while they run: what changes is a finger's doing
  double point = 1;  // a point's size in its own coordinates, to measure how far a finger strays

  // True once after something visible has changed.
  bool takeChange() { return std::exchange(changed_, false); }

 private:
  friend class DisplayObject;
  friend class Container;
  struct Finger;
  struct Tap {
    Watch<DisplayObject> aim{};  // what lay there when the finger came down, touchable or not
    std::string subject{};       // what a tap on that was about
    Point position{};
    platform::Duration began = std::chrono::hours{-1};
    platform::Duration repeated = began;  // when the last touch that belongs to it began
  };
  std::shared_ptr<Finger> find(int finger) const;
  void begin(const platform::TouchInput& input);
  bool followsTap(Point position) const;
  bool tapIsOver();  // something else lies there by now, or is about something else
  void tell(Finger& finger);
  void go(std::shared_ptr<Finger> finger, TouchPhase phase, Point position);
  void forget(const DisplayObject& object);  // it is leaving the stage

  const platform::Clock& clock_;
  std::vector<std::shared_ptr<Finger>> fingers_;
  bool changed_ = true, telling_ = false;
  // When a finger last ended the player's typing.
  platform::Duration leftField_ = std::chrono::hours{-1};
  Tap lastTap_;
};

}  // namespace display
