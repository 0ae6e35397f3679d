#pragma once

#include <memory>
#include <optional>

#include "display/container.h"
#include "display/motion.h"

namespace display {

// A view of content that is larger than it: a list, a strip, a carousel of pages or a map. Fingers
// drag and fling it, and what lies inside keeps its taps: once a finger drags, whatever it touched
// hears `Cancelled`, so nothing in a list has to tell a tap from a drag. A touch while it moves
// stops it and means nothing else.
//
// One scroller may stand inside another, such as lists on the pages of a carousel: the direction in
// which a finger sets out decides which of them it moves.
class Scroller : public Container {
 public:
  enum class Way { Vertical, Horizontal, Free };

  Scroller(double width, double height, Way way = Way::Vertical);
  ~Scroller() override;

  Way way() const { return way_; }

  // What scrolls: children go in here. The range reaches as far as they do, also when they move.
  Container& content() { return content_; }
  void setContentSize(double width, double height);  // sets the range, wherever the children are

  void setElastic(bool elastic);  // true at first: gives way beyond the edges, and springs back
  // Where more lies above or below the view, what shows fades over this length towards that edge.
  void setFade(double length);
  void setPage(double length);  // comes to rest on multiples of it only; 0 for anywhere
  std::size_t page() const;     // the nearest page, counted from 0

  Point position() const { return position_; }  // the place of the content at the view's corner
  Point limit() const;                          // the farthest position
  void setPosition(Point position);             // at once; kept within the range
  // A finger that drags it goes first: then nothing happens.
  void scrollTo(Point position, Duration time, Curve curve = curves::easeOut);
  void scrollToPage(std::size_t page, Duration time);
  bool moving() const;  // dragged, flung, or on its way to a place

  platform::Signal<> scrolled;  // the position has changed, in whatever way
  platform::Signal<> rested;    // a motion is over

  void setWidth(double width) override;  // sets the view's width, not the content's
  void setHeight(double height) override;
  DisplayObject* hit(Point own) override;
  void onTouch(TouchEvent& event) override;
  void draw(Painter& painter) const override;

 protected:
  virtual void onScrolled() {}  // the position or the view has changed; comes before the signal
  void onRemoved() override;

 private:
  class Inertia;
  bool scrolls(double Point::*axis) const;
  Point resting(Point position) const;  // the nearest position where it may stay
  void place(Point position);
  void drawFading(Painter& painter) const;

  const Way way_;
  Container& content_;
  Point position_;
  std::optional<Point> size_;
  double page_ = 0;
  double fade_ = 0;
  bool elastic_ = true;
  const std::unique_ptr<Inertia> inertia_;
};

}  // namespace display
