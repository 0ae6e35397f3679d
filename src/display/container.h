#pragma once

#include <concepts>
#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "display/object.h"

namespace display {

// Shows its children, the later ones above the earlier ones, and owns those that it was given.
class Container : public DisplayObject {
 public:
  static constexpr std::size_t TOP = static_cast<std::size_t>(-1);

  ~Container() override;

  // Makes a child on top of the others: panel.add<Image>(texture).
  template <std::derived_from<DisplayObject> T, class... Args>
  T& add(Args&&... args) {
    return add(std::make_unique<T>(std::forward<Args>(args)...));
  }
  template <std::derived_from<DisplayObject> T>
  T& add(std::unique_ptr<T> child, std::size_t index = TOP) {
    T& object = *child;
    insert(std::move(child), index);
    return object;
  }

  // Brings an object here, by default on top. One that its old parent owned is owned by this
  // container now. Any other stays the caller's, and leaves the tree when it is destroyed.
  void put(DisplayObject& object, std::size_t index = TOP);

  // Removes the child and hands it to the caller; empty for one that the container doesn't own.
  std::unique_ptr<DisplayObject> take(DisplayObject& child);
  void clear();  // removes every child

  std::span<DisplayObject* const> children() const { return children_; }  // valid until they change
  std::size_t indexOf(const DisplayObject& child) const;                  // TOP if it isn't a child
  DisplayObject* find(std::string_view name) const;                       // only among the children

  // Nothing shows, or takes touches, outside this area of its own coordinates.
  void setClip(std::optional<Rect> area);
  const std::optional<Rect>& clip() const { return clip_; }

  Rect extent() const override;
  DisplayObject* hit(Point own) override;
  void draw(Painter& painter) const override;

 protected:
  Rect boundsThrough(const Matrix& matrix) const override;

 private:
  friend class DisplayObject;
  void insert(std::unique_ptr<DisplayObject> child, std::size_t index);
  void unlink(DisplayObject& child);
  Rect around(const Matrix& matrix) const;
  static void settle(DisplayObject& object, Stage* stage);

  std::vector<DisplayObject*> children_;
  std::optional<Rect> clip_;
  mutable std::optional<Rect> extent_;  // none after something inside has changed
};

}  // namespace display
