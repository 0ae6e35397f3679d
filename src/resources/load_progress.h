#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/clock.h"
#include "platform/signal.h"

namespace resources {

// The progress of one load.
class LoadData {
 public:
  void reset();
  void calcPercent(std::int64_t loaded, std::int64_t total);

  int percent() const { return percent_; }
  std::string bytesInfo() const;  // 512KB/1024KB
  int speedInfo() const;          // in kilobytes per second

  platform::Signal<> changed;  // when `percent()` changes

 private:
  std::int64_t loaded_ = 0;
  std::int64_t total_ = 0;
  platform::Duration start_{0};
  int percent_ = 0;
};

// The combined progress of several loads.
class LoadModel {
 public:
  static constexpr std::size_t MAX = 30;  // how many may load at once

  bool hasFree() const { return loads_.size() < MAX; }
  void add(LoadData& load);
  void remove(const LoadData& load);
  void reset(int count);
  void end() { completed(); }

  int progress() const { return progress_; }  // 100 for each load that has ended
  int totalProgress() const { return count_ * 100; }
  int speed() const { return speed_; }  // the average of one load

  platform::Signal<> started, changed, completed;

 private:
  struct Load {
    const LoadData* data;
    platform::Subscription changes;
  };
  void update();

  std::vector<Load> loads_;
  int done_ = 0;
  int count_ = 0;
  int progress_ = 0;
  int speed_ = 0;
};

}  // namespace resources
