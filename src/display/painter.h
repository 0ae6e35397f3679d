#pragma once

#include <functional>
#include <memory>

#include "display/geometry.h"
#include "display/texture.h"

namespace display {

class Filter;

// What an object hands down to everything inside it.
struct Look {
  Matrix matrix;
  double alpha = 1;
  double grey = 0;        // 1 takes all colour away
  bool additive = false;  // light that is added to what lies below
};

// Takes the quads of one frame, in the coordinates of the object that is drawing, bottom to top.
class Painter {
 public:
  virtual ~Painter() = default;

  // The whole picture, transparent borders included, laid into `place`.
  void picture(const Texture& texture, const Rect& place, Rgb tint = WHITE);
  // Only `part` of it, in points of the picture.
  void part(const Texture& texture, const Rect& part, const Rect& place, Rgb tint = WHITE);
  virtual void fill(const Rect& place, Rgb colour) = 0;

  const Look& look() const { return look_; }
  // The part of the window, in its pixels, outside of which nothing shows.
  const Rect& view() const { return view_; }
  bool shows(const Rect& place) const;
  // Calls `seen` before the frame ends if the player sees any of this place: it lies in the view,
  // and nothing opaque is drawn over all of it. That is how an animation learns that it may rest.
  virtual void ifSeen(const Rect& place, std::function<void()> seen);
  // Has an object that takes this place drawn through a filter. A painter that knows no filters
  // draws it as it is.
  virtual void through(const std::shared_ptr<Filter>& filter, const Rect& place,
                       const std::function<void()>& draw);

  class Inside;
  class Clip;

 protected:
  // `pixels` is a part of the texture's sheet. What lies outside the view is the painter's to cut.
  virtual void quad(const Texture& texture, const Rect& pixels, const Rect& place, Rgb tint) = 0;

  Look look_;
  Rect view_;
};

// Enters an object's coordinates and look for as long as it lives.
class Painter::Inside {
 public:
  Inside(Painter& painter, const Matrix& matrix, double alpha, double grey, bool additive);
  ~Inside() { painter_.look_ = outer_; }
  Inside(const Inside&) = delete;
  Inside& operator=(const Inside&) = delete;

 private:
  Painter& painter_;
  const Look outer_;
};

// Narrows the view to an area of the object's coordinates for as long as it lives. In a turned
// object that is the upright rectangle around the area.
class Painter::Clip {
 public:
  Clip(Painter& painter, const Rect& area);
  ~Clip() { painter_.view_ = outer_; }
  Clip(const Clip&) = delete;
  Clip& operator=(const Clip&) = delete;

 private:
  Painter& painter_;
  const Rect outer_;
};

}  // namespace display
