#pragma once

// What the token's windows have in common.

#include <array>
#include <vector>

#include "features/token/commands.h"
#include "frame/steps.h"
#include "ui/blocks/backdrop.h"

namespace token {

// The token that a window is opened with: a TokenView, a Row, or a script's {"data": 401, "typa":
// "fre"} with the server's id. Its row is null where there is none.
TokenView requestedToken(const core::WindowRequest& request);

// For a window's row, in place of `setData`: it calls `setData(const TokenView&)`.
inline const auto setToken =
    frame::steps::step("setData", [](auto& window, const core::WindowRequest& request) {
      if (const TokenView view = requestedToken(request); view.data) window.setData(view);
    });

// The ends of the ids of widgets that stand for the four aptitudes, in the order of `addv`.
inline constexpr std::array APTITUDES{"wuXing", "jiYuan", "hengx", "qiYun"};
void showAptitudes(ui::Window& window, const model::PackItemDataQV& token);

// Lays the item's picture into the middle of a button, in place of an earlier one; null for none.
void showOn(ui::BrelNewButton& button, const model::ShopItemDataQV* item, double size);

// Shows the stone on "button_" + place, with its name on a plate; null empties the place.
void showStone(ui::Window& window, std::size_t place, const model::ShopItemDataQV* stone,
               double size);

std::vector<std::int32_t> stonesOf(const model::PackItemDataQV& token);  // leaves out empty places

// The bronze disc in the panel "disc", with the seven places "button_1" to "button_7" and their
// captions. An empty place shows its seal, and a tap on a stone tells what it does.
class StoneRing : public ui::Block {
 public:
  StoneRing(ui::Window& owner, std::string seal);

  // Lays the ink dragon over the middle of the disc.
  display::Image& addDragon(double width, double height);
  void show(const model::PackItemDataQV& token);

 private:
  static constexpr std::size_t PLACES = 7;

  ui::BrelNewButton& button(std::size_t place) const;

  ui::Backdrop disc_{owner_, "disc", "token_disc", "png"};
  std::array<std::int32_t, PLACES> stones_{};
};

}  // namespace token
