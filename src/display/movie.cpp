#include "display/movie.h"

#include "display/toolkit.h"

namespace display {

Movie::Movie(platform::Duration interval, bool loops)
    : timer_(Toolkit::get().timers, interval, [this] { tick(); }), loops_(loops) {}

void Movie::addFrames(std::span<const Texture> frames) {
  frames_.insert(frames_.end(), frames.begin(), frames.end());
  first_ = 0;
  end_ = static_cast<int>(frames_.size());
}

void Movie::removeFrames() {
  stop();
  frame = 0;
  frames_.clear();
}

void Movie::setRange(int first, int end) {
  first_ = frame = std::max(first, 0);
  end_ = std::min(std::max(end, 1), static_cast<int>(frames_.size()));
}

void Movie::start() {
  if (frames_.size() >= 2) timer_.start();
}

void Movie::lay(int number) {
  if (number < 0 || number >= static_cast<int>(frames_.size())) return;
  const Texture& texture = frames_[number];
  add(texture, {0, 0, texture.width, texture.height});
}

void Movie::tick() {
  if (++frame >= end_) {
    frame = first_;
    if (!loops_) stop();
    const Watch<Movie> self(*this);
    completed();
    if (!self || !loops_) return;
  }
  clear();
  lay(frame);
}

}  // namespace display
