/*
 * Lays out and draws a progress bar with a chest at each tier. The plan functions only reckon
 * where stops and fill belong, for sums of any spacing or for seven equal days. TierBar::show then
 * draws a plan: it first fits the bar's length, then sets the fill, and last rebuilds markers,
 * chests and labels.
 */
#include "features/payback/tier_bar.h"

#include <algorithm>

namespace payback {
namespace {

constexpr double LEAST_DISTANCE = 118;

std::string labelId(std::size_t index) {
  return "text_num" + std::to_string(index + 1);
}

}  // namespace

// Expects rising thresholds. Take 100, 200 and 1000 with 150 reached, and a LENGTH of 700: the
// shares 70 and 140 are too close, so the stops go to 118, 236 and 700. The fill passes the first
// stop and half of the next stretch: 118 + 0.5 * 118 = 177.
BarPlan planTotals(std::span<const std::int32_t> thresholds, double reached) {
  // back() below is then the last tier that is kept. With no thresholds the loop doesn't run, and
  // the plan stays empty.
  thresholds = thresholds.first(std::min(thresholds.size(), BarPlan::MOST_TIERS));
  BarPlan plan;
  double lastPlace = 0, lastThreshold = 0;
  bool growing = reached > 0;
  for (const double threshold : thresholds) {
    const double share = thresholds.back() > 0 ? threshold / thresholds.back() : 0;
    const double place = std::max(BarPlan::LENGTH * share, lastPlace + LEAST_DISTANCE);
    plan.stops.push_back({.place = place, .marker = place});
    // While the fill grows, `reached` is above the last threshold: so the span is never 0.
    if (growing && reached > threshold) {
      // Set, not added: the fill jumps to the stop, and the next tier adds its part from there.
      plan.fill = place;
    } else if (growing) {
      plan.fill += (reached - lastThreshold) / (threshold - lastThreshold) * (place - lastPlace);
      growing = false;
    }
    lastPlace = place;
    lastThreshold = threshold;
  }
  return plan;
}

BarPlan planDays(std::int32_t reached) {
  constexpr std::int32_t DAYS = 7;
  constexpr double SEGMENT = BarPlan::LENGTH / DAYS;
  BarPlan plan;
  // The marker stands at the start of a day's stretch, the chest and label at its end: day 1 has
  // them at 0 and at one seventh.
  for (std::int32_t day = 1; day <= DAYS; ++day)
    plan.stops.push_back({day * SEGMENT, (day - 1) * SEGMENT, std::to_string(day) + "天"});
  plan.fill = std::clamp(reached, 0, DAYS) * SEGMENT;
  return plan;
}

TierBar::TierBar(ui::Window& owner) : Block(owner) {
  owner.whenBuilt([this] {
    // Inside "bar", so that markers and chests shrink with it in fitTo.
    ornaments_ = &owner_.ui<ui::BrelPanel>("bar")->add<display::Container>();
    show({});
  });
}

void TierBar::show(const BarPlan& plan) {
  fitTo(plan.stops.empty() ? 0 : plan.stops.back().place);
  display::DisplayObject& fill = *owner_.ui("fill");
  fill.setVisible(plan.fill > 0);
  if (plan.fill > 0) fill.setWidth(plan.fill);

  ornaments_->clear();
  ornaments_->setVisible(!plan.onlyLabels);
  // Runs over all labels, not just the plan's, to blank those that an earlier, longer plan has
  // filled.
  for (std::size_t index = 0; index < BarPlan::MOST_TIERS; ++index) {
    if (index < plan.stops.size())
      addStop(plan.stops[index], index);
    else
      owner_.write(labelId(index), "");
  }
}

// A bar that must be longer to reach its last stop is made smaller as a whole, to keep its room.
void TierBar::fitTo(double lastStop) {
  constexpr double ENDS = 62;  // how far the frame's ends stand out from the bar
  // With a LENGTH of 700 and a last stop at 1400 the ground becomes 1400 wide and the bar's scale
  // 0.5, so it still takes up 700.
  const double length = std::max(BarPlan::LENGTH, lastStop);
  owner_.ui("ground")->setWidth(length);
  owner_.ui("frame")->setWidth(length + ENDS);
  owner_.ui("bar")->setScale(BarPlan::LENGTH / length);
}

void TierBar::addStop(const BarPlan::Stop& stop, std::size_t index) {
  auto& marker = ornaments_->add<display::Image>(ui::picture("hdfenduan"));
  marker.moveTo(stop.marker - marker.width() / 2, 5);

  auto& chest = ornaments_->add<display::Image>(ui::picture("item", "12125"));
  // Later chests are larger: 0.55 for the first, 0.7 for the fourth.
  chest.setScale(0.55 + 0.05 * static_cast<double>(index));
  chest.moveTo(stop.place - chest.width() / 2, -chest.height());

  auto& label = *owner_.ui<ui::BrelNewText>(labelId(index));
  label.setText(stop.label);
  // Centred under the stop; the text must be set before, since the width depends on it.
  label.setX(stop.place - label.width() / 2);
}

}  // namespace payback
