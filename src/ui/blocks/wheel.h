#pragma once

// A wheel of fortune with nine sectors, counted from 0 clockwise from the top. Its pointer turns.
//
//   onTap("btn_one", [this] { if (wheel_->engage()) askForASpin(); });
//   addListener(SPUN, [this](const auto& reply) {
//     if (reply.integer("ret") != 0) return wheel_->release();
//     wheel_->spinTo(sectorOf(reply), [this] { showGet(); });
//   });

#include "display/image.h"
#include "ui/component.h"

namespace ui {

class Wheel : public Component {
 public:
  static constexpr int SECTORS = 9;

  explicit Wheel(display::Texture disc);  // with its prizes painted on it

  // Busy from `engage` until the pointer stops, `release` is called, or a reply is overdue.
  bool busy() const { return waiting_.running() || turn_.clock(); }
  bool engage();  // false, and nothing changes, while it is busy
  void release() { waiting_.stop(); }

  // `stopped` isn't called if the wheel leaves the stage first. A wheel that is already turning
  // heads for the new sector, and calls the earlier and the new `stopped` there.
  void spinTo(int sector, std::function<void()> stopped = {});

  const DisplayObject& pointer() const { return pointer_; }
  display::Rect extent() const override { return disc_.bounds(); }

 private:
  void otherClear() override;

  display::Image& disc_;
  display::Image& pointer_;
  platform::Timer& waiting_;
  display::Tween turn_;
  std::vector<std::function<void()>> stopped_;
};

}  // namespace ui
