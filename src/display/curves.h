#pragma once

#include <functional>

namespace display {

// Turns the part of the time gone by into the part of the way, both from 0 to 1.
using Curve = std::function<double(double)>;

namespace curves {

double linear(double t);
double easeIn(double t);  // cubic, as are the next two
double easeOut(double t);
double easeInOut(double t);
double easeInBack(double t);
double easeOutBack(double t);  // overshoots a little and settles
double easeOutElastic(double t);

}  // namespace curves
}  // namespace display
