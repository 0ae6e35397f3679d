/*
 * Draws listed objects into a filter's texture, which can keep earlier frames, and asks for new
 * frames while it is seen. The timer and draw() keep each other going: drawing marks the picture
 * as seen and starts the timer, whose tick clears the mark and asks for a redraw. A tick that
 * finds no mark stops the timer until a later drawing starts it again.
 */
#include "display/filters/effect_scene.h"

#include <algorithm>
#include <utility>

#include "display/painter.h"
#include "display/toolkit.h"

namespace display {

class EffectScene::Trail final : public Filter {
 public:
  Trail(bool persistent, double scale)
      : Filter(UNCHANGED), persistent_(persistent), scale_(scale > 0 ? scale : 1) {}

 private:
  bool keeps() const override { return persistent_; }
  double scale() const override { return scale_; }

  const bool persistent_;
  const double scale_;
};

EffectScene::EffectScene(double width, double height, bool persistent, double scale)
    : width_(width),
      height_(height),
      trail_(std::make_shared<Trail>(persistent, scale)),
      frames_(Toolkit::get().timers, std::chrono::milliseconds{33}, [this] { tick(); }) {}

EffectScene::List& EffectScene::listed() const {
  // Freed objects leave the list here, so positions count only those still alive. Iterators and
  // indexes taken earlier may no longer hold.
  std::erase_if(listed_, [](const auto& each) { return !each; });
  return listed_;
}

EffectScene::List::iterator EffectScene::find(const DisplayObject& object) const {
  return std::ranges::find(listed(), &object, &Watch<DisplayObject>::get);
}

void EffectScene::addChild(DisplayObject& object) {
  if (isInside(object) || find(object) != listed_.end()) return;  // it can't show itself
  listed_.emplace_back(object);
  redraw();
}

void EffectScene::removeChild(const DisplayObject& object) {
  if (const auto at = find(object); at != listed_.end()) listed_.erase(at);
}

void EffectScene::swapChildren(const DisplayObject& one, const DisplayObject& other) {
  swapChildrenAt(getChildIndex(one), getChildIndex(other));
}

void EffectScene::swapChildrenAt(int one, int other, int) {
  // An object that isn't listed arrives as -1, for which getChildAt() gives null, so nothing is
  // swapped.
  if (getChildAt(one) && getChildAt(other)) std::swap(listed_[one], listed_[other]);
}

int EffectScene::getChildIndex(const DisplayObject& object, int) const {
  const auto at = find(object);
  return at == listed_.end() ? -1 : int(at - listed_.begin());
}

int EffectScene::numChildren(int) const {
  return int(listed().size());
}

DisplayObject* EffectScene::getChildAt(int index, int) const {
  return index >= 0 && index < numChildren() ? listed_[index].get() : nullptr;
}

void EffectScene::setMask(std::optional<Rect> mask) {
  mask_ = mask;
  redraw();
}

void EffectScene::draw(Painter& painter) const {
  std::optional<Painter::Clip> clip;
  if (mask_) clip.emplace(painter, *mask_);
  painter.through(trail_, extent(), [&] {
    if (!std::exchange(begun_, true)) painter.fill({0, 0, 1, 1}, WHITE);
    for (const auto& each : listed()) each->drawInPlace(painter);
  });
  // With nothing listed seen_ isn't set again, so the timer stops by itself at a later tick.
  if (listed_.empty()) return;
  painter.ifSeen(extent(), [this] {
    seen_ = true;
    frames_.start();
  });
}

void EffectScene::tick() {
  if (!std::exchange(seen_, false)) return frames_.stop();
  redraw();
}

}  // namespace display
