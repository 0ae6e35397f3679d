/*
 * Keeps the rows of a list in the order of their arrival and switches them on and off as they
 * enter and leave the view. Rows are held by watches, while the content holds the objects
 * themselves, so a row can end or move elsewhere without telling the list. For this reason lookups
 * go through items, which checks each row's tie again.
 */
#include "ui/lists/scroll_container.h"

namespace ui {

void ScrollContainer::enrol(ListItem& row) {
  // The tie must be set before onPlaced, because scrollContainer depends on it.
  row.list_ = display::Watch(*this);
  rows_.emplace_back(row);
  onPlaced(row);
}

void ScrollContainer::removeScrollContainerItem(ListItem& row) {
  // A row of another list, or one that has already left, is not touched.
  if (row.scrollContainer() != this) return;
  row.dispose();
  forgetTheGone();
}

void ScrollContainer::removeScrollContainerItemAt(std::size_t index) {
  // Cuts only the tie to the list and disposes of nothing, so the object stays a child of the
  // content.
  if (ListItem* row = getItem(index)) row->list_ = {};
  forgetTheGone();
}

void ScrollContainer::reset() {
  // items returns a separate vector, so rows can end during the loop without disturbing it.
  for (ListItem* row : items()) row->dispose();
  forgetTheGone();
}

void ScrollContainer::forgetTheGone() {
  std::erase_if(rows_, [this](const auto& row) { return !row || row->scrollContainer() != this; });
  onTakenOut();
}

std::vector<ListItem*> ScrollContainer::items() const {
  std::vector<ListItem*> rows;
  for (const auto& row : rows_)
    if (row && row->scrollContainer() == this) rows.push_back(row.get());
  return rows;
}

std::vector<ListItem*> ScrollContainer::inViewItem() const {
  std::vector<ListItem*> rows = items();
  std::erase_if(rows, [](const ListItem* row) { return !row->visible(); });
  return rows;
}

ListItem* ScrollContainer::getItem(std::size_t index) const {
  const std::vector<ListItem*> rows = items();
  return index < rows.size() ? rows[index] : nullptr;
}

void ScrollContainer::updateShowItems() {
  for (ListItem* row : items())
    if (row->scrollContainer() == this) showIfInView(*row);  // a hook may have ended it
}

display::Rect ScrollContainer::view() {
  // Maps the list's extent back through the content's matrix. With unscaled content moved to y
  // -300 and an extent 800 high, the view covers 300 to 1100.
  return content().matrix().inverted().bounds(extent());
}

// A row that only touches the view's edge counts as in view, so that a row that is still empty
// does.
void ScrollContainer::showIfInView(ListItem& row) {
  const display::Rect seen = view(), place = row.bounds();
  const bool meets = place.x <= seen.right() && place.right() >= seen.x &&
                     place.y <= seen.bottom() && place.bottom() >= seen.y;
  row.setVisible(meets);
  // The new state is stored before the hook runs, so isInView is already right inside it. A hook
  // runs only when the state changes, not at every scroll.
  if (std::exchange(row.inView_, meets) != meets) meets ? row.inView() : row.outView();
}

void ScrollContainer::onRemoved() {
  reset();
  Scroller::onRemoved();
}

}  // namespace ui
