#pragma once

// One general's head in a row of heads, or an empty or locked place. It may be filled again and
// again. A tap sends the event of its mode, and frames the tile.
//
//   auto& tile = row.add<generals::QVWJHeadItemWin>();
//   tile.setData(n, general, generals::TileMode::cjwj);
//   addListener(generals::CHANG_SELCET_CJ_WJ, [this](const General& chosen) { gather(chosen); });

#include "features/generals/commands.h"
#include "ui/item_window.h"

namespace generals {

// Which row a tile is in. Tiles yield their frames only to others of their row.
enum class TileMode {
  wjwin,       // the roster's deployed generals; a place without one may be locked
  chuancheng,  // the candidates of an inheritance
  cjwj,        // gathering: any number are framed, and a tap raises the busy cover
};

inline constexpr core::ViewEvent<const General&> CHANG_SELCET_WJ{"ChangSelcetWJ"};
inline constexpr core::ViewEvent<const General&> CHANG_SELCET_CHUANCHENG_WJ{
    "ChangSelcetChuanchengWJ"};
inline constexpr core::ViewEvent<const General&> CHANG_SELCET_CJ_WJ{"ChangSelcetCJWJ"};
// A tile has been marked without a tap, so the others of its row drop their frames.
inline constexpr core::ViewEvent<const General&, TileMode> CHANG_SELCET_WJ_SS{"ChangSelcetWJSS"};

class QVWJHeadItemWin final : public ui::GameItemWindow {
 public:
  static constexpr double SIDE = 170;

  QVWJHeadItemWin();

  // `slot` counts from 1. `list` is 0 for the places of vice generals, else those of advisors.
  void setData(std::int32_t slot, General general, TileMode mode = TileMode::wjwin,
               std::int32_t list = 0, bool selectable = true);
  void setChoise(bool chosen = false);
  bool framed() const { return frame_.visible(); }

  display::Rect extent() const override { return {0, 0, SIDE, SIDE}; }

  General wjData;  // null in an empty or locked place

 private:
  void showLock(std::int32_t slot);
  void yieldTo(const General& chosen, TileMode row);
  void tap();

  display::Container& face_ = add<display::Container>();
  display::Image& frame_;
  TileMode mode_ = TileMode::wjwin;
  bool selectable_ = true;
};

}  // namespace generals
