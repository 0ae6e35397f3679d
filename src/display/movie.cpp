#include "display/movie.h"

#include <algorithm>
#include <utility>

#include "display/painter.h"
#include "display/toolkit.h"

namespace display {

Movie::Movie(platform::Duration interval, bool loops)
    : interval_(std::max<platform::Duration>(interval, std::chrono::milliseconds{1})),
      loops_(loops),
      timer_(Toolkit::get().timers, interval_, [this] { tick(); }) {}

void Movie::addFrames(std::span<const Texture> frames) {
  wake();
  frames_.insert(frames_.end(), frames.begin(), frames.end());
  first_ = 0;
  end_ = static_cast<int>(frames_.size());
}

void Movie::removeFrames() {
  stop();
  frame_ = 0;
  frames_.clear();
}

void Movie::setRange(int first, int end) {
  setFrame(std::max(first, 0));
  first_ = frame_;
  end_ = std::min(std::max(end, 1), static_cast<int>(frames_.size()));
}

void Movie::start() {
  if (frames_.size() < 2) return;
  wake();
  timer_.start();
}

void Movie::stop() {
  wake();
  timer_.stop();
}

int Movie::frame() const {
  catchUp();
  return frame_;
}

void Movie::setFrame(int number) {
  wake();
  frame_ = number;
}

void Movie::lay(int number) {
  if (number < 0 || number >= static_cast<int>(frames_.size())) return;
  catchUp();
  shown_.push_back(frames_[number] ? frames_[number] : placeholder());
  redraw();
}

void Movie::clear() {
  catchUp();
  shown_.clear();
  redraw();
}

Rect Movie::extent() const {
  Rect all;
  for (const Texture& texture : shown_) all = all.united({0, 0, texture.width, texture.height});
  return all;
}

void Movie::draw(Painter& painter) const {
  catchUp();
  for (const Texture& texture : shown_)
    painter.picture(texture, {0, 0, texture.width, texture.height});
  if (shown_.empty()) return wake();  // where it will show isn't known yet
  painter.ifSeen(extent(), [this] { wake(); });
}

void Movie::tick() {
  catchUp();
  const bool resting = std::exchange(missed_, std::nullopt).has_value();
  const bool seen = std::exchange(seen_, false) && isShown();
  if (++frame_ >= end_) {
    frame_ = first_;
    if (!loops_) timer_.stop();
    const Watch<Movie> self(*this);
    completed();
    if (!self || !loops_) return;
  }
  showFrame();
  // The frame that follows wakes the movie again if it is in view after all.
  if (!resting) redraw();
  if (!seen && timer_.running()) rest();
}

void Movie::rest() {
  missed_ = timer_.due();
  if (loops_ && !completed.heard()) return timer_.stop();
  timer_.startAt(*missed_ + (ticksToEnd() - 1) * interval_);
}

// The next tick is taken to be seen, and comes when it would have come without the rest.
void Movie::wake() const {
  catchUp();
  seen_ = true;
  if (missed_) timer_.startAt(*std::exchange(missed_, std::nullopt));
}

// Counts the ticks that were left out. An end that has to be told is left to the timer.
void Movie::catchUp() const {
  const platform::Duration now = Toolkit::get().clock.now();
  if (!missed_ || now < *missed_) return;
  std::int64_t ticks = (now - *missed_) / interval_ + 1;
  if (timer_.running()) ticks = std::min<std::int64_t>(ticks, ticksToEnd() - 1);
  if (ticks == 0) return;
  *missed_ += ticks * interval_;
  const std::int64_t beyondEnd = ticks - ticksToEnd();
  frame_ = int(beyondEnd < 0 ? frame_ + ticks : first_ + beyondEnd % std::max(1, end_ - first_));
  showFrame();
}

// Asks for a frame only where its size changes, since containers remember their extents.
void Movie::showFrame() const {
  const Rect before = extent();
  shown_.clear();
  if (frame_ >= 0 && frame_ < static_cast<int>(frames_.size()))
    shown_.push_back(frames_[frame_] ? frames_[frame_] : placeholder());
  if (extent() != before) redraw();
}

}  // namespace display
