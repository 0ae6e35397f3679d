#pragma once

#include "model/town/tasks.h"
#include "ui/component.h"

namespace town {

// A task of the older town as a square icon.
class IconTaskItem final : public ui::Component {
 public:
  // With `display icon`, a task that brings a picture of its own shows that.
  explicit IconTaskItem(model::Task task, double size = 128, bool displayIcon = false);

  const model::Task taskData;
  void selstate(bool selected = false);
  void clear();  // takes the icon away; the ground stays

 private:
  display::DisplayObject* icon_ = nullptr;
  display::DisplayObject* frame_ = nullptr;
};

}  // namespace town
