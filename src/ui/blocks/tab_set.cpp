/*
 * Shares a panel's width among buttons, one for each key, and answers a tap by asking `allowed`,
 * moving the mark and only then signalling `chosen`, so that listeners already find the new
 * `current`.
 */
#include "ui/blocks/tab_set.h"

#include "core/language.h"

namespace ui {

TabSet::TabSet(Window& owner, std::string panel, std::vector<std::string> keys, Skin skin)
    : Block(owner), skin_(skin) {
  owner.whenBuilt([=, this] { addButtons(*owner_.ui<BrelPanel>(panel), keys); });
}

void TabSet::addButtons(BrelPanel& panel, const std::vector<std::string>& keys) {
  // The last tab needs no gap after it, so one is added to the width: 952 points, a gap of 8 and 4
  // keys give a pitch of 240 and tabs of 232.
  const double pitch = (panel.area().width + skin_.gap) / static_cast<double>(keys.size());
  for (std::size_t index = 0; index < keys.size(); ++index) {
    auto& button = panel.add<BrelNewButton>(skin_.plain, core::Language::getstr(keys[index]));
    button.setName("tab" + std::to_string(index));
    button.resize(pitch - skin_.gap, panel.area().height);
    button.setX(pitch * static_cast<double>(index));
    button.fontSize(45);
    owner_.onTap(button, [this, index] { choose(index); });
    buttons_.push_back(&button);
  }
  mark(0);
}

void TabSet::choose(std::size_t index) {
  // A tap on the chosen tab passes only after `offerAgain`, and `mark` then uses up the offer.
  if (index == current_ && !offered_) return;
  if (index >= buttons_.size() || (allowed && !allowed(index))) return;
  mark(index);
  chosen(index);
}

void TabSet::offerAgain(std::size_t index) {
  if (index != current_) return;
  offered_ = true;
  buttons_[index]->setTouchable(true);
}

void TabSet::mark(std::size_t index) {
  if (index >= buttons_.size()) return;
  current_ = index;
  offered_ = false;
  for (BrelNewButton* button : buttons_) {
    const bool marked = button == buttons_[index];
    button->ResetBgImg(marked ? skin_.chosen : skin_.plain);
    button->fontColor(marked ? 0xFFF3D6 : 0xD2B27A);
    button->offsety(marked ? 1 : 5);  // the plain tab's picture is lower
    button->setTouchable(!marked);
  }
}

}  // namespace ui
