#pragma once

#include <gtest/gtest.h>

#include "display/object.h"

inline display::Rect placeOf(const display::DisplayObject& object) {  // in device pixels
  return object.stageMatrix().bounds(object.extent());
}

namespace display {
inline void PrintTo(const Rect& rect, std::ostream* out) {
  *out << rect.x << ", " << rect.y << ", " << rect.width << " by " << rect.height;
}
}  // namespace display

// Two places are the same but for the last digits.
inline testing::AssertionResult near(const display::Rect& is, const display::Rect& wanted) {
  const double off = std::abs(is.x - wanted.x) + std::abs(is.y - wanted.y) +
                     std::abs(is.width - wanted.width) + std::abs(is.height - wanted.height);
  return off < 0.01 ? testing::AssertionSuccess()
                    : testing::AssertionFailure() << testing::PrintToString(is) << " is not "
                                                  << testing::PrintToString(wanted);
}
