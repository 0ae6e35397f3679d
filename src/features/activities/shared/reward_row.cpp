/*
 * Lays out a list row whose reward tiles shrink to make room when it is stamped.
 */
#include "features/activities/shared/reward_row.h"

#include <algorithm>

namespace activities {

RewardRow::RewardRow(double firstTile, double tileStep) {
  loadUIXml();
  ui("stamp")->setVisible(false);
  ui<ui::BrelNewText>("title_name")->setBold(true);  // thin red strokes are hard to read
  tiles_ = &dynamicBg().add<ui::RewardList>(tileStep);
  tiles_->moveTo(firstTile, 125);
}

void RewardRow::fill(std::string_view titleMarkup, std::span<const model::Reward> rewards) {
  ui<ui::BrelNewText>("title_name")->setMarkup(titleMarkup);
  tiles_->show(rewards);
  // Counts the tiles that can be shown, not the rewards handed in, because `stamp` works out its
  // scale from it.
  places_ = std::min(rewards.size(), ui::RewardList::MOST);
}

void RewardRow::stamp(const std::string& picture) {
  ui<ui::brelImage>("stamp")->setTexture(ui::picture(picture));
  ui("stamp")->setVisible(true);
  constexpr double TILES_BESIDE_IT = 4;  // more tiles than these are made smaller
  // Five tiles are scaled by 4 / 5 = 0.8; four or fewer keep their size, as 4 / 4 = 1.
  tiles_->setScale(TILES_BESIDE_IT / std::max(TILES_BESIDE_IT, static_cast<double>(places_)));
}

}  // namespace activities
