#pragma once

#include "display/geometry.h"
#include "platform/clock.h"
#include "platform/input.h"

namespace display {

class DisplayObject;
using platform::TouchPhase;

// One finger on the stage, in the pixels of the window.
struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Point position;
  Point previous;  // at the event before this one
  Point start;
  platform::Duration time{0};
  DisplayObject* target = nullptr;  // what it began on; none once that has left the stage
  bool together = false;            // another finger was lifted in the same turn: this was no tap
  bool strayed = false;             // it has been too far from its start for a tap
};

inline constexpr double STRAY = 16;  // points; a finger that stays this near may be tapping
// A touch on the same spot belongs to the tap before it, if it begins so soon after that did. Who
// taps twice a second means each tap, however long his finger rests.
inline constexpr platform::Duration DOUBLE_TAP = std::chrono::milliseconds{450};

// Goes from the object that the finger first touched up through its parents, in every phase, until
// one of them stops it. A parent that did not hear the beginning hears nothing of the rest. Once a
// finger drags a scroller, that has it to itself and all others hear `Cancelled`. So does everyone
// when the target was hidden or turned off before the finger was lifted.
class TouchEvent {
 public:
  explicit TouchEvent(const Touch& touch) : touch(touch) {}
  const Touch& touch;
  bool is(TouchPhase phase) const { return touch.phase == phase; }
  bool taps(const DisplayObject& object) const;  // the finger was lifted on it, alone and unstrayed
  Point in(const DisplayObject& object) const;   // the place in that object's coordinates
  void stop() { stopped_ = true; }
  bool stopped() const { return stopped_; }

 private:
  bool stopped_ = false;
};

}  // namespace display
