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

double easeOutElastic(double t) {
  if (t <= 0 || t >= 1) return t;  // the swing has not quite died down at either end
  constexpr double PERIOD = 0.3;
  return 1 + std::exp2(-10 * t) * std::sin((t - PERIOD / 4) * 2 * std::numbers::pi / PERIOD);
}

}  // namespace display::curves
