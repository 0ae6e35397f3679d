#include "ui/blocks/row_list.h"

#include <cmath>

#include "core/language.h"

namespace ui {
namespace {

constexpr double FRAME_EDGE = 7;    // of the panel's frame, which rows pass beneath
constexpr double LIST_MARGIN = 12;  // before the first row and after the last

void stripe(display::DisplayObject& row, std::size_t index) {
  const auto* window = dynamic_cast<Window*>(&row);
  if (!window || !window->has("stripe")) return;
  BrelPanel& paper = *window->ui<BrelPanel>("stripe");
  paper.setBG(index % 2 == 0 ? "AframeBox21" : "AframeBox22");
  paper.refurbishSize();
}

}  // namespace

RowListBase::RowListBase(Window& owner, std::string panel, std::string emptyKey, ListStyle style,
                         Make make, Height height)
    : Block(owner) {
  owner.whenBuilt([=, this] {
    BrelPanel& host = *owner_.ui<BrelPanel>(panel);
    addCells(host, style, make, height);
    empty_ = &host.add<BrelNewText>(0, 0, style.ink, NO_OUTLINE, 44);
    empty_->setName("empty_text");
    empty_->setVisible(false);  // until it is known that there is nothing
    if (!emptyKey.empty()) empty_->setMarkup(core::Language::getstr(emptyKey));
    fit(host);
    owner_.fitted.listen([this, &host] { fit(host); });
  });
}

void RowListBase::addCells(BrelPanel& panel, const ListStyle& style, Make make, Height height) {
  measured_ = make();
  display::CellLayout layout{measured_->width(), measured_->height()};
  layout.gap = style.gap;
  const bool down = style.way == display::Scroller::Way::Vertical;
  const double room =
      (down ? panel.area().width : panel.area().height) - 2 * FRAME_EDGE + style.gap;
  const double pitch = std::max(1.0, (down ? layout.width : layout.height) + style.gap);
  const double across = height ? 1 : std::max(1.0, std::floor(room / pitch));
  layout.length = std::move(height);
  layout.across = static_cast<std::size_t>(across);
  layout.left = layout.right = layout.top = layout.bottom = LIST_MARGIN;
  (down ? layout.left : layout.top) = (room - across * pitch) / 2;

  cells_ = &panel.add<display::CellList>(
      0, 0, layout,
      [this, make] {
        auto row = measured_ ? std::move(measured_) : make();
        announce(*row);
        return row;
      },
      [this](display::DisplayObject& row, std::size_t index) {
        stripe(row, index);
        fill(row, index);
      },
      style.way);
}

void RowListBase::fit(const BrelPanel& panel) {
  const display::Rect area = panel.area();
  cells_->moveTo(FRAME_EDGE, FRAME_EDGE);
  cells_->resize(area.width - 2 * FRAME_EDGE, area.height - 2 * FRAME_EDGE);
  empty_->setX(area.width * 0.1);
  empty_->resize(area.width * 0.8, area.height);
}

void RowListBase::setCount(std::size_t count) {
  cells_->setCount(count);
  empty_->setVisible(count == 0);
}

}  // namespace ui
