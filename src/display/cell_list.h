#pragma once

#include <map>
#include <type_traits>
#include <vector>

#include "display/scroller.h"

namespace display {

// Where the cells of a list stand. Lines are rows, or the columns of a horizontal list.
struct CellLayout {
  double width = 0, height = 0;                     // one cell's size
  std::size_t across = 1;                           // cells in a line
  double gap = 0;                                   // between cells, both ways
  double left = 0, top = 0, right = 0, bottom = 0;  // free space around them all
  // For lines that differ: how long each is in the direction of the list. Asked at every refresh.
  std::function<double(std::size_t line)> length = nullptr;
};

// A list or grid of any number of items, that has only as many cells as are in view: one that
// leaves the view comes back at the other end with another item.
//
//   auto& list = panel.add<CellList>(927, 680, CellLayout{.width = 907, .height = 200, .gap = 5},
//                                    [] { return std::make_unique<FriendRow>(); },
//                                    [&](FriendRow& row, std::size_t i) { row.show(friends[i]); });
//   list.setCount(friends.size());
class CellList : public Scroller {
 public:
  template <class Make, class Fill>
  CellList(double width, double height, CellLayout layout, Make make, Fill fill,
           Way way = Way::Vertical)
      : Scroller(width, height, way), layout_(std::move(layout)), make_(std::move(make)) {
    using Cell = typename std::invoke_result_t<Make>::element_type;
    fill_ = [fill = std::move(fill)](DisplayObject& cell, std::size_t index) {
      fill(static_cast<Cell&>(cell), index);
    };
  }

  // Both fill the cells in view anew and keep the position. A cell with a finger on it keeps its
  // item until the finger is lifted, so that a tap means what the player saw.
  void setCount(std::size_t count);
  void refresh() { setCount(count_); }
  void refresh(std::size_t index);  // does nothing unless the cell is in view
  std::size_t count() const { return count_; }
  // When one has gone, the next has moved under the finger.
  std::string subject() const override { return std::to_string(count_); }
  std::size_t lines() const { return (count_ + layout_.across - 1) / layout_.across; }

  void setLineGap(double gap);  // replaces the layout's gap between lines
  void scrollToIndex(std::size_t index, Duration time = Duration{0});  // puts it first in the view

 protected:
  void onScrolled() override { arrange(false); }

 private:
  bool vertical() const { return way() != Way::Horizontal; }
  double lineStart(std::size_t line) const;
  std::size_t linesBefore(double place) const;
  void arrange(bool refill);
  bool keeps(const DisplayObject& cell);

  const CellLayout layout_;
  double lineGap_ = layout_.gap;
  const std::function<std::unique_ptr<DisplayObject>()> make_;
  std::function<void(DisplayObject&, std::size_t)> fill_;
  std::size_t count_ = 0;
  std::vector<double> starts_;  // where the lines begin, if their lengths differ
  std::map<std::size_t, DisplayObject*> shown_;
  std::vector<DisplayObject*> spare_;
  platform::Subscription lifted_;  // active while a cell waits for its finger
};

}  // namespace display
