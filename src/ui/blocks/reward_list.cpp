/*
 * Turns reward records into icon tiles, a fixed step apart from left to right: the kind of a
 * record decides its picture and name, and the finished tile is then placed and its name fitted to
 * the step.
 */
#include "ui/blocks/reward_list.h"

#include <algorithm>

#include "core/language.h"
#include "ui/blocks/item_icons.h"

namespace ui {
namespace {

constexpr double TILE = 115, BETWEEN_NAMES = 10;

std::unique_ptr<IconQV7dayitem> tileOf(const model::Reward& reward) {
  const auto tile = [&](const std::string& atlas, const std::string& texture,
                        const std::string& name) {
    return std::make_unique<IconQV7dayitem>(texture, name, TILE, TILE, std::to_string(reward.count),
                                            atlas, true);
  };
  using core::Language;
  const model::ItemLib& items = model::ItemLib::getInstance();
  if (reward.kind == "coin")
    return tile("cn_newui", "nui_icon_coin", Language::getstr("info_coin"));
  if (reward.kind == "money")
    return tile("cn_newui", "iconUIMoney", Language::getstr("info_money"));
  if (reward.isItem()) return tile("item", items.id2res(reward.id), items.id2name(reward.id));
  return nullptr;
}

}  // namespace

void RewardList::show(std::span<const model::Reward> rewards) {
  clear();
  for (std::size_t place = 0; place < std::min(rewards.size(), MOST); ++place) {
    auto tile = tileOf(rewards[place]);
    if (!tile) continue;
    // The place counts records, not tiles made: at a step of 160 the third stands at x = 320 even
    // if the second has no tile.
    tile->setX(static_cast<double>(place) * step_);
    tile->name_text.setWidth(step_ - BETWEEN_NAMES);
    // At a step of 160 the name is 150 wide, so it starts at (115 - 150) / 2 = -17.5.
    tile->name_text.setX((TILE - tile->name_text.width()) / 2);
    add(std::move(tile));
  }
}

}  // namespace ui
