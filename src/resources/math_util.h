#pragma once

#include <vector>

#include "display/geometry.h"

// Geometry in whole degrees. Halves are rounded up.
namespace resources::MathUtil {

using display::Point;
using display::Rect;

inline constexpr Point ORIGIN{};

double angleToRadian(double degrees);
int toUAngle(int degrees);  // from 0 to 359
double cos(int degrees);
double sin(int degrees);
int getAngle(double x1, double y1, double x2, double y2);  // from the first point to the second
int getTwoPointAngle(const Point& from, const Point& to);
int getCrossAngle(int from, int to);  // the shortest turn

Rect& toIntRect(Rect& rect);
double clamp(double value, double low, double high);
double getDistance(double x1, double y1, double x2, double y2);
double getTwoPointDistance(const Point& from, const Point& to);
Point rotate(double x, double y, int degrees, double originX = 0, double originY = 0);
void transformRect(Point& first, Point& second, Point& third, Point& fourth, double x, double y);

// Circles of this radius side by side on the way from one point towards another: where their
// middles are, and where the last one's is.
std::vector<Point> cutTwoPoint(const Point& from, const Point& to, double radius);
Point getLastInsertPoint(const Point& from, const Point& to, double radius);

int random(int low, int high);  // both ends come half as often as the numbers between
inline bool randomBoolean() {
  return random(0, 1) == 0;
}
template <class Value>
const Value& randomAtArray(const std::vector<Value>& values) {
  return values.at(random(0, static_cast<int>(values.size()) - 1));
}

}  // namespace resources::MathUtil
