#include "display/motion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace display {

Motion::~Motion() {
  if (clock_) clock_->detach(*this);
}

MotionClock::~MotionClock() {
  while (!motions_.empty()) detach(*motions_.back());
}

void MotionClock::attach(Motion& motion) {
  if (motion.clock_ == this) return;
  if (motion.clock_) motion.clock_->detach(motion);
  motion.clock_ = this;
  motions_.push_back(&motion);
}

void MotionClock::attach(std::unique_ptr<Motion> motion) {
  attach(*motion);
  owned_.push_back(std::move(motion));
}

void MotionClock::detach(Motion& motion) {
  if (motion.clock_ != this) return;
  motion.clock_ = nullptr;
  std::erase(motions_, &motion);
  motion.left();
}

void MotionClock::advance(Duration step) {
  // A motion may take itself or others off, or bring new ones: those begin with the next step.
  const std::vector<Motion*> now = motions_;
  for (Motion* motion : now)
    if (std::find(motions_.begin(), motions_.end(), motion) != motions_.end())
      motion->advance(step);
  std::erase_if(owned_, [this](const auto& motion) { return motion->clock() != this; });
}

}  // namespace display
