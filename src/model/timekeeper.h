#pragma once

#include <cstdint>
#include <functional>

#include "platform/timers.h"

namespace model {

// Ticks once a second from the entry into the game, by the device's clock. JData calls it the
// server timer, but the server's own time is `core::snsdata::ServerTime`.
class Timekeeper {
 public:
  Timekeeper(platform::Timers& timers, const platform::Clock& clock);

  std::function<void(double time)> change;  // called within setValue, with the new value

  void setRealTimeValue();  // the device's calendar, in milliseconds
  void setRealTimeTick();
  double getValue() const { return time_; }
  void setValue(double milliseconds);
  double getTickDuration() const { return tickDuration_; }
  void setTickDuration(double milliseconds) { tickDuration_ = milliseconds; }
  std::int32_t getTickFrequency() const { return tickFrequency_; }
  void setTickFrequency(std::int32_t milliseconds) { tickFrequency_ = milliseconds; }
  void startTicking() { isTicking_ = true; }
  void stopTicking() { isTicking_ = false; }

  double getNewTime() const;  // seconds since the latest tick began; 1 before there was any
  double geOldtime() const { return oldtime_; }
  void destroy() { regulator_.stop(); }

 private:
  void regulate();

  const platform::Clock& clock_;
  double time_ = 0;
  double oldtime_ = 0;
  double tickDuration_ = 1000;
  std::int32_t tickFrequency_ = 1000;
  bool isTicking_ = false;
  std::int64_t regulatorAcc_ = 0;  // measured milliseconds that haven't become ticks
  std::int64_t regulatorCache_;
  platform::Timer regulator_;
};

}  // namespace model
