#pragma once

#include <concepts>
#include <memory>
#include <vector>

#include "display/scroller.h"
#include "ui/item_window.h"

namespace ui {

// A list that has a row for each of its entries, wherever the window places it:
//
//   list.addScrollContainerItem<MailRow>(mail).moveTo(10, 205 * i);
//
// At each scroll the rows in view are made visible and the others invisible, overriding their own
// `setVisible`. The rows end when the list leaves the stage. Add other objects to `content`.
class ScrollContainer : public display::Scroller {
 public:
  using Scroller::Scroller;

  template <std::derived_from<ListItem> Row, class... Args>
  Row& addScrollContainerItem(Args&&... args) {
    return addScrollContainerItem(std::make_unique<Row>(std::forward<Args>(args)...));
  }
  template <std::derived_from<ListItem> Row>
  Row& addScrollContainerItem(std::unique_ptr<Row> row) {
    return addScrollContainerItemAt(std::move(row), TOP);
  }
  // Adds a row that is drawn at this depth, but still counts as the last row.
  template <std::derived_from<ListItem> Row>
  Row& addScrollContainerItemAt(std::unique_ptr<Row> row, std::size_t depth = 0) {
    Row& added = content().add(std::move(row), depth);
    enrol(added);
    return added;
  }
  void removeScrollContainerItem(ListItem& row);
  // Stops treating the item as a row; it stays on the screen.
  void removeScrollContainerItemAt(std::size_t index = 0);
  void reset();  // removes all rows, and keeps the scroll position for the next ones

  std::vector<ListItem*> items() const;  // in the order in which they came
  std::vector<ListItem*> inViewItem() const;
  std::size_t getNum() const { return items().size(); }
  ListItem* getItem(std::size_t index) const;  // none beyond the last
  void updateShowItems();

 protected:
  virtual void onPlaced(ListItem& row) { showIfInView(row); }  // it has come, or has been moved
  virtual void onTakenOut() {}
  void onScrolled() override { updateShowItems(); }
  void onRemoved() override;
  display::Rect view();  // in the coordinates of the rows

 private:
  friend class ListItem;
  void enrol(ListItem& row);
  void forgetTheGone();
  void showIfInView(ListItem& row);

  std::vector<display::Watch<ListItem>> rows_;  // a row may also end by itself
};

}  // namespace ui
