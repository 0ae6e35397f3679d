#pragma once

// The bar of a payback, with a chest over each tier and a label below. It lies in the layout's
// panel "bar", with the images "ground", "fill" and "frame" and the labels "text_num1" to
// "text_num7", and begins empty.

#include <span>
#include <string>
#include <vector>

#include "ui/blocks/block.h"

namespace payback {

// Places and lengths are points from the bar's start.
struct BarPlan {
  static constexpr double LENGTH = 747;
  static constexpr std::size_t MOST_TIERS = 7;

  struct Stop {
    double place;  // where the chest and the label stand
    double marker;
    std::string label{};
  };
  std::vector<Stop> stops;
  double fill = 0;
  bool onlyLabels = false;  // no chests and no markers
};

// Stops lie in proportion to their thresholds, but keep a distance, and so may pass the bar's end.
// The fill runs from stop to stop. Thresholds after the seventh are left out.
BarPlan planTotals(std::span<const std::int32_t> thresholds, double reached);
BarPlan planDays(std::int32_t reached);

class TierBar : public ui::Block {
 public:
  explicit TierBar(ui::Window& owner);

  void show(const BarPlan& plan);

 private:
  void fitTo(double lastStop);
  void addStop(const BarPlan::Stop& stop, std::size_t index);

  display::Container* ornaments_ = nullptr;
};

}  // namespace payback
