/*
 * Builds a square from a ground panel and a picture chosen by the task's kind or its own data, and
 * lays a frame over it while it is selected.
 */
#include "features/town/shared/icon_task_item.h"

#include "resources/res_lib.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/pictures.h"

namespace town {
namespace {

// The list gives the tasks of kind 31 an icon that isn't shown here.
std::string pictureOf(const model::TaskData& task, bool displayIcon) {
  if (task.show == 1 && displayIcon) return task.showbg;
  return model::taskIcon(task.tasktype == 31 ? 0 : task.tasktype);
}

}  // namespace

IconTaskItem::IconTaskItem(model::Task task, double size, bool displayIcon)
    : taskData(std::move(task)) {
  add<ui::BrelPanel>("AframeBoxEx", size, size);
  // Reads taskData, as the parameter has been moved from. A name without a texture falls back to
  // iconTask1.
  const display::Texture picture = resources::ResLib::getInstance().getTexture(
      ui::atlasOf(nullptr), pictureOf(*taskData, displayIcon));
  icon_ = &add<display::Image>(picture ? picture : ui::picture("iconTask1"));
  // At size 128 the icon is 126 wide and starts at 1, so one point of ground shows on each side.
  icon_->resize(size - 2, size - 2);
  icon_->moveTo(1, 1);
}

void IconTaskItem::selstate(bool selected) {
  // The old frame goes first, so repeated selection never stacks frames.
  if (frame_) frame_->removeFromParent();
  frame_ = nullptr;
  if (!selected) return;
  frame_ = &add<display::Image>(ui::picture("AframeBoxTaskSel"));
  frame_->moveTo((128 - frame_->width()) / 2, (128 - frame_->height()) / 2);
  frame_->setTouchable(false);
}

void IconTaskItem::clear() {
  if (icon_) icon_->removeFromParent();
  icon_ = nullptr;
}

}  // namespace town
