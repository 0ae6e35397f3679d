#pragma once

#include <GLES3/gl3.h>

// From now on the present client's frames are made up as ever, but the software that draws them
// leaves out the pixels, since nobody will look at them. They would cost more than all the rest.
inline void drawNoPixels() {
  glEnable(GL_RASTERIZER_DISCARD);
}
