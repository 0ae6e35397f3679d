/*
 * Writes a jagged skyline as points 4 units apart, by adding up seven layers of noise. `chance`
 * gives each whole place a fixed value, `noise` blends between them, and `ridge` folds and weights
 * the layers. Nothing is stored, so the same arguments give the same line.
 */
#include "art_builder/ridge.h"

#include <cmath>
#include <cstdint>

namespace art {
namespace {

// Mixes place and seed into a number from 0 to just below 1. The last shift leaves 53 bits, which
// a double holds exactly.
double chance(std::int64_t place, unsigned seed) {
  std::uint64_t mixed =
      static_cast<std::uint64_t>(place) * 0x9E3779B97F4A7C15u + seed * 0x85EBCA6Bu;
  mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
  mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
  return static_cast<double>((mixed ^ (mixed >> 31)) >> 11) / 9007199254740992.0;
}

double noise(double at, unsigned seed) {
  double whole = std::floor(at);
  double part = at - whole;
  // Flat at both ends, so that neighbouring stretches join without a kink: 0.25 becomes about
  // 0.16, and 0.5 stays.
  double smooth = part * part * (3 - 2 * part);
  auto place = static_cast<std::int64_t>(whole);
  return chance(place, seed) * (1 - smooth) + chance(place + 1, seed) * smooth;
}

}  // namespace

std::string ridge(double width, double floor, double height, unsigned seed) {
  std::string points;
  for (double x = 0;; x += 4) {
    // The last step is shortened to end on the edge: a width of 10 gives 0, 4, 8, 10.
    if (x > width) x = width;
    // Each octave folded at its middle gives a sharp crest; the finer ones roughen the slopes, and
    // the more so the higher they stand.
    double at = x / 340;
    double rise = 0;
    double share = 0.55;
    double weight = 1;
    for (unsigned octave = 0; octave < 7; ++octave) {
      double crest = 1 - std::abs(2 * noise(at, seed + octave) - 1);
      crest *= crest;
      rise += share * crest * weight;
      weight = std::fmin(1.0, crest * 1.6);
      at *= 2.07;
      share *= 0.48;
    }
    points += std::to_string(std::lround(x)) + ',' +
              std::to_string(std::lround(floor - height * rise)) + ' ';
    if (x >= width) return points;
  }
}

}  // namespace art
