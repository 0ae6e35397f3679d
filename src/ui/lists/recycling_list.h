#pragma once

#include <vector>

#include "display/motion.h"
#include "ui/lists/scroll_container.h"

namespace ui {

// What a recycling list knows of a row, whatever that shows.
class ScrollContainerItemTarvo : public ListItem {
 public:
  std::size_t indexqv = 0;  // the shown item's, counted from 1
  std::size_t indexui = 0;  // its own place among the rows, from 1
  int showheight = 0;

 protected:
  using ListItem::ListItem;
};

// Something in a list that changes its width from frame to frame.
struct ChangeItem : display::Watched {
  virtual ~ChangeItem() = default;
  virtual void onFrame() = 0;
};

// The side of ScrollContainerTarvo that is the same for all kinds of items: a row that leaves the
// view comes back at the other end with the next item. The rows always show items that follow each
// other, without a gap.
class RecyclingList : public ScrollContainer {
 public:
  // With `perFrame`, each frame runs the change items, while there are any, and `updateItemPos`.
  RecyclingList(double width, double height, bool perFrame = false);

  bool scrolling() const { return moving(); }
  void updateShowItemsQV();  // the recycling; every scroll runs it

  void updateItemPos();                       // lays the rows side by side, from the first on
  void updateItemPosHeight(double gap = 10);  // lays the rows one below the other
  void resetHorizontalCenter();  // rows that all fit go to the middle, and take no touches

  void addChangeItem(ChangeItem& item);
  void removeChangeItem(ChangeItem& item);
  void removeItemAt(std::size_t index);  // removes a change item

  void onTouch(display::TouchEvent& event) override;

 protected:
  void number(ScrollContainerItemTarvo& row);  // call it before the row is appended

 private:
  struct Ends {
    ScrollContainerItemTarvo *top = nullptr, *bottom = nullptr;
  };
  struct Frames final : display::Motion {
    explicit Frames(RecyclingList& list) : list(list) {}
    void advance(Duration) override { list.changeItems(); }
    bool moves() const override { return list.stage() && !list.changeItems_.empty(); }
    RecyclingList& list;
  };

  virtual std::size_t itemCount() const = 0;
  virtual int refill(ScrollContainerItemTarvo& row,
                     std::size_t index) = 0;  // `index` counts from 0; returns the row's height

  void onScrolled() override { updateShowItemsQV(); }
  void onPlaced(ListItem&) override { measure(); }
  void onTakenOut() override { measure(); }
  Ends ends() const;
  bool recycleDown();
  bool recycleUp(bool early);
  void measure();
  void changeItems();

  bool backward_ = false;  // the finger is going down, towards the first item
  std::vector<display::Watch<ChangeItem>> changeItems_;
  Frames frames_{*this};
};

}  // namespace ui
