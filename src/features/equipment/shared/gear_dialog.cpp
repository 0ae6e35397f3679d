/*
 * Puts a gear detail into a scroller on the paper panel, and lays out the paper and the buttons by
 * the detail's measured height. A derived class loads the layout, which lets the detail be built;
 * for each piece it then sets piece_, shows it in detail_, chooses the visible buttons and calls
 * arrange last.
 */
#include "features/equipment/shared/gear_dialog.h"

#include <algorithm>

#include "core/events.h"

namespace equipment {
namespace {

constexpr double PAPER_SIDE = 30, PAPER_EDGE = 14;
constexpr double DETAIL_MARGIN = 14;  // keeps the glow inside the view, so that it isn't cut off

}  // namespace

GearDialog::GearDialog(std::string closeId, ui::GearLook look)
    : TitledDialog("Atitle_zhbxiangqing", std::move(closeId)) {
  // The panel doesn't exist until the layout is loaded, so the work is put off; look is copied
  // because the parameter is gone by then.
  whenBuilt([this, look] {
    ui::BrelPanel& paper = *ui<ui::BrelPanel>("panel_detail");
    view_ = &paper.add<display::Scroller>(paper.area().width, 0);
    view_->setY(PAPER_EDGE);
    view_->setElastic(false);
    detail_ = &view_->content().add<ui::GearDetail>(paper.area().width - 2 * PAPER_SIDE, look);
    detail_->moveTo(PAPER_SIDE, DETAIL_MARGIN);
  });
}

double GearDialog::arrange(double most, std::initializer_list<const char*> buttons) {
  constexpr double BUTTON_GAP = 14, WIDEST_GAP = 36;
  const double content = detail_->contentHeight() + 2 * DETAIL_MARGIN;
  // A detail of 500 makes the content 528 and the paper 556. If most is 400, the view gets 372 and
  // the content scrolls.
  const double height = std::min(most, content + 2 * PAPER_EDGE);
  view_->setHeight(height - 2 * PAPER_EDGE);
  view_->setContentSize(0, content);
  setFrameHeight("panel_detail", height);

  const ui::BrelPanel& paper = *ui<ui::BrelPanel>("panel_detail");
  const double top = paper.y() + height + BUTTON_GAP;
  std::vector<DisplayObject*> shown;
  double spare = paper.area().width;
  for (const char* id : buttons) {
    if (!has(id) || !ui(id)->visible()) continue;
    shown.push_back(ui(id));
    spare -= shown.back()->width();
  }
  if (shown.empty()) return top;

  if (spare < 0) {  // six buttons don't fit at their full width
    for (DisplayObject* button : shown) button->setWidth(paper.area().width / shown.size());
    spare = 0;
  }
  // Dividing by the buttons, not by the gaps between them, leaves some space at the ends. Two
  // buttons of 280 on a paper of 600 leave 40: the gap is 20, and the line starts 10 from the
  // edge.
  const double gap = std::min(WIDEST_GAP, spare / shown.size());
  double x = paper.x() + (spare - gap * (shown.size() - 1)) / 2;
  for (DisplayObject* button : shown) {
    button->moveTo(x, top);
    x += button->width() + gap;
  }
  return top + shown.front()->height() + BUTTON_GAP / 2;
}

void GearDialog::setFrameHeight(const char* panel, double height) {
  ui<ui::BrelPanel>(panel)->setHeight(height);
  ui<ui::BrelPanel>(panel)->refurbishSize();
}

void GearDialog::showButton(const char* id, bool shown) {
  if (has(id)) ui(id)->setVisible(shown);
}

void GearDialog::bindButton(const char* id, std::string_view key, std::function<void()> action) {
  if (!has(id)) return;
  setTexts({{id, key}});
  onTap(id, [this, action = std::move(action)] {
    // Checked at the tap, so that actions may use piece_ without a check of their own.
    if (piece_) action();
  });
}

void GearDialog::bindOpener(const char* id, std::string_view key, const char* window) {
  bindButton(id, key, [this, window] { core::openWindow(window, piece_); });
}

}  // namespace equipment
