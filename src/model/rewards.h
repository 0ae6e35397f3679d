#pragma once

// What servers and tables say that somebody gets, or has to give. Reading credits nothing.
//
//   readRewards("coin,0,40000|pack,21104,50")   // also as one flat list: "coin,0,40000,pack,..."
//   readRewardTiers(reply.text("desc"))         // such lists joined by "_"
//   readItemPairs("21104,50,21105,1")

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace model {

struct Reward {
  std::string kind;  // "coin", "money", one of the kinds of items, or a counter that a screen knows
  std::int32_t id = 0;
  std::int32_t count = 0;

  bool isItem() const;  // whether `id` names an item of the catalogue
  friend bool operator==(const Reward&, const Reward&) = default;
};

// An entry that lacks a field, or whose count isn't above 0, is left out.
std::vector<Reward> readRewards(std::string_view text);
// A tier with nothing that can be read keeps its place, and is empty.
std::vector<std::vector<Reward>> readRewardTiers(std::string_view text);
// Reads "item,count,..." as rewards of the kind "pack". A list with an odd number of fields gives
// nothing.
std::vector<Reward> readItemPairs(std::string_view text);

}  // namespace model
