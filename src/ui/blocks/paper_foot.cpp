#include "ui/blocks/paper_foot.h"

#include "ui/widgets/pictures.h"

namespace ui {
namespace {

constexpr double EDGE = 7;         // the width of the paper's frame
constexpr double GAP = 24;         // between what is read and the mountains
constexpr double NARROWEST = 700;  // a smaller paper is a note, and stays plain

}  // namespace

void PaperFoot::fit(BrelPanel& paper, const display::DisplayObject& front, double filled) {
  const display::Rect area = paper.area();
  const double width = area.width - 2 * EDGE, height = width / 4;
  if (area.width < NARROWEST || filled + GAP + height + EDGE > area.height) return hide();
  if (!image_)
    image_ =
        &paper.add(std::make_unique<brelImage>(picture("ink_landscape")), paper.indexOf(front));
  image_->setVisible(true);
  image_->resize(width, height);
  image_->moveTo(EDGE, area.height - EDGE - height);
}

}  // namespace ui
