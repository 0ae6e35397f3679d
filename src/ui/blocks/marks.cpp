/*
 * Adds the sign as a child to show a mark and removes it to hide it, so having children is itself
 * the shown state.
 */
#include "ui/blocks/marks.h"

#include "ui/widgets/hints.h"
#include "ui/widgets/pictures.h"

namespace ui {

Mark::Mark(display::Point place) {
  moveTo(place.x, place.y);
  setTouchable(false);
}

void Mark::show(bool shown) {
  // A repeated event changes nothing: no second sign, and no restart of the one that shows.
  if (shown == this->shown()) return;
  if (shown)
    addSign();
  else
    clear();
}

void RedDot::addSign() {
  add<display::Image>(picture("red_image"));
}

void Badge::word(std::string word) {
  word_ = std::move(word);
  if (!shown()) return;
  clear();
  addSign();
}

void Badge::addSign() {
  add<QVGameTip>(word_);
}

}  // namespace ui
