#pragma once

// One offer of an exchange window: an item for fragments, or a general for his souls. It shows what
// the bag held when it was filled, so its host makes it anew on DUIHUAN_COMPLETE.
//
//   auto& cell = list.content().add<bag::Qvwupinduihuanitem>();
//   cell.setdate(bag::Qvwupinduihuanitem::GENERAL, general, 0, tier);

#include <cstdint>
#include <string>

#include "ui/item_window.h"

namespace bag {

class Qvwupinduihuanitem : public ui::GameItemWindow {
 public:
  static constexpr double WIDTH = 216, HEIGHT = 340;
  // The first three are rows of the exchange table.
  enum Kind { BOOK = 1, PILL = 2, SOUL_STONE = 3, GENERAL = 4 };

  Qvwupinduihuanitem() = default;

  // Once. `list` is the table's list that the offer stands in. A general's price is not `price`,
  // but that of the table of generals.
  void setdate(Kind kind, std::int32_t target, std::int32_t price, std::int32_t list);

 private:
  void build(display::Texture picture);
  void onMouseAddClick() const;

  Kind kind_ = BOOK;
  std::int32_t itemid_ = 0, dtype_ = 0;
  std::int32_t needitemid_ = 0, needitemnum_ = 0;
  std::string itemname_;
};

}  // namespace bag
