/*
 * Shows a long list with few cells by giving those that leave the view to the items that enter it.
 * Everything meets in `arrange`: scrolling calls it to fill only the newcomers, while `setCount`
 * measures the content again and has all visible cells filled. `lineStart` turns a line into a
 * place, and `linesBefore` searches the other way.
 */
#include "display/cell_list.h"

#include <algorithm>
#include <utility>

#include "display/stage.h"

namespace display {

void CellList::setCount(std::size_t count) {
  count_ = count;
  starts_.clear();
  if (layout_.length) {
    // One entry more than there are lines, each with the gap included: from 10, lengths 50 and 30
    // with a gap of 5 give 10, 65, 100. The content then ends at 100 - 5 = 95.
    std::vector<double> starts{lineStart(0)};
    for (std::size_t line = 0; line < lines(); ++line)
      starts.push_back(starts.back() + layout_.length(line) + lineGap_);
    starts_ = std::move(starts);
  }
  const double end = lineStart(lines()) - (count > 0 ? lineGap_ : 0);
  vertical() ? setContentSize(0, end + layout_.bottom) : setContentSize(end + layout_.right, 0);
  if (!moving()) setPosition(position());  // the content may have become shorter
  arrange(true);
}

void CellList::refresh(std::size_t index) {
  const auto at = shown_.find(index);
  if (at == shown_.end()) return;
  if (!keeps(*at->second)) fill_(*at->second, index);
}

void CellList::setLineGap(double gap) {
  if (std::exchange(lineGap_, gap) != gap) refresh();
}

void CellList::scrollToIndex(std::size_t index, Duration time) {
  // Less the free space before the first line, so that index 0 gives position 0.
  const double start = lineStart(index / layout_.across) - lineStart(0);
  const Point place = vertical() ? Point{0, start} : Point{start, 0};
  time > Duration{0} ? scrollTo(place, time) : setPosition(place);
}

double CellList::lineStart(std::size_t line) const {
  if (!starts_.empty()) return starts_[line];
  const double pitch = (vertical() ? layout_.height : layout_.width) + lineGap_;
  return (vertical() ? layout_.top : layout_.left) + static_cast<double>(line) * pitch;
}

// How many lines begin before this place of the content.
std::size_t CellList::linesBefore(double place) const {
  std::size_t from = 0, to = lines();
  while (from < to) {
    const std::size_t middle = (from + to) / 2;
    if (lineStart(middle) < place)
      from = middle + 1;
    else
      to = middle;
  }
  return from;
}

void CellList::arrange(bool refill) {
  const double from = vertical() ? position().y : position().x;
  const double view = vertical() ? extent().height : extent().width;
  // Of the lines that begin above the view, only the last can reach into it, but not by its gap.
  constexpr double HAIR = 0.01;
  const std::size_t above = linesBefore(from + lineGap_ + HAIR);
  const std::size_t first = (above > 0 ? above - 1 : 0) * layout_.across;
  const std::size_t end = std::min(count_, linesBefore(from + view) * layout_.across);

  for (auto at = shown_.begin(); at != shown_.end();) {
    const auto [index, cell] = *at;
    if ((index >= first && index < end) || keeps(*cell)) {
      ++at;
      continue;
    }
    // It stays a hidden child of the content, so the pointer in `spare_` remains good.
    cell->setVisible(false);
    spare_.push_back(cell);
    at = shown_.erase(at);
  }
  for (std::size_t index = first; index < end; ++index) {
    DisplayObject*& cell = shown_[index];
    if (cell && (!refill || keeps(*cell))) continue;
    if (!cell && spare_.empty()) {
      cell = &content().add(make_());
    } else if (!cell) {
      cell = spare_.back();
      spare_.pop_back();
    }
    const double along = lineStart(index / layout_.across);
    const auto beside = static_cast<double>(index % layout_.across);
    if (vertical())
      cell->moveTo(layout_.left + beside * (layout_.width + layout_.gap), along);
    else
      cell->moveTo(along, layout_.top + beside * (layout_.height + layout_.gap));
    fill_(*cell, index);
    cell->setVisible(true);  // one that comes back is filled unseen
  }
}

bool CellList::keeps(const DisplayObject& cell) {
  if (!stage() || !stage()->hasFingerOn(cell)) return false;
  lifted_ = stage()->fingerLifted.subscribe([this] {
    // Ended before the refresh, because `keeps` may subscribe anew during it for another finger.
    lifted_.end();
    refresh();
  });
  return true;
}

}  // namespace display
