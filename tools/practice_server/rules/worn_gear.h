#pragma once

#include <cstdint>

#include "practice_server/rules/attributes.h"

// What worn gear adds to its wearer.
namespace practice {

// A general's four attributes, in the order of the ids 1 to 4 that gear gives them.
inline constexpr const char* GENERALS_QUALITIES[] = {"tongs", "wuLi", "zhiLi", "pol"};

void addPiece(Share& share, const Json& piece);  // its lines, enhancement, gems and dark gold

// Call this after a change to what the general `wjid` wears: his attributes follow it. Returns the
// reply's "wjid", "wjtongs", "wjwuLi", "wjzhiLi", "wjpol", "abt" and "zdl", or {} for no general.
Json newsOfWearer(Player& player, std::int64_t wjid);

}  // namespace practice
