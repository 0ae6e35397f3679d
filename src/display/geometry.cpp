/*
 * Rectangle and matrix arithmetic without any state. Matrix::bounds() carries a rectangle through
 * a matrix, and with inverted() it leads back from outer to own coordinates.
 */
#include "display/geometry.h"

namespace display {

// An empty rectangle still counts with its corner: one at 0, 0 stretches the result to there.
Rect Rect::united(const Rect& other) const {
  const double left = std::min(x, other.x);
  const double top = std::min(y, other.y);
  return {left, top, std::max(right(), other.right()) - left,
          std::max(bottom(), other.bottom()) - top};
}

// Rectangles that don't meet give a size of 0, never a negative one: from 0 to 10 and from 20 to
// 30 give x 20, width 0.
Rect Rect::intersected(const Rect& other) const {
  const double left = std::max(x, other.x);
  const double top = std::max(y, other.y);
  return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
          std::max(0.0, std::min(bottom(), other.bottom()) - top)};
}

Rect Matrix::bounds(const Rect& r) const {
  // Without turning, two corners are enough. A negative scale swaps them: a = -1 takes 0 to 10
  // into -10 to 0, hence min and abs.
  if (upright()) {
    const double x0 = a * r.x + tx, x1 = a * r.right() + tx;
    const double y0 = d * r.y + ty, y1 = d * r.bottom() + ty;
    return {std::min(x0, x1), std::min(y0, y1), std::abs(x1 - x0), std::abs(y1 - y0)};
  }
  const Point p[] = {apply({r.x, r.y}), apply({r.right(), r.y}), apply({r.x, r.bottom()}),
                     apply({r.right(), r.bottom()})};
  const auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
  const auto [top, bottom] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
  return {left, top, right - left, bottom - top};
}

Matrix Matrix::operator*(const Matrix& m) const {
  return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
          b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
}

Matrix Matrix::inverted() const {
  const double area = a * d - b * c;
  // Avoids dividing by zero; every point then goes to 0, 0.
  if (area == 0) return {0, 0, 0, 0, 0, 0};
  return {
      d / area, -b / area, -c / area, a / area, (c * ty - d * tx) / area, (b * tx - a * ty) / area};
}

}  // namespace display
