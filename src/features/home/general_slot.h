#pragma once

#include "display/image.h"
#include "ui/component.h"

namespace home {

// The deputy or the adviser who is deployed, or a lock until the player may have one. The page has
// room for both, but shows neither today.
class QVMainwujiangSprit final : public ui::Component {
 public:
  void setData(std::int32_t typa);  // 1: the deputy, else the adviser; call again after a change
  void alldispose() { clear(); }

  display::Rect extent() const override { return {0, 0, 550, 708}; }

 private:
  display::Image& addPicture(std::string name, display::Texture texture, double x, double y);
};

}  // namespace home
