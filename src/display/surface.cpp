/*
 * Holds an OpenGL texture that shaders can read and that can be drawn into. The constructors all
 * allocate through the first one; the others then upload pixels, with a packed picture's borders
 * restored beforehand. A framebuffer is made only at the first `select`, so a surface that is only
 * read has none.
 */
#include "display/surface.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cmath>

#include "platform/log.h"

namespace display {
namespace {

// The whole picture, with the transparent borders that the packer has cut off.
platform::Bitmap unpacked(const Texture& picture) {
  // An area 100 pixels wide for content 50 points wide gives 2, so a picture of 60 points becomes
  // 120 pixels wide.
  const double across = picture.area.width / picture.content.width;  // pixels a point
  const double down = picture.area.height / picture.content.height;
  platform::Bitmap whole{
      int(std::lround(picture.width * across)), int(std::lround(picture.height * down)), {}};
  // The new bytes are zero, which leaves the borders transparent around the copied rows.
  whole.rgba.resize(std::size_t(whole.width) * whole.height * 4);
  const platform::Bitmap sheet = picture.sheet->pixels();
  const int left = int(picture.content.x * across), top = int(picture.content.y * down);
  // Rounding may set the content a pixel too far right or down; the limit keeps the copy within
  // the picture.
  const int columns = std::min(int(picture.area.width), whole.width - left);
  const int rows = std::min(int(picture.area.height), whole.height - top);
  const auto at = [](const platform::Bitmap& bitmap, int x, int y) {
    return (std::size_t(y) * bitmap.width + x) * 4;
  };
  for (int row = 0; row < rows; ++row)
    std::copy_n(&sheet.rgba[at(sheet, int(picture.area.x), int(picture.area.y) + row)],
                std::size_t(columns) * 4, &whole.rgba[at(whole, left, top + row)]);
  return whole;
}

}  // namespace

Surface::Surface(int width, int height, Reading reading) : width_(width), height_(height) {
  ++held_;
  glGetError();  // clears an older error
  glGenTextures(1, &texture_);
  glBindTexture(GL_TEXTURE_2D, texture_);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  if (const GLenum error = glGetError(); error != GL_NO_ERROR)
    platform::log("The graphics memory has no room for a filter: error ", error);
  const GLint beyond = reading == Reading::Repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  const GLint between = reading == Reading::Nearest ? GL_NEAREST : GL_LINEAR;
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, side, beyond);
  for (const GLenum size : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, size, between);
}

Surface::Surface(const platform::Bitmap& bitmap, Reading reading)
    : Surface(bitmap.width, bitmap.height, reading) {
  // Writes to the texture that the first constructor has left bound.
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  bitmap.rgba.data());
}

Surface::Surface(const Texture& picture, Reading reading) : Surface(unpacked(picture), reading) {}

Surface::~Surface() {
  --held_;
  // OpenGL ignores the name 0, so a surface that was never selected needs no check.
  glDeleteFramebuffers(1, &framebuffer_);
  glDeleteTextures(1, &texture_);
}

void Surface::select() {
  const bool first = framebuffer_ == 0;
  if (first) glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glViewport(0, 0, width_, height_);
  // Only the first selection clears, as new storage has undefined content; this also wipes
  // uploaded pixels. Later ones keep what was drawn.
  if (!first) return;
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
  clear();
}

// Acts on whichever framebuffer is bound, so `select` must come first.
void Surface::clear() {
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
}

// The uniform is set in the program in use, which must therefore be chosen before; `unit` stays
// the active one afterwards.
void Surface::bind(int unit, int sampler) const {
  glActiveTexture(GL_TEXTURE0 + GLenum(unit));
  glBindTexture(GL_TEXTURE_2D, texture_);
  glUniform1i(sampler, unit);
}

}  // namespace display
