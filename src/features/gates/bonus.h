#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace gates {

struct Bonus {
  std::string name;  // the attribute's name
  double amount;
};
std::optional<Bonus> readBonus(std::string_view text);  // "9,360"; none for "" and "0,0"

std::string gateName(std::size_t number);  // the gates' numbers are 1 to 8

// A field of a comma-separated list, counted from 0. One that is missing is 0.
std::int32_t fieldOf(std::string_view list, std::size_t place);

}  // namespace gates
