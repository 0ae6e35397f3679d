/*
 * Hands each step of time to the motions on a clock, in the order they were attached. A motion and
 * its clock point at each other, and whichever dies first clears the other's pointer. A motion
 * that leaves only empties its place; a sweep drops such places and frees owned motions once no
 * step is under way.
 */
#include "display/motion.h"

#include <algorithm>

namespace display {

Motion::~Motion() {
  if (clock_) clock_->forget(*this);
}

// Cut loose first, the owned motions that die with `places_` afterwards don't call back into this
// clock.
MotionClock::~MotionClock() {
  for (const Place& place : places_)
    if (place.motion) place.motion->clock_ = nullptr;
}

void MotionClock::attach(Motion& motion) {
  if (motion.clock_ == this) return;
  if (motion.clock_) motion.clock_->detach(motion);
  motion.clock_ = this;
  places_.push_back({&motion, nullptr});
}

void MotionClock::attach(std::unique_ptr<Motion> motion) {
  attach(*motion);
  const auto place = std::find_if(places_.begin(), places_.end(),
                                  [&](const Place& each) { return each.motion == motion.get(); });
  place->owned = std::move(motion);
}

void MotionClock::detach(Motion& motion) {
  if (motion.clock_ != this) return;
  forget(motion);
  // A listener of `left` may destroy the clock, hence the watch.
  const Watch<MotionClock> self(*this);
  motion.left();
  if (self && advancing_ == 0) sweep();
}

// Leaves its place empty, so that a clock that is going through its places doesn't lose count.
void MotionClock::forget(Motion& motion) {
  motion.clock_ = nullptr;
  for (Place& place : places_)
    if (place.motion == &motion) place.motion = nullptr;
}

void MotionClock::sweep() {
  std::vector<std::unique_ptr<Motion>> gone;  // freed last: a destructor may call this clock
  for (Place& place : places_)
    if (!place.motion && place.owned) gone.push_back(std::move(place.owned));
  std::erase_if(places_, [](const Place& place) { return !place.motion; });
}

bool MotionClock::moving() const {
  return std::any_of(places_.begin(), places_.end(),
                     [](const Place& place) { return place.motion && place.motion->moves(); });
}

bool MotionClock::hurrying() const {
  return std::any_of(places_.begin(), places_.end(),
                     [](const Place& place) { return place.motion && place.motion->hurries(); });
}

void MotionClock::advance(Duration step) {
  const Watch<MotionClock> self(*this);
  ++advancing_;
  // Indexes survive a `push_back` that moves the places; an iterator wouldn't.
  for (std::size_t i = 0, count = places_.size(); i < count; ++i) {
    if (Motion* motion = places_[i].motion) motion->advance(step);
    if (!self) return;
  }
  // In a nested call the count falls from 2 to 1, and the outer one sweeps.
  if (--advancing_ == 0) sweep();
}

}  // namespace display
