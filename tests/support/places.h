#pragma once

#include <gtest/gtest.h>

#include "display/container.h"

inline display::Rect placeOf(const display::DisplayObject& object) {  // in device pixels
  return object.stageMatrix().bounds(object.extent());
}

// The first that shows under this name, wherever it stands inside; none where there is none.
inline display::DisplayObject* shownAs(display::DisplayObject& root, std::string_view name) {
  if (!root.visible()) return nullptr;
  if (root.name() == name) return &root;
  if (auto* container = dynamic_cast<display::Container*>(&root))
    for (display::DisplayObject* child : container->children())
      if (auto* found = shownAs(*child, name)) return found;
  return nullptr;
}
template <class T = display::DisplayObject>
T& named(display::DisplayObject& root, std::string_view name) {
  auto* found = dynamic_cast<T*>(shownAs(root, name));
  return found ? *found : throw std::logic_error(std::string(name) + " doesn't show");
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
