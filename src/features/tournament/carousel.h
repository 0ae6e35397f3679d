#pragma once

// The leading corps, a page for each. It turns by itself, to the last page and back.

#include <map>

#include "core/fields.h"
#include "display/cell_list.h"
#include "ui/component.h"

namespace tournament {

class Carousel final : public ui::Component {
 public:
  static constexpr double WIDTH = 1080, HEIGHT = 600;  // its size at the scale 1

  Carousel(const std::vector<core::Fields>& leaders, double scale);

 private:
  void fill(display::Container& page, std::size_t index);
  void turn();

  const double scale_;
  const std::size_t pages_;
  std::map<std::int32_t, core::Fields> byRank_;
  display::CellList& pager_;
  bool forward_ = true;
};

}  // namespace tournament
