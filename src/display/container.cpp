/*
 * Keeps the tree of shown objects: who stands in whom, who owns whom, and which stage each belongs
 * to. Changes to the tree go through `unlink` and `settle`, which hands a whole branch its stage
 * and then tells the listeners. As these may alter the tree again, objects are held by `Watch`
 * meanwhile. Measuring, touching and drawing walk the children, with the clip standing in for the
 * content's size.
 */
#include "display/container.h"

#include <algorithm>

#include "display/painter.h"
#include "display/stage.h"
#include "display/toolkit.h"

namespace display {

Container::~Container() {
  endWatches();
  while (!children_.empty()) {
    DisplayObject& child = *children_.back();
    if (child.owned_)
      delete &child;
    else
      child.removeFromParent();
  }
}

void Container::insert(std::unique_ptr<DisplayObject> child, std::size_t index) {
  child->owned_ = true;
  put(*child.release(), index);
}

void Container::put(DisplayObject& object, std::size_t index) {
  if (isInside(object)) return;  // nothing can stand inside itself
  // The old parent only unlinks, so a move within one stage tells nobody of a removal. The index
  // counts without the object: putting A at 1 in A, B, C gives B, A, C.
  if (object.parent_) object.parent_->unlink(object);
  children_.insert(children_.begin() + std::min(index, children_.size()), &object);
  object.parent_ = this;
  settle(object, stage_);
}

std::unique_ptr<DisplayObject> Container::take(DisplayObject& child) {
  if (child.parent_ != this) return nullptr;
  // A child that isn't owned is removed too, though the result is empty.
  const bool owned = std::exchange(child.owned_, false);
  unlink(child);
  settle(child, nullptr);
  return std::unique_ptr<DisplayObject>(owned ? &child : nullptr);
}

void Container::unlink(DisplayObject& child) {
  // Must come first: without `parent_` the child no longer knows the container that loses it.
  child.redraw();
  std::erase(children_, &child);
  child.parent_ = nullptr;
}

void Container::clear() {
  // Works from a copy, since listeners may free or move other children. What they add meanwhile
  // stays.
  std::vector<Watch<DisplayObject>> leaving;
  for (DisplayObject* child : children_) leaving.emplace_back(*child);
  for (const auto& child : leaving)
    if (child && child->parent_ == this) child->removeFromParent();
}

namespace {
void collect(DisplayObject& object, std::vector<Watch<DisplayObject>>& branch) {
  branch.emplace_back(object);
  if (const auto* container = dynamic_cast<const Container*>(&object))
    for (DisplayObject* child : container->children()) collect(*child, branch);
}
}  // namespace

// Every object of the branch gets its new stage before any of them is told, because a listener may
// change the tree or free objects in it. An object that a listener has moved back isn't told.
void Container::settle(DisplayObject& object, Stage* stage) {
  if (object.stage_ == stage) return object.redraw();
  std::vector<Watch<DisplayObject>> branch;
  collect(object, branch);
  for (const auto& each : branch) {
    // The old stage must forget the object while `stage_` still points to it.
    if (each->stage_) each->stage_->forget(*each);
    each->stage_ = stage;
  }
  object.redraw();
  for (const auto& each : branch) {
    // `toldAdded_` is what the object last heard. If a listener's own change has already told it,
    // the two agree and it is passed over.
    if (!each || each->toldAdded_ == (each->stage_ != nullptr)) continue;
    const bool added = each->toldAdded_ = !each->toldAdded_;
    if (added)
      each->onAdded();
    else
      each->onRemoved();
    // Checked again, as the call above may have freed the object.
    if (each) (added ? each->added : each->removed)();
  }
}

std::size_t Container::indexOf(const DisplayObject& child) const {
  const auto at = std::find(children_.begin(), children_.end(), &child);
  return at == children_.end() ? TOP : static_cast<std::size_t>(at - children_.begin());
}

DisplayObject* Container::find(std::string_view name) const {
  const auto at = std::find_if(children_.begin(), children_.end(),
                               [&](const DisplayObject* child) { return child->name() == name; });
  return at == children_.end() ? nullptr : *at;
}

void Container::setClip(std::optional<Rect> area) {
  if (clip_ == area) return;
  clip_ = area;
  extent_.reset();
  redraw();
}

Rect Container::extent() const {
  if (!extent_) extent_ = around({});
  return *extent_;
}

// A turned rectangle around the content would be larger than one around the turned content.
Rect Container::boundsThrough(const Matrix& matrix) const {
  // A square of 10 turned by 45° has an extent of about 14; turning that by 45° again would give
  // 20, though the square is upright and 10 wide.
  return matrix.upright() ? matrix.bounds(extent()) : around(matrix);
}

Rect Container::around(const Matrix& matrix) const {
  if (clip_) return matrix.bounds(*clip_);
  Rect all;
  bool first = true;
  for (const DisplayObject* child : children_) {
    const Rect bounds = child->boundsThrough(matrix * child->matrix());
    if (bounds.width <= 0 && bounds.height <= 0) continue;  // an empty container has no place
    all = std::exchange(first, false) ? bounds : all.united(bounds);
  }
  return all;
}

DisplayObject* Container::hit(Point own) {
  if (!visible() || !touchable() || (clip_ && !clip_->contains(own))) return nullptr;
  // From the top down, so that the object seen above the others gets the touch.
  for (std::size_t i = children_.size(); i-- > 0;) {
    DisplayObject* child = children_[i];
    if (child->scaleX_ == 0 || child->scaleY_ == 0) continue;  // it has no area to touch
    if (DisplayObject* found = child->hit(child->matrix().inverted().apply(own))) return found;
  }
  return nullptr;
}

void Container::draw(Painter& painter) const {
  std::optional<Painter::Clip> clip;
  // `clip` lives until the function ends, and so covers all the children.
  if (clip_) clip.emplace(painter, *clip_);
  if (painter.view().empty()) return;
  for (const DisplayObject* child : children_) child->drawInPlace(painter);
}

}  // namespace display
