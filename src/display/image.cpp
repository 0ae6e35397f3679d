/*
 * The objects here keep a texture or a colour and a size, and hand rectangles to the painter when
 * they are drawn. Setters that change the look call redraw(). Textures pass through
 * orPlaceholder() first, so the drawing code needs no check for a missing one.
 */
#include "display/image.h"

#include <cmath>

#include "display/painter.h"

namespace display {
namespace {

Texture orPlaceholder(Texture texture) {
  return texture ? std::move(texture) : placeholder();
}

}  // namespace

// The size is read from texture_, not from the parameter, which has been moved from by then. It
// stays when setTexture() brings a picture of another size.
Image::Image(Texture texture)
    : texture_(orPlaceholder(std::move(texture))),
      width_(texture_.width),
      height_(texture_.height) {}

void Image::setTexture(Texture texture) {
  texture_ = orPlaceholder(std::move(texture));
  redraw();
}

void Image::setTint(Rgb tint) {
  if (std::exchange(tint_, tint) != tint) redraw();
}

void Image::setShown(double across, double down) {
  across_ = std::clamp(across, 0.0, 1.0);
  down_ = std::clamp(down, 0.0, 1.0);
  redraw();
}

Rect Image::extent() const {
  return {0, 0, width_ * across_, height_ * down_};
}

DisplayObject* Image::hit(Point own) {
  // From the object's points to the texture's, since `content` is measured in those: if a texture
  // 50 wide has replaced one 100 wide, a touch at 80 is looked up at 40.
  const Point inPicture{own.x * texture_.width / width_, own.y * texture_.height / height_};
  if (!borderTouchable_ && !texture_.content.contains(inPicture)) return nullptr;
  return DisplayObject::hit(own);
}

void Image::draw(Painter& painter) const {
  // The source and the target are cut by the same share, so the visible part keeps its scale.
  painter.part(texture_, {0, 0, texture_.width * across_, texture_.height * down_}, extent(),
               tint_);
}

void Boxed::setWidth(double width) {
  width_ = std::max(width, 0.0);
  redraw();
}

void Boxed::setHeight(double height) {
  height_ = std::max(height, 0.0);
  redraw();
}

// A centre that reaches beyond the picture is cut to it. left_ and top_ must be set before right_
// and bottom_, which use them as lower limits; the order of declaration in the class ensures that.
NineSlice::NineSlice(Texture texture, const Rect& centre)
    : Boxed(0, 0),
      texture_(orPlaceholder(std::move(texture))),
      left_(std::clamp(centre.x, 0.0, texture_.width)),
      top_(std::clamp(centre.y, 0.0, texture_.height)),
      right_(std::clamp(centre.right(), left_, texture_.width)),
      bottom_(std::clamp(centre.bottom(), top_, texture_.height)) {
  width_ = texture_.width;
  height_ = texture_.height;
}

void NineSlice::draw(Painter& painter) const {
  const double borderRight = texture_.width - right_, borderBottom = texture_.height - bottom_;
  const auto room = [](double length, double borders) {
    // Borders of 0 never reach the division, as a length isn't negative.
    return length < borders ? length / borders : 1;
  };
  // One factor for both ways, so that round corners stay round.
  const double shrink =
      std::min(room(width_, left_ + borderRight), room(height_, top_ + borderBottom));
  const double fromX[] = {0, left_, right_, texture_.width};
  const double fromY[] = {0, top_, bottom_, texture_.height};
  const double toX[] = {0, left_ * shrink, width_ - borderRight * shrink, width_};
  const double toY[] = {0, top_ * shrink, height_ - borderBottom * shrink, height_};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect place{toX[column], toY[row], toX[column + 1] - toX[column],
                       toY[row + 1] - toY[row]};
      // Left out are borders of no width and a centre that has no room: borders of 20 and 20 in a
      // width of 30 shrink by 0.75 to 15 each, and the middle column gets 0.
      if (place.empty()) continue;
      painter.part(texture_,
                   {fromX[column], fromY[row], fromX[column + 1] - fromX[column],
                    fromY[row + 1] - fromY[row]},
                   place);
    }
  }
}

Tiled::Tiled(Texture texture, double width, double height, double tileScale)
    : Boxed(width, height), texture_(orPlaceholder(std::move(texture))), tileScale_(tileScale) {}

void Tiled::draw(Painter& painter) const {
  const double width = texture_.width * tileScale_, height = texture_.height * tileScale_;
  // Tiles without a size would mean dividing by zero below.
  if (width <= 0 || height <= 0) return;
  // The painter's view, brought into own coordinates, limits the loops to tiles that can be seen:
  // with tiles 50 wide and a view from 130 on, they begin at column 2, at 100. A matrix without an
  // inverse leaves nothing to draw.
  const Rect seen = painter.look().matrix.inverted().bounds(painter.view()).intersected(extent());
  for (double row = std::floor(seen.y / height); row * height < seen.bottom(); ++row) {
    for (double column = std::floor(seen.x / width); column * width < seen.right(); ++column) {
      const Rect place = Rect{column * width, row * height, width, height}.intersected(extent());
      // A tile cut by the box shows only that part of the picture: 20 points of room at a scale of
      // 0.5 take 40 points from it.
      painter.part(texture_, {0, 0, place.width / tileScale_, place.height / tileScale_}, place);
    }
  }
}

void Quad::draw(Painter& painter) const {
  painter.fill(extent(), colour_);
}

void QuadBatch::add(Texture texture, const Rect& place, Rgb tint) {
  // The first piece replaces the empty extent, since uniting with that would always draw in the
  // corner at 0, 0.
  extent_ = pieces_.empty() ? place : extent_.united(place);
  pieces_.push_back({orPlaceholder(std::move(texture)), place, tint});
  redraw();
}

void QuadBatch::clear() {
  pieces_.clear();
  extent_ = {};
  redraw();
}

void QuadBatch::draw(Painter& painter) const {
  for (const Piece& piece : pieces_) painter.picture(piece.texture, piece.place, piece.tint);
}

}  // namespace display
