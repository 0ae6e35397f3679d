/*
 * Pairs the row types with the records that fill them; a record joins the server's entry to a flag
 * that the hall works out for the row.
 */
#pragma once

// The rows of the martial hall's three lists.

#include "core/fields.h"
#include "features/market/shared/goods_cell.h"
#include "ui/blocks/face_button.h"
#include "ui/item_window.h"

namespace corps {

struct ListedCorps {
  core::Fields entry;
  // Begins as the entry's "isapply" and is set later when an application goes through; the entry
  // itself stays as it came.
  bool applied = false;
};

class QVyanwutangliebiaoitem final : public ui::GameItemWindow {
 public:
  QVyanwutangliebiaoitem() { loadUIXml(); }

  void setData(const ListedCorps& listed);
};

struct Member {
  core::Fields entry;
  // This is about the player who looks, not about the member in the entry, so it is the same
  // throughout one list.
  bool seenByCaptain = false;
};

class QVZZzdglItemWin final : public ui::GameItemWindow {
 public:
  QVZZzdglItemWin() { loadUIXml(); }

  void setData(const Member& member);

 private:
  void onInitUIComplete() override;

  // Kept because the buttons are set up before setData() and read the record when tapped.
  core::Fields member_;
  ui::FaceButton* face_ = nullptr;
};

class PrestigeOffer final : public display::Container {
 public:
  void setData(const std::string& offer, std::size_t index) {
    cell_.setdate(static_cast<int>(index), offer, Cell::Mode::Prestige);
  }
  display::Rect extent() const override { return {0, 0, Cell::WIDTH, Cell::HEIGHT}; }

 private:
  using Cell = market::QVsellitems;
  Cell& cell_ = add<Cell>();
};

}  // namespace corps
