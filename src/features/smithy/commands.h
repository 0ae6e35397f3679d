#pragma once

#include "model/bag.h"

namespace smithy {

// What the page "qvronglianwin" is given. Without data it opens on its first tab.
struct SmithyRequest {
  static constexpr int SMELTING = 0, FORGING = 1, SECLUSION = 2;

  model::PackItemLibQV::Row sdata{};  // the recipe or the book that the tab is to choose
  int index = SMELTING;
};

}  // namespace smithy
