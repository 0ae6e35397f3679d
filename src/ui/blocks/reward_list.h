#pragma once

// Rewards side by side on paper, each with its name above it and its count below. Its place is the
// corner of the first frame.
//
//   auto& tiles = row.add<RewardList>(180);
//   tiles.show(model::readRewards(reply.text("gift")));

#include <span>

#include "display/container.h"
#include "model/rewards.h"

namespace ui {

class RewardList : public display::Container {
 public:
  static constexpr std::size_t MOST = 24;  // no row has room for more

  explicit RewardList(double step = 160) : step_(step) {}

  // Replaces the rewards shown before. A kind without a picture leaves its place empty.
  void show(std::span<const model::Reward> rewards);

 private:
  const double step_;
};

}  // namespace ui
