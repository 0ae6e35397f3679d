#pragma once

// Thin mountains at the foot of a paper whose rows or words leave room there.
//
//   foot_.fit(paper, *view_, y);  // the view lies on the paper, and its content ends at y

#include "display/image.h"
#include "ui/widgets/panel.h"

namespace ui {

class PaperFoot {
 public:
  void fit(BrelPanel& paper, const display::DisplayObject& front, double filled);
  void hide() {
    if (image_) image_->setVisible(false);
  }

 private:
  display::Image* image_ = nullptr;  // made when it first shows
};

}  // namespace ui
