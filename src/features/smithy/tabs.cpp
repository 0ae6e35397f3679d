/*
 * Picks rows from the bag and fits a tab's controls to the screen. The fitting starts from a
 * control's present place and size, so a second call would shift or scale it twice.
 */
#include "features/smithy/tabs.h"

#include "actions/steps.h"

namespace smithy {

std::vector<Row> bagRowsWhere(bool (*test)(const model::PackItemDataQV&)) {
  std::vector<Row> rows;
  for (const Row& row : actions::getMe().packlib_new.list)
    if (test(*row)) rows.push_back(row);
  return rows;
}

void SmithyTab::fitTop(std::string_view id) {
  ui(id)->setY(ui(id)->y() * scalingProportion);
}

void SmithyTab::fitControl(std::string_view id) {
  DisplayObject& control = *ui(id);
  const auto* panel = dynamic_cast<ui::BrelPanel*>(&control);
  const display::Rect box = panel ? panel->area() : control.bounds();
  const double scale = shrinkage();
  // With a proportion of 0.5, a control of 100 by 40 at (0, 100) goes to (25, 50): its centre
  // stays at x 50 and moves from y 120 to 60.
  control.moveTo(control.x() + box.width * (1 - scale) / 2,
                 (control.y() + box.height / 2) * scalingProportion - box.height * scale / 2);
  control.setScaleX(control.scaleX() * scale);
  control.setScaleY(control.scaleY() * scale);
}

void SmithyTab::fitNumberedControls(int count) {
  for (int number = 1; number <= count; ++number) fitControl("compt_" + std::to_string(number));
}

void SmithyTab::fitGround(std::string_view id) {
  ui::BrelPanel& ground = *ui<ui::BrelPanel>(id);
  ground.setHeight(ground.area().height * scalingProportion);
  ground.refurbishSize();
  fitTop(id);
}

}  // namespace smithy
