#pragma once

#include "display/scroller.h"
#include "model/mines.h"
#include "ui/blocks/block.h"

namespace mine {

inline constexpr core::ViewEvent<const model::QVKuangdongData&> CHOISE_KUANG{"choiseKuang"};

// The mine's levels side by side. Each choice sends CHOISE_KUANG, and scrolls its level into view.
// A level keeps the look that it had when the strip was laid out.
class LevelStrip : public ui::Block {
 public:
  explicit LevelStrip(ui::Window& owner) : Block(owner) {}

  void layOut(ui::BrelPanel& panel);  // also chooses the highest level that the player can dig on

 private:
  void scrollTo(std::int32_t level);

  display::Scroller* strip_ = nullptr;
};

}  // namespace mine
