#pragma once

#include "ui/component.h"
#include "ui/widgets/frames.h"

namespace frame {

// A bird and its shadow, which flap in place over the older town once FLY_CHANGE has come.
class FlyFrame final : public ui::Component {
 public:
  FlyFrame();

  static void play(bool on);  // moves or stops the newest bird, if there is any

 private:
  void renew();
  void run(bool on);
  void flap();

  inline static display::Watch<FlyFrame> newest_;
  platform::Timer& flyTimer_;
  ui::MultiImage* bird_ = nullptr;
  ui::MultiImage* shadow_ = nullptr;
  int curIndex_ = 0;
};

}  // namespace frame
