#pragma once

// What the cumulative paybacks and the seven-day tiers share: dates and a description over a bar,
// and a row for each tier. They only show; the server pays a tier when it is reached.

#include "features/activities/shared/activity_dialog.h"
#include "features/activities/shared/reward_row.h"
#include "features/payback/tier_bar.h"
#include "ui/blocks/row_list.h"

namespace payback {

inline constexpr display::Rgb TIER_RED = 0xFF0000;  // for the number in a tier's title

struct Tier {
  std::string title;  // markup
  bool reached;
  std::vector<model::Reward> rewards{};
};

class QVHdHuikuiNewItem final : public activities::RewardRow {
 public:
  QVHdHuikuiNewItem();

  void setData(const Tier& tier);
};

class TierDialog : public activities::ActivityDialog {
 protected:
  using ActivityDialog::ActivityDialog;

  void writeDates(const std::string& startAndEnd);  // "1767571200,1768176000"
  // Hands the tiers their reward lists, which `rewardLists` joins by "_".
  void showTiers(const BarPlan& plan, std::vector<Tier> tiers, std::string_view rewardLists);

 private:
  TierBar bar_{*this};
  ui::RowList<QVHdHuikuiNewItem, Tier> rows_{*this, "info_bg3", "hd_wulibao", {.gap = 5}};
};

}  // namespace payback
