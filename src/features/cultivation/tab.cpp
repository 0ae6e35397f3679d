#include "features/cultivation/tab.h"

#include <algorithm>
#include <utility>

#include "display/text.h"

namespace cultivation {
namespace {

// Letters don't shrink below a size that can be read, though what they stand on does.
void keepLegible(display::DisplayObject& piece, double scale) {
  constexpr double SMALLEST = 28;
  if (auto* text = dynamic_cast<display::Text*>(&piece)) {
    const double size = text->style().size;
    text->setSize(std::max(size, std::min(size, SMALLEST) / scale));
  }
  if (const auto* group = dynamic_cast<const display::Container*>(&piece))
    for (display::DisplayObject* child : group->children()) keepLegible(*child, scale);
}

}  // namespace

void Tab::reSetScalingWin() {
  band().hideBackground();
  for (DisplayObject* piece : band().children().subspan(1))  // the first piece is that background
    shrink(*piece);
  showBackdrop();
}

void Tab::setChosen(bool chosen) {
  if (chosen) {
    showBackdrop();
    onChosen();
    return;
  }
  hasBackdrop_ = false;
  backdrop_.cancel();
  if (painting_) std::exchange(painting_, nullptr)->removeFromParent();
}

void Tab::showBackdrop() {
  if (std::exchange(hasBackdrop_, true)) return;
  backdrop_.load("big", backdropName_, "jpg", [this](const display::Texture& texture) {
    if (!texture) return;
    painting_ = &band().add(std::make_unique<display::Image>(texture), 0);
    painting_->resize(band().area().width, scalingHeight);
  });
}

// Each piece keeps the middle of its width, so that rows still use the whole screen.
void Tab::shrink(DisplayObject& piece) const {
  const auto* panel = dynamic_cast<const ui::BrelPanel*>(&piece);
  const double width = panel ? panel->area().width : piece.width();
  piece.moveTo(piece.x() + width * (1 - scalingProportion) / 2, piece.y() * scalingProportion);
  piece.setScaleX(piece.scaleX() * scalingProportion);
  piece.setScaleY(piece.scaleY() * scalingProportion);
  keepLegible(piece, scalingProportion);
}

}  // namespace cultivation
