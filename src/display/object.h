#pragma once

#include <memory>
#include <string>

#include "display/geometry.h"
#include "display/touch.h"
#include "display/watch.h"
#include "platform/signal.h"

namespace display {

class Container;
class Filter;
class Painter;
class Stage;

// Anything that stands on the stage. Its place is that of its pivot in its parent; sizes are the
// extents of what it shows, in the parent's points.
class DisplayObject : public Watched {
 public:
  DisplayObject() { ++alive_; }
  virtual ~DisplayObject();
  static std::size_t alive() { return alive_; }  // counts objects on the stage and off it

  double x() const { return x_; }
  double y() const { return y_; }
  double scaleX() const { return scaleX_; }
  double scaleY() const { return scaleY_; }
  double rotation() const { return rotation_; }  // radians, clockwise, from -pi to pi
  Point pivot() const { return pivot_; }
  double alpha() const { return alpha_; }
  bool visible() const { return visible_; }
  bool touchable() const { return touchable_; }
  double grey() const { return grey_; }

  void setX(double x) { moveTo(x, y_); }
  void setY(double y) { moveTo(x_, y); }
  void moveTo(double x, double y);
  void setScaleX(double scale) { change(scaleX_, scale); }
  void setScaleY(double scale) { change(scaleY_, scale); }
  void setScale(double scale);
  void setRotation(double radians);
  void setPivot(double x, double y);
  void setAlpha(double alpha) { change(alpha_, std::clamp(alpha, 0.0, 1.0)); }
  void setVisible(bool visible);
  void setTouchable(bool touchable) { touchable_ = touchable; }  // also holds for all inside
  void setGrey(double grey) { change(grey_, std::clamp(grey, 0.0, 1.0)); }
  void setAdditive(bool additive) { change(additive_, additive); }
  // Shows the object and all inside through a filter, or as it is with none. A filter serves one
  // object at a time, and leaves the one before.
  void setFilter(std::shared_ptr<Filter> filter);
  const std::shared_ptr<Filter>& filter() const { return filter_; }

  // Extents of all content, hidden parts included. Setting a size scales the object to it, if there
  // is anything to scale; texts, frames and plain colours take it as their box instead.
  double width() const { return bounds().width; }
  double height() const { return bounds().height; }
  virtual void setWidth(double width);
  virtual void setHeight(double height);
  void resize(double width, double height);
  Rect bounds() const { return boundsThrough(matrix()); }  // in the parent's coordinates
  Rect boundsIn(const DisplayObject& other) const;         // both must be on one tree
  virtual Rect extent() const { return {}; }               // in its own coordinates

  Matrix matrix() const;       // own coordinates to the parent's
  Matrix stageMatrix() const;  // own coordinates to those that the tree's root stands in
  Point toStage(Point own) const { return stageMatrix().apply(own); }
  Point fromStage(Point point) const { return stageMatrix().inverted().apply(point); }

  Container* parent() const { return parent_; }
  Stage* stage() const { return stage_; }              // none while off the stage
  bool isInside(const DisplayObject& ancestor) const;  // an object is inside itself
  bool isShown() const;  // on the stage, with nothing hidden from it upwards
  // Off the tree. An object that its parent owned is freed at the end of the turn, so that code
  // which runs inside it may go on.
  void removeFromParent();

  const std::string& name() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }

  // Sent once when the object, or a container around it, comes onto a stage or leaves it. Not sent
  // when it only moves to another place on the same stage, nor when it is destroyed.
  platform::Signal<> added;
  platform::Signal<> removed;
  platform::Signal<TouchEvent&> touched;

  // The touch that ends the player's typing does nothing else, unless it lands on one of these.
  virtual bool actsWhileTyping() const { return false; }
  // What a tap on it or on anything inside is about, if it says so, such as a price: the second
  // touch of a double tap isn't meant for another subject either.
  virtual std::string subject() const { return {}; }
  // The topmost object at this place that takes touches; `own` is in its own coordinates.
  virtual DisplayObject* hit(Point own);
  virtual void draw(Painter& painter) const = 0;  // in its own coordinates
  void drawInPlace(Painter& painter) const;  // in the parent's coordinates, unless it is hidden
  virtual void onTouch(TouchEvent& event) { touched(event); }

 protected:
  virtual void onAdded() {}
  virtual void onRemoved() {}
  virtual void onMoved() {}  // it has moved in its parent
  // The upright rectangle around its content, seen through that matrix.
  virtual Rect boundsThrough(const Matrix& matrix) const { return matrix.bounds(extent()); }
  void redraw() const;  // what it shows has changed, or its extent

 private:
  friend class Container;
  friend class Filter;
  friend class Stage;

  template <class T>
  void change(T& field, T value) {
    if (field == value) return;
    field = value;
    redraw();
  }

  double scaleFor(double wanted, double& scale, double (DisplayObject::*size)() const) const;

  inline static std::size_t alive_ = 0;
  Container* parent_ = nullptr;
  Stage* stage_ = nullptr;
  bool owned_ = false;      // the parent owns it
  bool toldAdded_ = false;  // the last notice was that it came onto a stage
  bool visible_ = true;
  bool touchable_ = true;
  bool additive_ = false;
  double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, alpha_ = 1, grey_ = 0;
  Point pivot_;
  std::shared_ptr<Filter> filter_;
  std::string name_;
};

}  // namespace display
