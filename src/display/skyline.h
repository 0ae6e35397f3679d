#pragma once

#include <vector>

namespace display {

// Finds room on a square for one rectangle after the other, each as low as it can lie on those
// before it.
class Skyline {
 public:
  explicit Skyline(int side) : side_(side) { clear(); }
  void clear();
  bool put(int width, int height, int& x, int& y);

 private:
  struct Step {
    int x, y, width;
  };
  int side_;
  std::vector<Step> steps_;  // from left to right
};

}  // namespace display
