#pragma once

#include <span>
#include <vector>

#include "display/image.h"
#include "platform/timers.h"

namespace display {

// Plays pictures one after the other, on the stage and off it. Each tick moves on by one frame and
// shows that: so the first to be seen is the second, and the first frame comes with each new round.
class Movie : public QuadBatch {
 public:
  explicit Movie(platform::Duration interval = std::chrono::milliseconds{100}, bool loops = true);

  void addFrames(std::span<const Texture> frames);  // to those it has; all of them play from now on
  void removeFrames();                              // and stops
  std::size_t frameCount() const { return frames_.size(); }
  // From `first` up to `end`, which is not played; it stands at `first` then.
  void setRange(int first, int end);

  void start();  // from `frame` on; does nothing with fewer than two frames
  void stop() { timer_.stop(); }
  bool playing() const { return timer_.running(); }
  void lay(int number);  // draws this frame over what shows

  int frame = 0;  // where it has come to; at 0 again after a movie that doesn't loop

  // It has come to the end of its range. One that doesn't loop has stopped by then, and keeps
  // showing its last frame.
  platform::Signal<> completed;

 private:
  void tick();

  platform::Timer timer_;
  const bool loops_;
  std::vector<Texture> frames_;
  int first_ = 0, end_ = 0;
};

}  // namespace display
