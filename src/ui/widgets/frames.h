#pragma once

#include <string>
#include <vector>

#include "display/container.h"
#include "platform/timers.h"
#include "ui/widgets/pictures.h"

namespace ui {

// Shows one of the frames whose names share a prefix. If it keeps its frames, all are made at once
// and counted in the order of their names. Otherwise a frame is made when it is asked for, by the
// number at the end of its name, and turns about its own pivot.
class MultiImage : public display::Container {
 public:
  MultiImage(std::string atlas, std::string prefix, std::vector<display::Point> pivots = {},
             bool keep = false);

  void displayImg(int index);  // with kept frames, an unknown index shows nothing
  int length() const { return keepInMem_ ? static_cast<int>(children().size()) : 0; }

 private:
  const std::string key_, prefix_;
  const std::vector<display::Point> pivotArr_;
  const bool keepInMem_;
  int curIndex_ = -1;
};

// Goes round its frames, from the first one on, while it is on the stage and somebody sees it.
class BrelMovieClip : public brelImage {
 public:
  explicit BrelMovieClip(std::vector<display::Texture> frames, double perSecond = 12);
  void draw(display::Painter& painter) const override;

 private:
  void onRemoved() override { timer_.stop(); }
  void tick();

  const std::vector<display::Texture> frames_;
  std::size_t shown_ = 0;
  mutable platform::Timer timer_;  // being seen is what starts it
  mutable bool seen_ = false;      // was seen since the last tick
};

}  // namespace ui
