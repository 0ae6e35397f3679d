#pragma once

#include <vector>

#include "display/object.h"
#include "display/texture.h"

namespace display {

// Wherever one of these is given no texture, it shows the placeholder.

// A picture at its own size, or scaled to the one that it is given.
class Image : public DisplayObject {
 public:
  explicit Image(Texture texture = {});

  void setTexture(Texture texture);  // fills the place of the one before, whatever its size
  const Texture& texture() const { return texture_; }
  void setTint(Rgb tint);
  Rgb tint() const { return tint_; }
  // Only the left and the upper part, from 0 to 1: the rest is cut off, not squeezed in.
  void setShown(double across, double down);
  // Whether touches count on the transparent border that the packer cut off, as they do at first.
  void setBorderTouchable(bool touchable) { borderTouchable_ = touchable; }

  Rect extent() const override;
  DisplayObject* hit(Point own) override;
  void draw(Painter& painter) const override;

 private:
  Texture texture_;
  double width_, height_;
  double across_ = 1, down_ = 1;
  Rgb tint_ = WHITE;
  bool borderTouchable_ = true;
};

// Has a box: a size that it is given is the box's, and its scale stays.
class Boxed : public DisplayObject {
 public:
  void setWidth(double width) override;
  void setHeight(double height) override;
  Rect extent() const override { return {0, 0, width_, height_}; }

 protected:
  Boxed(double width, double height) : width_(width), height_(height) {}

  double width_, height_;
};

// A frame: the picture's corners keep their size, its sides stretch one way, its centre both ways.
// One that is too small for its corners shrinks them.
class NineSlice : public Boxed {
 public:
  NineSlice(Texture texture, const Rect& centre);  // `centre` is in points of the picture
  void draw(Painter& painter) const override;

 private:
  const Texture texture_;
  double left_, top_, right_, bottom_;  // where the centre begins and ends
};

// A picture laid side by side from the upper left corner on; the last ones are cut.
class Tiled : public Boxed {
 public:
  Tiled(Texture texture, double width, double height, double tileScale = 1);
  void draw(Painter& painter) const override;

 private:
  const Texture texture_;
  const double tileScale_;
};

// One colour. Takes touches even when it is quite transparent.
class Quad : public Boxed {
 public:
  Quad(double width, double height, Rgb colour = WHITE) : Boxed(width, height), colour_(colour) {}
  void draw(Painter& painter) const override;

 private:
  const Rgb colour_;
};

// Any number of pictures as one object, the later ones above the earlier ones.
class QuadBatch : public DisplayObject {
 public:
  void add(Texture texture, const Rect& place, Rgb tint = WHITE);
  void clear();
  Rect extent() const override { return extent_; }
  void draw(Painter& painter) const override;

 private:
  struct Piece {
    Texture texture;
    Rect place;
    Rgb tint;
  };
  std::vector<Piece> pieces_;
  Rect extent_;
};

}  // namespace display
