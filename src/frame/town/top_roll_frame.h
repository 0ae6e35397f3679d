#pragma once

#include <map>

#include "core/single.h"
#include "display/container.h"
#include "platform/timers.h"

namespace frame {

// The viewport over the older town: one finger pans it, two zoom it. It lives for the whole run,
// and no screen of today puts it on the stage.
class TopRollFrame final : public display::Container, public core::Single<TopRollFrame> {
 public:
  TopRollFrame();

  const double minScale, maxScale;  // `minScale` wins where the two contradict each other

  double zoom() const { return scaleX(); }
  void setScale(double zoom);
  // This point of the scene comes to the screen's corner, as far as the scene's edges allow. False
  // once edges have stopped the view both ways since the last glide ended.
  bool setView(double x, double y);
  void scrollTo(double x, double y);  // glides there
  void free();                        // no touch or glide moves it any more

  // A picture that invites to swipe, wherever somebody has put it. The first swipe removes it.
  display::Watch<display::DisplayObject> fingerHint;
  void hideFingerHint();

  void onTouch(display::TouchEvent& event) override;

 private:
  void onRemoved() override { fingers_.clear(); }
  void pinch(display::Point from, display::Point to, display::Point other);
  void place(double x, double y);
  display::Point lowest() const;
  void glide();

  platform::Timer scrollTimer_;
  display::Point target_;
  int edgeXcount_ = 0, edgeYcount_ = 0;
  std::map<int, display::Point> fingers_;  // those that are down, in the parent's coordinates
  bool freed_ = false;
};

}  // namespace frame
