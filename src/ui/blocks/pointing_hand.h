#pragma once

// A hand that taps on something again and again, and lets the player's own taps through. It rests
// while nobody sees it; `dispose` takes it away.
//
//   hand_ = &panel.add<PointingHand>();
//   hand_->pointAt(*ui("btn_fill"));  // and later at the next button

#include "display/image.h"
#include "ui/component.h"
#include "ui/widgets/movie.h"

namespace ui {

class PointingHand : public Component {
 public:
  PointingHand();

  void pointAt(const DisplayObject& target);  // taps its middle; both stand in one window

  display::Rect extent() const override { return {}; }  // so that nothing centred moves
  void draw(display::Painter& painter) const override;

 private:
  void otherClear() override { rest(); }
  void beat();
  void rest();

  brelMovie& splash_;
  display::Image& hand_;
  mutable display::Tween pulse_;  // mutable, because `draw` starts it
  bool pointing_ = false;
  int hasNum_ = 0;  // repeats so far
};

}  // namespace ui
