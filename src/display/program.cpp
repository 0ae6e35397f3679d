/*
 * Links the shared vertex shader with a caller's fragment shader and makes the pair current for
 * drawing. An id of 0 marks a failed link. `use` comes before each draw, since it also sets the
 * size by which corners are scaled.
 */
#include "display/program.h"

#include <GLES3/gl3.h>
#include <utility>

#include "platform/log.h"

namespace display {
namespace {

// In a window 1080 wide, x = 540 lands at 0; y is flipped, so 0 is the top. A `look.z` of 0 zeroes
// only alpha, so premultiplied blending adds light.
constexpr const char* VERTEX_SHADER = R"(
layout(location = 0) in vec4 corner;
layout(location = 1) in vec4 tint;
layout(location = 2) in vec4 look;
uniform vec2 window;
out highp vec2 place;
flat out highp float layer;
flat out mediump vec4 colour;
flat out mediump float grey;
void main() {
  gl_Position = vec4(corner.x * 2.0 / window.x - 1.0, 1.0 - corner.y * 2.0 / window.y, 0.0, 1.0);
  place = corner.zw / 2048.0;
  layer = look.x;
  colour = vec4(tint.rgb, tint.a * look.z / 255.0);
  grey = look.y / 255.0;
}
)";

}  // namespace

Program::Program(const std::string& fragmentShader) : id_(glCreateProgram()) {
  const std::pair<GLenum, const char*> parts[] = {{GL_VERTEX_SHADER, VERTEX_SHADER},
                                                  {GL_FRAGMENT_SHADER, fragmentShader.c_str()}};
  for (const auto& [type, source] : parts) {
    const GLuint shader = glCreateShader(type);
    // The version must come first, so a caller's source may begin with a #define.
    const char* const pieces[] = {"#version 300 es\n", source};
    glShaderSource(shader, 2, pieces, nullptr);
    glCompileShader(shader);
    glAttachShader(id_, shader);
    glDeleteShader(shader);  // goes with the program
  }
  glLinkProgram(id_);
  GLint linked = 0;
  glGetProgramiv(id_, GL_LINK_STATUS, &linked);
  // A shader that didn't compile fails here too.
  if (linked) {
    window_ = find("window");
    return;
  }
  std::string reason(1024, '\0');
  GLsizei length = 0;
  glGetProgramInfoLog(id_, GLsizei(reason.size()), &length, reason.data());
  platform::log("The graphics driver can't draw: ", std::string_view(reason).substr(0, length));
  // With 0 left behind, the destructor's delete does nothing.
  glDeleteProgram(std::exchange(id_, 0));
}

Program::~Program() {
  glDeleteProgram(id_);
}

void Program::use(int width, int height) const {
  glUseProgram(id_);
  glUniform2f(window_, float(width), float(height));
}

int Program::find(const char* uniform) const {
  return glGetUniformLocation(id_, uniform);
}

}  // namespace display
