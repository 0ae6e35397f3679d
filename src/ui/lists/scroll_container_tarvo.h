#pragma once

#include <algorithm>
#include <variant>
#include <vector>

#include "ui/lists/recycling_list.h"

namespace ui {

// A row that shows one `Item` after the other. `Context` is what all rows of its list are told.
template <class ItemType, class ContextType = std::monostate>
class GameItemWindowTarvo : public ScrollContainerItemTarvo {
 public:
  using Item = ItemType;
  using Context = ContextType;

  // Must set every widget, since the row still shows another item. Returns the row's height.
  virtual int setScrollData(const Item& item, const Context& context) = 0;

 protected:
  using ScrollContainerItemTarvo::ScrollContainerItemTarvo;
};

// Any number of items on a few rows, each of which tells its height only when it is filled. (Where
// heights are known beforehand, display::CellList counts its cells itself, and can jump.)
//
//   class GearRow : public GameItemWindowTarvo<Gear, Mode> { ... };
//   panel.add<ScrollContainerTarvo<GearRow>>(928, 1100).fill(std::move(sorted), mode, {30, 4});
template <class Row>
class ScrollContainerTarvo final : public RecyclingList {
 public:
  using RecyclingList::RecyclingList;

  std::vector<typename Row::Item> datalist;  // a change shows when a row is next filled with it
  typename Row::Context cdata{};

  // Makes new rows for the first items, from `first` downwards. Ask for enough rows to cover the
  // view with one to spare.
  void fill(std::vector<typename Row::Item> items, typename Row::Context context = {},
            display::Point first = {}, std::size_t rows = 3) {
    reset();
    setPosition({});
    datalist = std::move(items);
    cdata = std::move(context);
    for (std::size_t i = 0; i < std::min(rows, datalist.size()); ++i) {
      auto row = std::make_unique<Row>();
      row->showheight = refill(*row, i);
      row->moveTo(first.x, first.y);
      first.y += row->showheight;
      addScrollContainerItemQV(std::move(row));
    }
  }

  // Adds a row that is filled with the next item of `datalist` and placed below the others.
  Row& addScrollContainerItemQV(std::unique_ptr<Row> row) {
    number(*row);
    return addScrollContainerItem(std::move(row));
  }

 private:
  std::size_t itemCount() const override { return datalist.size(); }
  int refill(ScrollContainerItemTarvo& row, std::size_t index) override {
    using Base = GameItemWindowTarvo<typename Row::Item, typename Row::Context>;
    return static_cast<Base&>(row).setScrollData(datalist[index], cdata);
  }
};

}  // namespace ui
