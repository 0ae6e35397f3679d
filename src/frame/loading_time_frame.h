#pragma once

#include "frame/layer.h"
#include "ui/widgets/movie.h"

namespace frame {

// The busy indicator: a spinner over a cover that swallows all touches. It is one flag for
// everybody: the first to end it ends it for all, and after four seconds it ends by itself.
// Whoever stands below this layer sends SHOW_BUSY and HIDE_BUSY.
class LoadingTimeFrame final : public Layer<LoadingTimeFrame> {
 public:
  LoadingTimeFrame();

  void startShow();  // a second start doesn't prolong the first
  void endShow();

 private:
  ui::brelMovie* loading_image_;
  platform::Timer& actionTimer_;
};

}  // namespace frame
