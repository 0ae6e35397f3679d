#pragma once

#include <span>

#include "display/movie.h"

namespace ui {

// Frames of an atlas, one after the other, at a pace of its own that also goes on off the stage.
class brelMovie : public display::Movie {
 public:
  explicit brelMovie(int interval = 100, bool loop = true)
      : Movie(std::chrono::milliseconds{interval}, loop) {}

  void images(std::span<const display::Texture> frames) { addFrames(frames); }
  bool isStart() const { return playing(); }
  void startreset() {
    setFrame(0);
    clear();
  }
  void gotoAndStop(int number) { lay(std::max(number, 1) - 1); }  // from 1; adds to what shows
  void playArr(int start, int end) { setRange(start, end); }
  void removeImgs() { removeFrames(); }

  int curIndex() const { return frame(); }
  void curIndex(int index) { setFrame(index); }  // set 0 before `start` to play from the beginning

  platform::Signal<>& BrelMovieComplete = completed;
};

}  // namespace ui
