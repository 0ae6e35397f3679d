#include "display/curves.h"

#include <cmath>
#include <numbers>

namespace display::curves {

double linear(double t) {
  return t;
}

double easeIn(double t) {
  return t * t * t;
}

double easeOut(double t) {
  return 1 - easeIn(1 - t);
}

double easeInOut(double t) {
  return t < 0.5 ? easeIn(2 * t) / 2 : 1 - easeIn(2 - 2 * t) / 2;
}

double easeInBack(double t) {
  constexpr double SWING = 1.70158;      // goes a tenth of the way too far
  return t * t * (t + SWING * (t - 1));  // so that it ends at 1 exactly
}

double easeOutBack(double t) {
  return 1 - easeInBack(1 - t);
}

double easeInElastic(double t) {
  return 1 - easeOutElastic(1 - t);
}

double easeOutElastic(double t) {
  if (t <= 0 || t >= 1) return t;  // the swing has not quite died down at either end
  constexpr double PERIOD = 0.3;
  return 1 + std::exp2(-10 * t) * std::sin((t - PERIOD / 4) * 2 * std::numbers::pi / PERIOD);
}

double easeInBounce(double t) {
  return 1 - easeOutBounce(1 - t);
}

// A fall and three hops, each half as long as the one before and a quarter as high.
double easeOutBounce(double t) {
  constexpr double FALL = 1 / 2.75;
  const auto hop = [&](double middle, double height) {
    return 1 - height + (t - middle * FALL) * (t - middle * FALL) / (FALL * FALL);
  };
  if (t < FALL) return hop(0, 1);
  if (t < 2 * FALL) return hop(1.5, 0.25);
  if (t < 2.5 * FALL) return hop(2.25, 0.0625);
  return hop(2.625, 0.015625);
}

}  // namespace display::curves
