/*
 * Fills the parts that the payback windows share: the period, the bar and the tier rows, each
 * stamped by whether its tier is reached.
 */
#include "features/payback/tier_dialog.h"

#include "core/convert.h"

namespace payback {

QVHdHuikuiNewItem::QVHdHuikuiNewItem() : RewardRow(30, 180) {
  auto& title = *ui<ui::BrelNewText>("title_name");
  title.inColor(display::WHITE);
  title.setRim({.colour = 0x3A2412, .reachX = 3, .reachY = 3, .onlyFaint = true});
}

void QVHdHuikuiNewItem::setData(const Tier& tier) {
  fill(tier.title, tier.rewards);
  stamp(tier.reached ? "yidache" : "weidacheng");
}

void TierDialog::writeDates(const std::string& startAndEnd) {
  const auto dates = core::split(startAndEnd, ',');
  // A text without both dates leaves the label as it was.
  if (dates.size() < 2) return;
  write("shijian_text", activities::period(core::toReal(dates[0]), core::toReal(dates[1])));
}

void TierDialog::showTiers(const BarPlan& plan, std::vector<Tier> tiers,
                           std::string_view rewardLists) {
  auto rewards = model::readRewardTiers(rewardLists);
  // The text may hold more or fewer lists than there are tiers. Afterwards each index below
  // exists, and a tier without a list gets an empty one.
  rewards.resize(tiers.size());
  for (std::size_t index = 0; index < tiers.size(); ++index)
    tiers[index].rewards = std::move(rewards[index]);
  bar_.show(plan);
  rows_.show(std::move(tiers));
}

}  // namespace payback
