#include "features/cultivation/tab.h"

#include "display/image.h"

namespace cultivation {

void Tab::reSetScalingWin() {
  band().hideBackground();
  for (DisplayObject* piece : band().children().subspan(1))  // the first is that background
    shrink(*piece);

  backdrop_.load("big", backdropName_, "jpg", [this](const display::Texture& painting) {
    if (!painting) return;
    auto& backdrop = band().add(std::make_unique<display::Image>(painting), 0);
    backdrop.resize(band().area().width, scalingHeight);
  });
}

// Each piece keeps the middle of its width, so that rows still use the whole screen.
void Tab::shrink(DisplayObject& piece) const {
  const auto* panel = dynamic_cast<const ui::BrelPanel*>(&piece);
  const double width = panel ? panel->area().width : piece.width();
  piece.moveTo(piece.x() + width * (1 - scalingProportion) / 2, piece.y() * scalingProportion);
  piece.setScaleX(piece.scaleX() * scalingProportion);
  piece.setScaleY(piece.scaleY() * scalingProportion);
}

}  // namespace cultivation
