#pragma once

#include <optional>
#include <span>
#include <vector>

#include "display/object.h"
#include "display/texture.h"
#include "platform/timers.h"

namespace display {

// Plays pictures one after the other, on the stage and off it. Each tick moves on by one frame and
// shows that: so the first to be seen is the second, and the first frame comes with each new round.
//
// A movie that nobody sees (hidden, out of view or covered) rests: it causes no frame, and wakes
// the client only to tell its end. When it is seen again, it stands where it would have come to.
class Movie : public DisplayObject {
 public:
  explicit Movie(platform::Duration interval = std::chrono::milliseconds{100}, bool loops = true);

  void addFrames(std::span<const Texture> frames);  // keeps the earlier ones, and plays all of them
  void removeFrames();                              // also stops the movie
  // From `first` up to `end`, which is not played; it stands at `first` then.
  void setRange(int first, int end);

  void start();  // from `frame` on; does nothing with fewer than two frames
  void stop();
  bool playing() const { return timer_.running() || missed_; }
  int frame() const;  // where it has come to; at 0 again after a movie that doesn't loop
  void setFrame(int number);
  void lay(int number);  // draws this frame over what shows
  void clear();          // shows nothing until the next tick

  // It has come to the end of its range. One that doesn't loop has stopped by then, and keeps
  // showing its last frame. Listen when it starts: a resting loop without listeners never wakes.
  platform::Signal<> completed;

  Rect extent() const override;
  void draw(Painter& painter) const override;

 private:
  void tick();
  void rest();
  void wake() const;
  void catchUp() const;
  void showFrame() const;
  int ticksToEnd() const { return std::max(1, end_ - frame_); }

  const platform::Duration interval_;
  const bool loops_;
  std::vector<Texture> frames_;
  int first_ = 0, end_ = 0;
  // Mutable, since a resting movie catches up whenever it is drawn or asked.
  mutable platform::Timer timer_;
  mutable int frame_ = 0;
  mutable std::vector<Texture> shown_;
  mutable bool seen_ = false;                         // was seen since the last tick
  mutable std::optional<platform::Duration> missed_;  // while it rests: its first uncounted tick
};

}  // namespace display
