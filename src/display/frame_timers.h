#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "display/motion.h"

namespace display {

class Timer2D;
class TimerLists;

// What a timer hands to those who hear it; one object for each timer.
struct TimerEvent2D {
  static constexpr std::string_view TIMER = "EVENT2D_TIMER", TIMER_END = "EVENT2D_END",
                                    TIMER_RESET = "EVENT2D_TIMER_RESET",
                                    TIMER_SRATR = "EVENT2D_TIMER_SRATR",
                                    TIMER_STOP = "EVENT2D_TIMER_STOP";

  std::int32_t targetRepeatCount = 0;  // how often it has fired
  std::int32_t repeatCount = 0;        // how often it may fire
  Timer2D* target = nullptr;
};

// Fires with the frames: at most once in each, and only when its delay has passed since the last
// time. It keeps the frames coming while it runs. What has no need of frames uses platform::Timer.
class Timer2D : public Watched {
 public:
  static constexpr std::int32_t WITHOUT_END = -1;

  explicit Timer2D(std::int32_t delay = 10);
  ~Timer2D() { dispose(); }

  std::int32_t delay;  // in milliseconds
  std::int32_t repeatCount = WITHOUT_END;
  std::int32_t targetRepeatCount = 0;  // how often it has fired since the start or the last reset

  // One callback for each kind of event; a later one takes its place.
  using Callback = std::function<void(const TimerEvent2D&)>;
  void addEventListener(std::string_view kind, Callback callback);
  void removeEventListener(std::string_view kind);

  bool running() const { return running_; }
  void start();
  void stop();
  void reset();                             // counts anew, and goes on if it runs
  void suspend(std::int32_t milliseconds);  // a later call counts from then; 0 ends the pause
  void dispose();                           // it never fires again
  void run();                               // called in every frame

 private:
  static constexpr std::array KINDS{TimerEvent2D::TIMER, TimerEvent2D::TIMER_END,
                                    TimerEvent2D::TIMER_RESET, TimerEvent2D::TIMER_SRATR,
                                    TimerEvent2D::TIMER_STOP};
  using Heard = platform::Signal<const TimerEvent2D&>;
  Heard* heard(std::string_view kind);
  void tell(std::string_view kind) { (*heard(kind))(event_); }

  const Watch<TimerLists> list_;
  std::array<Heard, KINDS.size()> heard_;
  TimerEvent2D event_;
  bool running_ = false;
  Duration since_{0}, pausedUntil_{0};
};

// Runs every timer once in each frame, in the order in which they were made.
class TimerLists final : public Motion {
 public:
  static TimerLists& target();  // the only one; made when it is first asked for

  void addTimer(Timer2D& timer) { timers_.push_back(&timer); }  // it runs from the next frame on
  void removeTimer(Timer2D& timer);
  void suspend(std::int32_t milliseconds);
  std::int64_t frames() const { return frames_; }  // how many it has seen

 private:
  void advance(Duration step) override;
  bool moves() const override;
  bool hurries() const override { return moves(); }

  std::vector<Timer2D*> timers_;  // with empty places for those that have left since the last frame
  std::int64_t frames_ = 0;
};

}  // namespace display
