#pragma once

#include <array>

#include "model/rewards.h"
#include "ui/blocks/framed_picture.h"
#include "ui/item_window.h"

namespace draw {

// One prize of a draw, above its name. It appears with a flash of light, which stays behind a rare
// prize.
class QVNanhuaGetItem final : public ui::GameItemWindow {
 public:
  static constexpr double SIZE = 180;

  QVNanhuaGetItem();

  static bool canShow(const model::Reward& prize);  // false for an item that the catalogue lacks
  void setData(const model::Reward& prize);
  void reveal(ui::Duration delay);  // the tile is unseen until then

  display::Rect extent() const override { return {0, 0, SIZE, SIZE}; }

 private:
  display::Image& light_;
  ui::FramedPicture& icon_;
  ui::BrelNewText& caption_;
  bool rare_ = false;
  using Running = display::Watch<display::Tween>;
  std::array<Running, 3> running_;
};

}  // namespace draw
