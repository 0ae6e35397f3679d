#pragma once

// The two rows that show a piece of gear in a recycling list. They are 868 points wide, and 628,
// 904, 962 or 1248 high; so a list of three rows may be up to 1256 high.
//
//   panel.add<ui::ScrollContainerTarvo<QVWearItemWin>>(928, 1100).fill(pieces, Ticks::One, {30,
//   4});

#include "features/equipment/commands.h"
#include "ui/blocks/gear_detail.h"
#include "ui/lists/scroll_container_tarvo.h"

namespace equipment {

// A row reports its tick. The list's owner counts the ticks of Ticks::Several, and tells the rows
// when no more are allowed.
inline constexpr core::ViewEvent<const Piece&> XUANZHONG_ZB{"xuanzhongZB"};       // Ticks::One
inline constexpr core::ViewEvent<const Piece&> XUANZHONG_ZB_RL{"xuanzhongZBRL"};  // Ticks::Several
inline constexpr core::ViewEvent<const Piece&> QUDIAO_ZB_RL{"qudiaoZBRL"};        // unticked
inline constexpr core::ViewEvent<> NO_SAVE_GOON{"NoSaveGoon"};
inline constexpr core::ViewEvent<> CAN_SAVE_GOON{"CanSaveGoon"};

enum class Ticks { One = 1, Several = 2 };

// A piece with a tick box. The tick is the piece's own `is_xuanzhong`: whoever owns the list clears
// those marks when he is done with them.
class QVWearItemWin final : public ui::GameItemWindowTarvo<Piece, Ticks> {
 public:
  QVWearItemWin();
  int setScrollData(const Piece& piece, const Ticks& mode) override;

 private:
  void onInitUIComplete() override;
  void pickAlone();
  void toggle();
  void showTick();

  ui::GearDetail* detail_ = nullptr;
  Piece piece_;
  Ticks mode_ = Ticks::One;
  bool mayTick_ = true;
};

// Whose place a row's piece would take.
struct Replaced {
  std::int32_t oldid = 0;    // the server's id of the worn piece
  std::string mainid = "0";  // for general gear: the server's id of the general
};

// A piece with a button that puts it on, in place of the worn one.
class QVWearItemWinHas final : public ui::GameItemWindowTarvo<Piece, Replaced> {
 public:
  QVWearItemWinHas();
  int setScrollData(const Piece& piece, const Replaced& replaced) override;

 private:
  void onInitUIComplete() override;
  void replace() const;

  ui::GearDetail* detail_ = nullptr;
  Piece piece_;
  Replaced replaced_;
};

}  // namespace equipment
