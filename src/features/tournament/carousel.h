#pragma once

// The leading corps, a page for each. It turns by itself, to the last page and back.

#include "core/fields.h"
#include "display/scroller.h"
#include "ui/component.h"

namespace tournament {

class Carousel final : public ui::Component {
 public:
  static constexpr double WIDTH = 1080, HEIGHT = 600;  // at the scale 1

  Carousel(const std::vector<core::Fields>& leaders, double scale);

 private:
  void turn();

  display::Scroller& pager_;
  const std::size_t pages_;
  bool forward_ = true;
};

}  // namespace tournament
