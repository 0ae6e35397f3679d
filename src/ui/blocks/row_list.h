#pragma once

// Fills a panel with a row for each record, and makes only the rows that are in view. Rows that are
// narrow enough stand side by side. A row is refilled as the list scrolls: its `setData(record)`,
// or `setData(record, index)`, must set every widget. If its layout has a panel "stripe", that
// takes the two papers of the list's style in turn.
//
//   ui::RowList<FriendRow, Friend> list_{*this, "list", "text_no_friends"};  // shown for none
//   list_.onRows(&FriendRow::picked, [this](const Friend& picked) { visit(picked); });
//   list_.show(friends);
//
// Rows of several heights stand one below the other. Their class tells the height for a record, and
// `setData` fits the row's widgets to it. The heights are asked again at `show` and `refresh`.
//
//   static double heightOf(const Mail& mail) { return mail.claimed ? 180 : 320; }

#include <array>

#include "display/cell_list.h"
#include "ui/blocks/block.h"
#include "ui/blocks/paper_foot.h"

namespace ui {

struct ListStyle {
  display::Scroller::Way way = display::Scroller::Way::Vertical;
  double gap = 10;
  // Where whole rows would fill the view, and pass for all there are, they move together, down to
  // this gap, until a part of the next one shows.
  double leastGap = gap;
  bool onWood = false;  // makes the text for an empty list light
  // Where there is room: one above that text, and one at the foot of a paper that the rows don't
  // fill. Only a list that has such a text gets them.
  bool drawings = true;
  std::array<const char*, 2> stripes{"AframeBox21", "AframeBox22"};  // the papers, the first on top
};

// The part of RowList that doesn't depend on the kind of row.
class RowListBase : public Block {
 public:
  void refresh() { cells_->refresh(); }  // call it when records have changed in place
  void whenEmpty(std::string_view key);  // sets other words, or none, for an empty list
  void scrollTo(std::size_t index) { cells_->scrollToIndex(index); }
  display::CellList& cells() const { return *cells_; }

 protected:
  using Make = std::unique_ptr<display::DisplayObject> (*)();
  using Height = std::function<double(std::size_t index)>;  // empty if all rows are equally high

  RowListBase(Window& owner, std::string panel, std::string emptyKey, ListStyle style, Make make,
              Height height);
  virtual ~RowListBase() = default;
  void setCount(std::size_t count);

 private:
  virtual void announce(display::DisplayObject& row) = 0;
  virtual void fill(display::DisplayObject& row, std::size_t index) = 0;
  void addCells(Make make, Height height);
  void fit();
  double fittingGap() const;
  void fitDrawings();

  ListStyle style_;
  double rowLength_ = 0;  // in the list's direction, without the gap
  BrelPanel* panel_ = nullptr;
  std::unique_ptr<display::DisplayObject> measured_;  // the first row, until it is needed
  display::CellList* cells_ = nullptr;
  BrelNewText* empty_ = nullptr;
  display::Image* scene_ = nullptr;  // made when it first shows
  PaperFoot foot_;
};

template <class Row, class Record>
class RowList final : public RowListBase {
 public:
  RowList(Window& owner, std::string panel, std::string emptyKey = "", ListStyle style = {})
      : RowListBase(owner, std::move(panel), std::move(emptyKey), style, make, heights(this)) {}

  // Listens to this signal of every row. Call it before the first `show`.
  template <class Signal, class Handler>
  void onRows(Signal Row::*signal, Handler handler) {
    made_.listen([=, this](Row& row) { owner_.addListener(row.*signal, handler); });
  }

  void show(std::vector<Record> records) {  // keeps the scroll position
    records_ = std::move(records);
    setCount(records_.size());
  }
  const std::vector<Record>& records() const { return records_; }

 private:
  static std::unique_ptr<display::DisplayObject> make() { return std::make_unique<Row>(); }
  static Height heights([[maybe_unused]] const RowList* list) {
    if constexpr (requires { &Row::heightOf; })
      return [list](std::size_t index) { return Row::heightOf(list->records_[index]); };
    else
      return nullptr;
  }
  void announce(display::DisplayObject& row) override { made_(static_cast<Row&>(row)); }
  void fill(display::DisplayObject& cell, std::size_t index) override {
    Row& row = static_cast<Row&>(cell);
    if constexpr (requires { row.setData(records_[index], index); })
      row.setData(records_[index], index);
    else
      row.setData(records_[index]);
  }

  std::vector<Record> records_;
  platform::Signal<Row&> made_;
};

}  // namespace ui
