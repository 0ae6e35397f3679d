#pragma once

// A row with a title, rewards side by side, and a stamp at its right end. A list's own row derives
// from it and fills it in `setData`.

#include <span>
#include <string_view>

#include "ui/blocks/reward_list.h"
#include "ui/item_window.h"

namespace activities {

class RewardRow : public ui::GameItemWindow {
 protected:
  RewardRow(double firstTile, double tileStep);

  void fill(std::string_view titleMarkup, std::span<const model::Reward> rewards);
  void stamp(const std::string& picture);  // call it after `fill`; a row may do without a stamp

 private:
  ui::RewardList* tiles_ = nullptr;
  std::size_t places_ = 0;
};

}  // namespace activities
