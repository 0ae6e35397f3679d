#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/clock.h"

namespace platform {

class Timer;

// Runs the timers that are due, in the order of their moments. A timer shorter than a frame ticks
// several times in it; ticks missed while the application stood still are dropped.
class Timers {
 public:
  explicit Timers(const Clock& clock) : clock_(clock) {}
  ~Timers();
  Timers(const Timers&) = delete;
  Timers& operator=(const Timers&) = delete;

  void update();
  Duration untilNext(Duration atMost) const;
  std::size_t running() const { return entries_.size(); }
  bool anyFasterThan(Duration interval) const;  // leaves out timers that wait for a later start

 private:
  friend class Timer;
  struct Entry;
  const Clock& clock_;
  std::vector<std::shared_ptr<Entry>> entries_;
};

// Ticks at every interval while it runs, and stops with its owner, or with the timers if they go
// first. Its tick may stop, restart or end the timer itself.
class Timer {
 public:
  Timer(Timers& timers, Duration interval, std::function<void()> tick);
  ~Timer();
  Timer(const Timer&) = delete;
  Timer& operator=(const Timer&) = delete;

  void start();  // the first tick comes one interval from now; a running timer goes on as it is
  void startAt(Duration moment);  // the next tick comes then, whether it was running or not
  Duration due() const;           // the moment of its next tick
  void stop();
  bool running() const;
  void setInterval(Duration interval);  // counts from the next tick on

 private:
  Timers& timers_;
  std::shared_ptr<Timers::Entry> entry_;
};

}  // namespace platform
