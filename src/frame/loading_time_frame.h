#pragma once

#include "core/single.h"
#include "ui/component.h"
#include "ui/widgets/movie.h"

namespace frame {

// A spinner over a cover that swallows all touches, in device pixels. It is one flag for everybody:
// the first to end it ends it for all, and after four seconds it ends by itself.
class BusyIndicator : public ui::Component {
 public:
  BusyIndicator();

  void startShow();  // a second start doesn't prolong the first
  void endShow();

 private:
  ui::brelMovie* loading_image_;
  platform::Timer& actionTimer_;
};

// The busy indicator of the game's layers. Whoever stands below them sends SHOW_BUSY and HIDE_BUSY.
class LoadingTimeFrame final : public BusyIndicator, public core::Single<LoadingTimeFrame> {
 public:
  LoadingTimeFrame();

  void startShow();  // not while the reconnect alert is open: nothing is awaited but its answer
};

}  // namespace frame
