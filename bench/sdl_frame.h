#pragma once

#include <SDL.h>
#include <vector>

#include "display/painter.h"
#include "measure.h"

// Keeps the quads of a frame to draw them again with SDL's own renderer, for comparison. It has the
// pictures on common textures, too.
class SdlFrame final : public display::Painter {
 public:
  SdlFrame(int width, int height);
  void fill(const display::Rect&, display::Rgb) override {}
  FrameTime measure(int frames) const;  // in a window of its own: none of ours may be open

 private:
  struct Quad {
    std::shared_ptr<const display::Sheet> sheet;
    SDL_Rect view;
    SDL_Vertex corners[4];  // with places on the sheet, in pixels
  };
  void quad(const display::Texture& texture, const display::Rect& pixels,
            const display::Rect& place, display::Rgb tint) override;

  std::vector<Quad> quads_;
};
