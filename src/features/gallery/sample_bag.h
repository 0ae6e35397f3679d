#pragma once

#include <vector>

#include "core/view_control.h"
#include "model/bag.h"

namespace gallery {

inline constexpr core::ViewEvent<> SAMPLE_BAG_CHANGED{"sample_bag_changed"};

// Stands in for the player's records and the server's commands. Each change is told by the event.
struct SampleBag {
  using Item = model::PackItemLibQV::Row;
  static constexpr int PRICE_OF_ROOM = 50;

  SampleBag();

  void wear(const Item& item);  // replaces what is worn there
  void sort(std::size_t kind);
  void sellSpare(std::size_t kind);
  void enlarge();

  std::size_t count() const;
  std::size_t spare(std::size_t kind) const;  // counts what isn't worn

  std::vector<Item> kinds[4];  // gear, gems, no pills, and 10,000 materials
  int room = 12'000;
};

}  // namespace gallery
