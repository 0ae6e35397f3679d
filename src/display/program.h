#pragma once

#include <string>

namespace display {

// What the graphics chip does for each pixel of a quad: a fragment shader in the language of OpenGL
// ES 3. It may read what the quads hand over:
//
//   in highp vec2 place;          // in the texture, whose sides go from 0 to 1
//   flat in highp float layer;    // of the texture array
//   flat in mediump vec4 colour;  // the tint, by which the pixel is multiplied
//   flat in mediump float grey;   // 1 takes all colour away
class Program {
 public:
  explicit Program(const std::string& fragmentShader);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  // False, with a line in the log, where the driver refuses it.
  explicit operator bool() const { return id_ != 0; }
  void use(int width, int height) const;  // draws on a window or texture of this size
  int find(const char* uniform) const;

 private:
  unsigned id_;
  int window_ = -1;
};

}  // namespace display
