#pragma once

#include <array>

#include "ui/blocks/block.h"

namespace home {

// The two columns of medals that lead to the game's features, with their gates and red dots.
class FeatureButtons : public ui::Block {
 public:
  static constexpr int COUNT = 11;
  explicit FeatureButtons(ui::Window& page);

  std::array<std::int32_t, COUNT> OpenLevArr{};  // the level from which each is open

  // Fits the buttons into a middle area of this height, which is `ratio` times that of the layout.
  void arrange(double height, double ratio);
  void refresh();  // call it after a new level

 private:
  ui::BrelNewButton& button(int number) const;  // `number` counts from 1
  void onFram_btnClick(int number) const;

  std::array<display::Image*, COUNT> labels_{};
  std::int32_t level_ = 0;  // the player's level at the last `refresh`
};

inline constexpr double PICTURE_HEIGHT = 1525;  // the height of the page's background

}  // namespace home
