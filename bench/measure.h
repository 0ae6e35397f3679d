#pragma once

#include <cstddef>
#include <functional>
#include <vector>

// What this thread has asked of the heap with `new` so far. The graphics driver's own threads and
// its `malloc` don't count.
std::size_t allocations();

// What a frame takes, in milliseconds of processor time: to put it together on this thread, and
// then for the software rasteriser, which stands in for a phone's graphics unit, to draw it on all
// its threads.
struct FrameTime {
  double painting = 0;
  double filling = 0;
};

// Draws that many frames and gives the middle ones of their times, which the machine's other work
// hardly touches. `submit` hands the frame to the current GL context.
FrameTime measureFrames(int count, const std::function<void()>& paint,
                        const std::function<void()>& submit);
