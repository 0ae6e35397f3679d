#pragma once

#include <cstddef>
#include <memory>

#include "display/painter.h"
#include "platform/bitmap.h"

namespace display {

// Draws frames with OpenGL ES 3. All pictures and letters stand on the layers of one texture array,
// so that a whole screen goes out in two calls: one for the large opaque areas, one for the rest.
// What those areas cover isn't drawn. An object with a filter takes calls of its own. Needs
// a current context for as long as it lives.
class Renderer {
 public:
  Renderer();
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;

  // A frame of this size in device pixels, cleared to black; the painter is good until `end`.
  Painter& begin(int width, int height);
  // Turns what was painted into quads and brings their pictures. `end` does so too: this is for
  // measuring that work apart from the drawing.
  void arrange();
  void end();
  platform::Bitmap capture() const;  // the frame last drawn, until the window presents it

  struct Counts {
    std::size_t drawCalls = 0;
    std::size_t quads = 0;
    std::size_t uploads = 0;  // sheets brought to the graphics memory in this frame
    std::size_t layers = 0;   // layers of the texture array, 16 MB each
    double pixels = 0;        // filled by upright quads, each as often as it is drawn over
  };
  const Counts& counts() const;  // those of the frame last drawn

 private:
  class Frame;
  std::unique_ptr<Frame> frame_;
};

}  // namespace display
