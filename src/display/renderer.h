#pragma once

#include <cstddef>
#include <memory>

#include "display/painter.h"
#include "platform/bitmap.h"

namespace display {

// Draws frames with OpenGL ES 3. All pictures and letters stand on the layers of one texture array,
// so that a whole screen goes out in a few calls; when the layers are full, the one longest unused
// makes room. Needs a current context for as long as it lives.
class Renderer {
 public:
  Renderer();
  ~Renderer();
  Renderer(const Renderer&) = delete;
  Renderer& operator=(const Renderer&) = delete;

  // A frame of this size in device pixels, cleared to black; the painter is good until `end`.
  Painter& begin(int width, int height);
  void end();
  platform::Bitmap capture() const;  // the frame last drawn, until the window presents it
  // Between frames: takes the graphics memory that the game will need. That costs a moment, which
  // would otherwise fall on whichever window first needs it.
  void makeRoom();

  struct Counts {
    std::size_t drawCalls = 0;
    std::size_t quads = 0;
    std::size_t uploads = 0;  // sheets brought to the graphics memory in this frame
    std::size_t layersInUse = 0;
  };
  const Counts& counts() const;  // of the frame last drawn

 private:
  class Frame;
  std::unique_ptr<Frame> frame_;
};

}  // namespace display
