#include "display/container.h"

#include <algorithm>

#include "display/painter.h"
#include "display/stage.h"
#include "display/toolkit.h"

namespace display {

Container::~Container() {
  while (!children_.empty()) {
    DisplayObject* child = children_.back();
    const bool owned = child->owned_;
    unlink(*child);
    if (owned) delete child;
  }
}

void Container::insert(std::unique_ptr<DisplayObject> child, std::size_t index) {
  link(*child, index, true);
  child.release();
}

void Container::put(DisplayObject& object, std::size_t index) {
  Container* from = object.parent_;
  if (!from) return link(object, index, false);
  if (isInside(object)) return;  // nothing can stand inside itself
  std::erase(from->children_, &object);
  object.parent_ = this;
  children_.insert(children_.begin() + std::min(index, children_.size()), &object);
  if (from->stage_ != stage_) {
    if (object.stage_) leave(object);
    if (stage_ && object.parent_ == this) enter(object, stage_);
  }
  redraw();
}

void Container::link(DisplayObject& child, std::size_t index, bool owned) {
  children_.insert(children_.begin() + std::min(index, children_.size()), &child);
  child.parent_ = this;
  child.owned_ = owned;
  if (stage_) enter(child, stage_);
  redraw();
}

std::unique_ptr<DisplayObject> Container::take(DisplayObject& child) {
  if (child.parent_ != this) return nullptr;
  child.redraw();
  std::erase(children_, &child);
  child.parent_ = nullptr;
  const bool owned = std::exchange(child.owned_, false);
  std::unique_ptr<DisplayObject> taken(owned ? &child : nullptr);
  if (child.stage_) leave(child);
  return taken;
}

// For an object that is being destroyed: too late for notices.
void Container::unlink(DisplayObject& child) {
  child.redraw();
  std::erase(children_, &child);
  child.parent_ = nullptr;
  if (child.stage_) child.stage_->forget(child);
}

void Container::clear() {
  while (!children_.empty()) children_.back()->removeFromParent();
}

// The whole branch is on its new footing before anyone hears of it, and whoever hears of it may
// change the tree: so walk over a list of its own.
namespace {
void collect(DisplayObject& object, std::vector<DisplayObject*>& branch) {
  branch.push_back(&object);
  if (auto* container = dynamic_cast<Container*>(&object))
    for (DisplayObject* child : container->children()) collect(*child, branch);
}
}  // namespace

void Container::enter(DisplayObject& object, Stage* stage) {
  std::vector<DisplayObject*> branch;
  collect(object, branch);
  for (DisplayObject* each : branch) each->stage_ = stage;
  for (DisplayObject* each : branch) {
    if (each->stage_ != stage) continue;
    each->onAdded();
    each->added();
  }
}

void Container::leave(DisplayObject& object) {
  std::vector<DisplayObject*> branch;
  collect(object, branch);
  for (DisplayObject* each : branch) {
    each->stage_->forget(*each);
    each->stage_ = nullptr;
  }
  for (DisplayObject* each : branch) {
    each->onRemoved();
    each->removed();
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
  redraw();
}

Rect Container::extent() const {
  if (clip_) return *clip_;
  Rect all;
  bool first = true;
  for (const DisplayObject* child : children_) {
    const Rect bounds = child->bounds();
    if (bounds.width <= 0 && bounds.height <= 0) continue;  // an empty container has no place
    all = std::exchange(first, false) ? bounds : all.united(bounds);
  }
  return all;
}

DisplayObject* Container::hit(Point own) {
  if (!visible() || !touchable() || (clip_ && !clip_->contains(own))) return nullptr;
  for (std::size_t i = children_.size(); i-- > 0;) {
    DisplayObject* child = children_[i];
    if (DisplayObject* found = child->hit(child->matrix().inverted().apply(own))) return found;
  }
  return nullptr;
}

void Container::draw(Painter& painter) const {
  std::optional<Painter::Clip> clip;
  if (clip_) clip.emplace(painter, *clip_);
  if (painter.view().empty()) return;
  for (const DisplayObject* child : children_) {
    if (!child->visible() || child->alpha() <= 0) continue;
    const Painter::Inside inside(painter, child->matrix(), child->alpha(), child->grey(),
                                 child->additive());
    child->draw(painter);
  }
}

}  // namespace display
