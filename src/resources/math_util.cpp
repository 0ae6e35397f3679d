/*
 * Works out angles, distances, rotations and evenly spaced points in the plane, and draws random
 * numbers from one generator that its callers share. Unqualified round, cos and sin mean the
 * functions defined here, which hide the standard ones: the first has its own rule for halves, the
 * other two take whole degrees.
 */
#include "resources/math_util.h"

#include <cmath>
#include <numbers>
#include <random>

namespace resources::MathUtil {
namespace {

double round(double value) {
  // Unlike std::round, this takes -2.5 to -2 and not to -3.
  return std::floor(value + 0.5);
}

int oneTurn(int degrees) {
  // At most one turn is added or taken off, which is enough for angles from -360 to 719.
  return degrees < 0 ? degrees + 360 : degrees >= 360 ? degrees - 360 : degrees;
}

}  // namespace

double angleToRadian(double degrees) {
  return degrees * std::numbers::pi / 180;
}

int toUAngle(int degrees) {
  // The remainder has the sign of the dividend: -30 stays -30 here and becomes 330 below.
  const int rest = degrees % 360;
  return rest < 0 ? rest + 360 : rest;
}

double cos(int degrees) {
  return std::cos(angleToRadian(toUAngle(degrees)));
}
double sin(int degrees) {
  return std::sin(angleToRadian(toUAngle(degrees)));
}

int getAngle(double x1, double y1, double x2, double y2) {
  return static_cast<int>(round(std::atan2(y2 - y1, x2 - x1) * 180 / std::numbers::pi));
}

int getTwoPointAngle(const Point& from, const Point& to) {
  return getAngle(from.x, from.y, to.x, to.y);
}

int getCrossAngle(int from, int to) {
  // From 350 to 10 the difference is -340, which becomes a turn of 20. A half turn keeps its sign.
  const int turn = oneTurn(to) - oneTurn(from);
  if (turn > 180) return turn - 360;
  return turn < -180 ? turn + 360 : turn;
}

Rect& toIntRect(Rect& rect) {
  return rect = {round(rect.x), round(rect.y), round(rect.width), round(rect.height)};
}

double clamp(double value, double low, double high) {
  return value < low ? low : value > high ? high : value;
}

double getDistance(double x1, double y1, double x2, double y2) {
  return std::hypot(x2 - x1, y2 - y1);
}

double getTwoPointDistance(const Point& from, const Point& to) {
  return getDistance(from.x, from.y, to.x, to.y);
}

Point rotate(double x, double y, int degrees, double originX, double originY) {
  const double across = cos(degrees), down = sin(degrees);
  // The products are rounded before the origin is added, so a fractional origin keeps its
  // fraction.
  return {round(x * across) - round(y * down) + originX,
          round(x * down) + round(y * across) + originY};
}

void transformRect(Point& first, Point& second, Point& third, Point& fourth, double x, double y) {
  for (Point* point : {&first, &second, &third, &fourth}) {
    point->x += x;
    point->y += y;
  }
}

std::vector<Point> cutTwoPoint(const Point& from, const Point& to, double radius) {
  std::vector<Point> points{from};
  const double step = 2 * radius, distance = getTwoPointDistance(from, to);
  if (step <= 0 || distance <= step) return points;
  const int angle = getTwoPointAngle(from, to);
  const double x = round(step * cos(angle)), y = round(step * sin(angle));
  // With a radius of 5 and a distance of 25, the step is 10 and ceil gives 3: the starting point
  // and two more.
  for (auto left = static_cast<int>(std::ceil(distance / step)); left > 1; --left)
    points.push_back({points.back().x + x, points.back().y + y});
  return points;
}

Point getLastInsertPoint(const Point& from, const Point& to, double radius) {
  const double step = 2 * radius, distance = getTwoPointDistance(from, to);
  if (step <= 0 || distance <= step) return from;
  const int angle = getTwoPointAngle(from, to);
  // Nothing is rounded here, so on a slant the result can differ from cutTwoPoint's last point: at
  // 45 degrees, a step of 10 moves x by 7 there and by about 7.07 here.
  const double covered = (std::ceil(distance / step) - 1) * step;
  return {from.x + covered * cos(angle), from.y + covered * sin(angle)};
}

int random(int low, int high) {
  static std::minstd_rand numbers{std::random_device{}()};
  return static_cast<int>(round(std::uniform_real_distribution<>()(numbers) * (high - low))) + low;
}

}  // namespace resources::MathUtil
