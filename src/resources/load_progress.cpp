/*
 * Measures single loads and sums them up for a progress display. LoadData::calcPercent signals a
 * new percentage, which makes each LoadModel that holds this load add up its figures again.
 */
#include "resources/load_progress.h"

#include "display/toolkit.h"

namespace resources {
namespace {

constexpr std::int64_t KILOBYTE = 1024;

}  // namespace

void LoadData::reset() {
  percent_ = 0;
  start_ = display::Toolkit::get().clock.now();
}

void LoadData::calcPercent(std::int64_t loaded, std::int64_t total) {
  if (total <= 0) return;
  loaded_ = loaded;
  total_ = total;
  // Rounded down: 1023 of 1024 bytes are still 99. The byte counts are stored first, so listeners
  // to `changed` read the new ones.
  const auto percent = static_cast<int>(100 * loaded / total);
  if (std::exchange(percent_, percent) != percent) changed();
}

std::string LoadData::bytesInfo() const {
  return std::to_string(loaded_ / KILOBYTE) + "KB/" + std::to_string(total_ / KILOBYTE) + "KB";
}

int LoadData::speedInfo() const {
  // The time counts in microseconds: 2,048,000 bytes in 2,000,000 of them give 1000 KB/s.
  const std::int64_t time = (display::Toolkit::get().clock.now() - start_).count();
  return time > 0 ? static_cast<int>(loaded_ * 1'000'000 / KILOBYTE / time) : 0;
}

void LoadModel::add(LoadData& load) {
  if (hasFree()) loads_.push_back({&load, load.changed.subscribe([this] { update(); })});
}

void LoadModel::remove(const LoadData& load) {
  std::erase_if(loads_, [&](const Load& one) { return one.data == &load; });
  ++done_;
}

void LoadModel::reset(int count) {
  count_ = count;
  progress_ = done_ = 0;
  started();
}

void LoadModel::update() {
  // Two ended loads and two running ones at 50 and 25 percent make 275.
  int progress = 100 * done_;
  int speed = 0;
  for (const Load& load : loads_) {
    progress += load.data->percent();
    speed += load.data->speedInfo();
  }
  if (std::exchange(progress_, progress) == progress) return;
  // Only the signal of a load in the list leads here, so the divisor isn't zero.
  speed_ = speed / static_cast<int>(loads_.size());
  changed();
}

}  // namespace resources
