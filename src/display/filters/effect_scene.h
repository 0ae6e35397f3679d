#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "display/filter.h"
#include "platform/timers.h"

namespace display {

// A picture on which the objects of its list leave their images in every frame, so that what moves
// draws a trail. They aren't its children: each is drawn at its own place, counted from the
// picture's corner, and stays the caller's. While the picture is seen with anything listed, it asks
// for frames.
class EffectScene final : public DisplayObject {
 public:
  // One that isn't persistent shows only the last frame's images. `scale` is the number of pixels
  // for a point; below 0, that of the stage.
  EffectScene(double width, double height, bool persistent = true, double scale = -1);

  void addChild(DisplayObject& object);  // lists it once, however often it is added
  void removeChild(const DisplayObject& object);
  void swapChildren(const DisplayObject& one, const DisplayObject& other);
  // There is only one list, whatever layer is named.
  void swapChildrenAt(int one, int other, int layer = 0);
  int getChildIndex(const DisplayObject& object, int layer = 0) const;  // -1 when it isn't listed
  int numChildren(int layer = 0) const;
  DisplayObject* getChildAt(int index, int layer = 0) const;

  // Only this part of the picture shows.
  void setMask(std::optional<Rect> mask);
  const std::optional<Rect>& mask() const { return mask_; }

  Rect extent() const override { return {0, 0, width_, height_}; }
  void draw(Painter& painter) const override;

 private:
  class Trail;
  using List = std::vector<Watch<DisplayObject>>;
  List& listed() const;  // leaves out objects that have been freed
  List::iterator find(const DisplayObject& object) const;
  void tick();

  const double width_, height_;
  const std::shared_ptr<Trail> trail_;
  std::optional<Rect> mask_;
  mutable List listed_;
  mutable platform::Timer frames_;
  mutable bool begun_ = false;
  mutable bool seen_ = false;  // was seen since the last tick
};

}  // namespace display
