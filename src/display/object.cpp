/*
 * Holds an object's place, look and links to its tree, and turns them into matrices, bounds and
 * drawing. A change to what shows goes through `redraw`, which drops the extents remembered by the
 * containers above and marks the stage as changed if the object is shown. Stage coordinates are
 * worked out on demand by walking up the parents, so no position on the stage is stored here.
 */
#include "display/object.h"

#include <numbers>

#include "display/container.h"
#include "display/filter.h"
#include "display/painter.h"
#include "display/stage.h"
#include "display/toolkit.h"

namespace display {

DisplayObject::~DisplayObject() {
  --alive_;
  if (parent_) parent_->unlink(*this);
  if (stage_) stage_->forget(*this);
}

void DisplayObject::moveTo(double x, double y) {
  if (x_ == x && y_ == y) return;
  x_ = x;
  y_ = y;
  redraw();
  onMoved();
}

void DisplayObject::setScale(double scale) {
  setScaleX(scale);
  setScaleY(scale);
}

void DisplayObject::setRotation(double radians) {
  // Wraps the angle into its range: 1.5 pi becomes -0.5 pi.
  change(rotation_, std::remainder(radians, 2 * std::numbers::pi));
}

void DisplayObject::setPivot(double x, double y) {
  change(pivot_, Point{x, y});
}

void DisplayObject::setVisible(bool visible) {
  if (visible_ == visible) return;
  visible_ = true;  // `redraw` ignores a hidden object, and hiding needs a frame too
  redraw();
  visible_ = visible;
}

void DisplayObject::setFilter(std::shared_ptr<Filter> filter) {
  if (filter == filter_) return;
  if (filter) {
    // Must come before the next line, since the earlier object's call clears `object_` on its way
    // out.
    if (filter->object_) filter->object_->setFilter(nullptr);
    filter->object_ = Watch(*this);
  }
  if (filter_) filter_->object_ = {};
  filter_ = std::move(filter);
  redraw();
}

void DisplayObject::setWidth(double width) {
  setScaleX(scaleFor(width, scaleX_, &DisplayObject::width));
}

void DisplayObject::setHeight(double height) {
  setScaleY(scaleFor(height, scaleY_, &DisplayObject::height));
}

void DisplayObject::resize(double width, double height) {
  setWidth(width);
  setHeight(height);
}

// Measures at full scale, so that a bar that was emptied can be filled again. What is mirrored
// stays so.
double DisplayObject::scaleFor(double wanted, double& scale,
                               double (DisplayObject::*size)() const) const {
  // `scale` is the object's own field, set directly so that the trial causes no redraw. The sign
  // is kept: a mirrored bar 200 wide at full scale, asked for 50, gets -1 * 50 / 200 = -0.25.
  // Where the full size is 0, the present scale stays.
  const double now = scale, full = std::copysign(1.0, now);
  scale = full;
  const double length = (this->*size)();
  scale = now;
  return length > 0 ? full * wanted / length : now;
}

Matrix DisplayObject::matrix() const {
  const double sine = rotation_ == 0 ? 0 : std::sin(rotation_);
  const double cosine = rotation_ == 0 ? 1 : std::cos(rotation_);
  Matrix m{cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, x_, y_};
  // Shifts so that the pivot lands on (x_, y_): with scale 2, no rotation, pivot x 10 and x_ 100,
  // tx becomes 80, and 10 * 2 + 80 = 100.
  m.tx -= m.a * pivot_.x + m.c * pivot_.y;
  m.ty -= m.b * pivot_.x + m.d * pivot_.y;
  return m;
}

Matrix DisplayObject::stageMatrix() const {
  Matrix m = matrix();
  for (const DisplayObject* p = parent_; p; p = p->parent_) m = p->matrix() * m;
  return m;
}

Rect DisplayObject::boundsIn(const DisplayObject& other) const {
  // Up from here to the root, then down into `other`.
  return boundsThrough(other.stageMatrix().inverted() * stageMatrix());
}

bool DisplayObject::isInside(const DisplayObject& ancestor) const {
  for (const DisplayObject* p = this; p; p = p->parent_)
    if (p == &ancestor) return true;
  return false;
}

bool DisplayObject::isShown() const {
  for (const DisplayObject* p = this; p; p = p->parent_)
    if (!p->visible_) return false;
  return stage_;
}

void DisplayObject::removeFromParent() {
  if (!parent_) return;
  if (auto owned = parent_->take(*this)) Toolkit::get().discard(std::move(owned));
}

DisplayObject* DisplayObject::hit(Point own) {
  return visible_ && touchable_ && extent().contains(own) ? this : nullptr;
}

void DisplayObject::drawInPlace(Painter& painter) const {
  if (!visible_ || alpha_ <= 0) return;
  const Painter::Inside inside(painter, matrix(), alpha_, grey_, additive_);
  if (!filter_) return draw(painter);
  painter.through(filter_, extent(), [&] { draw(painter); });
}

void DisplayObject::redraw() const {
  // Done even for hidden or off-stage objects, since extents count those too.
  for (const Container* p = parent_; p; p = p->parent_) p->extent_.reset();
  if (isShown()) stage_->changed_ = true;
}

Point TouchEvent::in(const DisplayObject& object) const {
  return object.fromStage(touch.position);
}

bool TouchEvent::taps(const DisplayObject& object) const {
  return is(TouchPhase::Ended) && !touch.together && !touch.strayed &&
         object.extent().contains(in(object));
}

}  // namespace display
