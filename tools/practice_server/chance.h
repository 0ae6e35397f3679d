#pragma once

#include <cstdint>
#include <iterator>
#include <random>

namespace practice {

// The server's dice: the same seed gives the same throws on every machine.
class Chance {
 public:
  explicit Chance(std::uint32_t seed = 1) : dice_(seed) {}

  int below(std::size_t count) { return static_cast<int>(dice_() % count); }
  double between(double low, double high) { return low + (high - low) * below(10'000) / 10'000; }
  bool happens(double percent) { return between(0, 100) < percent; }
  const auto& oneOf(const auto& list) { return list[below(std::size(list))]; }

  // Picks an index into `weights`, each with a likelihood in proportion to its weight.
  int weighted(const auto& weights) {
    int sum = 0, place = 0;
    for (const int weight : weights) sum += weight;
    int rest = below(sum);
    for (const int weight : weights) {
      rest -= weight;
      if (rest >= 0) ++place;
    }
    return place;
  }

 private:
  std::mt19937 dice_;
};

}  // namespace practice
