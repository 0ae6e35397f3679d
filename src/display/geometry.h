#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace display {

using Rgb = std::uint32_t;  // 0xRRGGBB
inline constexpr Rgb WHITE = 0xFFFFFF;

struct Point {
  double x = 0;
  double y = 0;
  friend bool operator==(const Point&, const Point&) = default;
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
};

inline double length(Point way) {
  return std::hypot(way.x, way.y);
}

struct Rect {
  double x = 0;
  double y = 0;
  double width = 0;
  double height = 0;

  double right() const { return x + width; }
  double bottom() const { return y + height; }
  bool empty() const { return width <= 0 || height <= 0; }
  bool contains(Point p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < bottom(); }
  Rect united(const Rect& other) const;
  Rect intersected(const Rect& other) const;
  friend bool operator==(const Rect&, const Rect&) = default;
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
  double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  Rect bounds(const Rect& rect) const;          // the upright rectangle around the turned one
  Matrix operator*(const Matrix& inner) const;  // inner first, then this
  Matrix inverted() const;                      // all zeros where a side has no length
  bool upright() const { return b == 0 && c == 0; }
};

}  // namespace display
