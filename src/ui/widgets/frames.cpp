/*
 * Shows frames in two ways: MultiImage changes its picture when it is told an index, and
 * BrelMovieClip moves on by a timer. The clip's drawing and its timer work together through seen_:
 * a draw that is seen sets it and starts the timer, and a tick that finds it unset stops the timer
 * until the next such draw.
 */
#include "ui/widgets/frames.h"

#include <utility>

#include "display/painter.h"
#include "display/toolkit.h"
#include "resources/res_lib.h"

namespace ui {

MultiImage::MultiImage(std::string atlas, std::string prefix, std::vector<display::Point> pivots,
                       bool keep)
    : key_(std::move(atlas)),
      prefix_(std::move(prefix)),
      pivotArr_(std::move(pivots)),
      keepInMem_(keep) {
  if (!keep) return;
  for (const auto& frame : resources::ResLib::getInstance().getTextures(key_, prefix_))
    add<brelImage>(frame);
  displayImg(0);
}

void MultiImage::displayImg(int index) {
  if (std::exchange(curIndex_, index) == index) return;
  // A negative index becomes a huge number here, so it matches no kept frame and no pivot.
  const auto place = static_cast<std::size_t>(index);
  if (keepInMem_) {
    for (std::size_t i = 0; i < children().size(); ++i) children()[i]->setVisible(i == place);
    return;
  }
  const display::Point pivot = place < pivotArr_.size() ? pivotArr_[place] : display::Point{};
  setPivot(pivot.x, pivot.y);
  clear();
  add<brelImage>(picture(key_, prefix_ + std::to_string(index)));
}

BrelMovieClip::BrelMovieClip(std::vector<display::Texture> frames, double perSecond)
    : brelImage(frames.empty() ? display::Texture() : frames.front()),
      frames_(std::move(frames)),
      timer_(display::Toolkit::get().timers,
             std::chrono::round<platform::Duration>(std::chrono::duration<double>(1 / perSecond)),
             [this] { tick(); }) {}

void BrelMovieClip::draw(display::Painter& painter) const {
  brelImage::draw(painter);
  if (frames_.size() < 2 || !stage()) return;
  painter.ifSeen(extent(), [this] {
    seen_ = true;
    timer_.start();
  });
}

void BrelMovieClip::tick() {
  if (!std::exchange(seen_, false)) return timer_.stop();
  // With three frames this shows 1, 2, 0, 1. draw() starts the timer only for two or more, so the
  // modulus isn't zero.
  setTexture(frames_[++shown_ % frames_.size()]);
}

}  // namespace ui
