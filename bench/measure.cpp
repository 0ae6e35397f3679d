/*
 * Measures frames in processor time and counts this thread's heap requests, by replacing the
 * program's global `new` and `delete`.
 */
#include "measure.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cstdlib>
#include <new>
#include <time.h>

namespace {

thread_local std::size_t allocated = 0;

double milliseconds(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double middle(std::vector<double>& times) {
  // `times` must hold at least one entry and is left reordered. An even number gives the upper
  // middle: of 100 times, the 51st smallest.
  std::ranges::nth_element(times, times.begin() + times.size() / 2);
  return times[times.size() / 2];
}

}  // namespace

void* operator new(std::size_t size) {
  ++allocated;
  // `malloc(0)` may return null, which would pass for a failure here, so an empty request takes
  // one byte.
  if (void* memory = std::malloc(std::max(size, std::size_t(1)))) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
  std::free(memory);
}

std::size_t allocations() {
  return allocated;
}

FrameTime measureFrames(int count, const std::function<void()>& paint,
                        const std::function<void()>& submit) {
  std::vector<double> painting, filling;
  for (int i = 0; i < count; ++i) {
    const double begin = milliseconds(CLOCK_THREAD_CPUTIME_ID);
    paint();
    painting.push_back(milliseconds(CLOCK_THREAD_CPUTIME_ID) - begin);
    const double painted = milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    submit();
    // Waits until the drawing is done; work still pending would otherwise miss the process clock.
    glFinish();
    filling.push_back(milliseconds(CLOCK_PROCESS_CPUTIME_ID) - painted);
  }
  return {middle(painting), middle(filling)};
}
