#pragma once

#include <algorithm>
#include <functional>
#include <vector>

// A source of random numbers that gives these, one after the other, and then the last for ever.
inline std::function<double()> rolls(std::vector<double> numbers) {
  return [numbers = std::move(numbers), next = std::size_t{0}]() mutable {
    return numbers[std::min(next++, numbers.size() - 1)];
  };
}
