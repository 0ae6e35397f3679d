/*
 * Splits reward texts into `Reward` records. The three readers differ only in their separators and
 * grouping: tiers are cut into lists, lists into triples, and pairs get a fixed kind. They all end
 * in `append`, which converts the numbers and decides whether an entry is kept.
 */
#include "model/rewards.h"

#include <algorithm>

#include "core/convert.h"

namespace model {
namespace {

constexpr std::string_view ITEM_KINDS[] = {"pack", "pack1", "gem", "ajzb", "lh", "md5", "wjzb"};

void append(std::vector<Reward>& rewards, std::string_view kind, std::string_view id,
            std::string_view count) {
  Reward reward{std::string(kind), core::toInteger(id), core::toInteger(count)};
  if (!kind.empty() && reward.count > 0) rewards.push_back(std::move(reward));
}

}  // namespace

bool Reward::isItem() const {
  return std::ranges::count(ITEM_KINDS, kind) > 0;
}

std::vector<Reward> readRewards(std::string_view text) {
  std::vector<Reward> rewards;
  for (const std::string_view entry : core::split(text, '|')) {
    const auto fields = core::split(entry, ',');
    // A full group of three is needed, so a short rest is skipped: "coin,0,40000,pack,21104" has
    // five fields and yields only the coins.
    for (std::size_t at = 0; at + 2 < fields.size(); at += 3)
      append(rewards, fields[at], fields[at + 1], fields[at + 2]);
  }
  return rewards;
}

std::vector<std::vector<Reward>> readRewardTiers(std::string_view text) {
  std::vector<std::vector<Reward>> tiers;
  if (text.empty()) return tiers;
  for (const std::string_view tier : core::split(text, '_')) tiers.push_back(readRewards(tier));
  return tiers;
}

std::vector<Reward> readItemPairs(std::string_view text) {
  std::vector<Reward> rewards;
  const auto fields = core::split(text, ',');
  // Refusing an odd count before reading also keeps `at + 1` inside the fields.
  if (fields.size() % 2 != 0) return rewards;
  for (std::size_t at = 0; at < fields.size(); at += 2)
    append(rewards, "pack", fields[at], fields[at + 1]);
  return rewards;
}

}  // namespace model
