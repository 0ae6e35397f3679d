/*
 * Shows a long list of items with a few rows, by moving a row from one end to the other and
 * refilling it. Each scroll runs updateShowItemsQV, which recycles until no row can move and then
 * measures the scroll range. The rows' indexqv decides which row is first and last, not their
 * order in the list. Apart from this, change items can run once per frame, after which the rows
 * are laid side by side again.
 */
#include "ui/lists/recycling_list.h"

#include <algorithm>

#include "display/toolkit.h"

namespace ui {

RecyclingList::RecyclingList(double width, double height, bool perFrame)
    : ScrollContainer(width, height) {
  if (perFrame) display::Toolkit::get().motion.attach(frames_);
}

void RecyclingList::number(ScrollContainerItemTarvo& row) {
  // The count is taken before the row is appended, so the first row gets 1. Both numbers start
  // equal; recycling changes only indexqv.
  row.indexui = row.indexqv = getNum() + 1;
  backward_ = false;
}

void RecyclingList::onTouch(display::TouchEvent& event) {
  constexpr double BRISK = 10;  // device pixels in one move
  // A downward move of 10 or more sets the flag, and any lesser move clears it. Other phases leave
  // it, so a fling goes on with the direction of the last move.
  if (event.is(display::TouchPhase::Moved))
    backward_ = event.touch.position.y - event.touch.previous.y >= BRISK;
  ScrollContainer::onTouch(event);
}

// The drag's direction decides at which end a spare row waits. A gap in the view is closed in
// either direction.
void RecyclingList::updateShowItemsQV() {
  // Brings at most one row to the top ahead of need. While backward_ is set, recycleDown waits for
  // a gap at the bottom, so the loop doesn't send that row straight back.
  if (backward_) recycleUp(true);
  while (recycleDown() || recycleUp(false)) {
  }
  measure();
}

RecyclingList::Ends RecyclingList::ends() const {
  Ends ends;
  for (ListItem* item : items()) {
    auto* row = dynamic_cast<ScrollContainerItemTarvo*>(item);
    // A row whose indexqv is still 0 was never numbered and takes no part in the recycling. With a
    // single numbered row, top and bottom are the same.
    if (!row || row->indexqv == 0) continue;
    if (!ends.top || row->indexqv < ends.top->indexqv) ends.top = row;
    if (!ends.bottom || row->indexqv > ends.bottom->indexqv) ends.bottom = row;
  }
  return ends;
}

// Moves the first row below the last once it has left the view. With items 3 to 8 shown out of 20,
// the row of item 3 becomes item 9, filled by refill with index 8.
bool RecyclingList::recycleDown() {
  const auto [top, bottom] = ends();
  if (!top || bottom->indexqv >= itemCount()) return false;
  const double edge = bottom->y() + bottom->showheight;
  if (top->y() + top->showheight >= view().y || (backward_ && edge >= view().bottom()))
    return false;
  top->indexqv = bottom->indexqv + 1;
  top->showheight = refill(*top, top->indexqv - 1);
  top->setY(edge);
  return true;
}

bool RecyclingList::recycleUp(bool early) {
  const auto [top, bottom] = ends();
  // The last condition covers a list that has become shorter: with item 5 on top and 3 items left,
  // there is no item 4 to show.
  if (!top || top->indexqv == 1 || top->indexqv - 1 > itemCount()) return false;
  const double edge = top->y();
  // An early call needs only a last row that starts below the view; otherwise the top row must
  // have left a gap at the view's upper edge.
  if (early ? bottom->y() <= view().bottom() : edge <= view().y) return false;
  bottom->indexqv = top->indexqv - 1;
  bottom->showheight = refill(*bottom, bottom->indexqv - 1);
  // Rows can differ in height, so the place is known only after refill: the row's lower edge meets
  // the old top.
  bottom->setY(edge - bottom->showheight);
  return true;
}

// While more items follow, the scroll range reaches beyond the last row. A fling would otherwise
// hit the end at every row and lose its speed.
void RecyclingList::measure() {
  const ScrollContainerItemTarvo* bottom = ends().bottom;
  const bool more = bottom && bottom->indexqv < itemCount();
  setContentSize(0, content().extent().bottom() + (more ? extent().height : 0));
}

// The first row stays where it is and the others follow from it, so a change of width shifts all
// rows after it.
void RecyclingList::updateItemPos() {
  const std::vector<ListItem*> rows = items();
  for (std::size_t i = 1; i < rows.size(); ++i)
    rows[i]->setX(rows[i - 1]->x() + rows[i - 1]->width());
}

void RecyclingList::updateItemPosHeight(double gap) {
  const std::vector<ListItem*> rows = items();
  for (std::size_t i = 1; i < rows.size(); ++i)
    rows[i]->setY(rows[i - 1]->y() + rows[i - 1]->height() + gap);
}

void RecyclingList::resetHorizontalCenter() {
  double spare = extent().width;
  for (const ListItem* row : items()) spare -= row->width();
  if (spare < 0) return;
  // Three rows of 100 in a list of 500 leave 200, so the pivot of -100 shows them 100 further
  // right.
  content().setPivot(-spare / 2, 0);  // by the pivot: a scroll position can't be negative
  setTouchable(false);
}

void RecyclingList::addChangeItem(ChangeItem& item) {
  if (std::ranges::count(changeItems_, &item, &display::Watch<ChangeItem>::get) == 0)
    changeItems_.emplace_back(item);
}

void RecyclingList::removeChangeItem(ChangeItem& item) {
  std::erase_if(changeItems_, [&](const auto& each) { return each.get() == &item; });
}

void RecyclingList::removeItemAt(std::size_t index) {
  if (index < changeItems_.size()) changeItems_.erase(changeItems_.begin() + index);
}

void RecyclingList::changeItems() {
  if (!frames_.moves()) return;
  // Goes through a copy, since onFrame may add or remove change items. Those that have ended are
  // skipped, and then erased.
  for (const auto& item : std::vector(changeItems_))
    if (item) item->onFrame();
  std::erase_if(changeItems_, [](const auto& item) { return !item; });
  updateItemPos();
}

}  // namespace ui
