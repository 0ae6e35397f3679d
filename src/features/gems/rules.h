#pragma once

// A gem's item id is 20000 + 10 × its level + its kind, a digit from 6 to 9. Other items have such
// ids too, so only the definition tells whether an item is a gem.

#include <array>
#include <cstdint>
#include <string>

#include "features/gems/commands.h"

namespace gems {

inline constexpr std::int32_t TOP_LEVEL = 20;
inline constexpr std::size_t SOCKETS = 4;

constexpr std::int32_t levelOf(std::int32_t gem) {
  return gem / 10 % 100;
}
constexpr std::int32_t kindOf(std::int32_t gem) {
  return gem % 10;
}
constexpr std::int32_t gemOf(std::int32_t level, std::int32_t kind) {
  return 20000 + 10 * level + kind;
}
std::string kindCode(std::int32_t gem);  // what commands call the kind; "" for none of the four

// A piece holds at most one gem of each kind, and keeps the luck of each in a field of its own.
using Sockets = std::array<std::int32_t, SOCKETS>;  // 0 is an empty one
Sockets socketsOf(const model::PackItemDataQV& piece);
std::int32_t usableSockets(const model::PackItemDataQV& piece);
bool holds(const model::PackItemDataQV& piece, std::int32_t gem);
void setLuck(model::PackItemDataQV& piece, std::int32_t gem, std::int32_t luck);

// A row outside the bag that stands for this gem of the piece, with its luck; null if it holds
// none.
Row inlaidGem(const model::PackItemDataQV& piece, std::int32_t gem);

}  // namespace gems
