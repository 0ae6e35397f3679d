#pragma once

#include <chrono>

namespace platform {

using Duration = std::chrono::microseconds;
using namespace std::chrono_literals;

// Where all time comes from. `now` never goes back and stands for intervals; `wall` is the moment
// since 1970-01-01 UTC that the device believes in, and may jump.
class Clock {
 public:
  virtual ~Clock() = default;
  virtual Duration now() const = 0;
  virtual Duration wall() const = 0;
};

class SystemClock final : public Clock {
 public:
  Duration now() const override;
  Duration wall() const override;
};

inline const SystemClock SYSTEM_CLOCK;

// Stands still until it is told otherwise, so that a test plays an hour in no time.
class VirtualClock final : public Clock {
 public:
  Duration now() const override { return now_; }
  Duration wall() const override { return wall_; }
  void advance(Duration step) {
    now_ += step;
    wall_ += step;
  }
  void setWall(Duration wall) { wall_ = wall; }

 private:
  Duration now_{0};
  Duration wall_{std::chrono::seconds{1'700'000'000}};
};

}  // namespace platform
