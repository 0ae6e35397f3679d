#include "display/renderer.h"

#include <GLES3/gl3.h>
#include <array>
#include <cstring>
#include <utility>

#include "display/layers.h"
#include "platform/log.h"

namespace display {
namespace {

// What differs from quad to quad goes with the corners, so that nothing ever parts a batch.
struct Corner {
  float x, y;  // in pixels of the window
  float u, v;  // in pixels of the layer
  std::array<std::uint8_t, 4> tint;
  std::uint8_t layer;
  std::uint8_t grey;
  std::uint8_t covers;  // 0 for light that is added to what lies below
  std::uint8_t unused = 0;
};

constexpr std::size_t BATCH = 16384;  // quads: as many as indices of two bytes reach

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

constexpr const char* FRAGMENT_SHADER = R"(
precision mediump float;
uniform mediump sampler2DArray sheets;
in highp vec2 place;
flat in highp float layer;
flat in vec4 colour;
flat in float grey;
out vec4 pixel;
void main() {
  pixel = texture(sheets, vec3(place, layer)) * colour;
#ifdef GREY
  pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114))), grey);
#endif
}
)";

std::uint8_t byte(double part) {
  return std::uint8_t(std::lround(std::clamp(part, 0.0, 1.0) * 255));
}

struct Program {
  GLuint id = glCreateProgram();  // 0, with a line in the log, where it can't be made
  GLint window = -1;

  explicit Program(const char* options);
  ~Program() { glDeleteProgram(id); }
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;
};

Program::Program(const char* options) {
  const std::pair<GLenum, const char*> parts[] = {{GL_VERTEX_SHADER, VERTEX_SHADER},
                                                  {GL_FRAGMENT_SHADER, FRAGMENT_SHADER}};
  for (const auto& [type, source] : parts) {
    const GLuint shader = glCreateShader(type);
    const char* const pieces[] = {"#version 300 es\n", options, source};
    glShaderSource(shader, 3, pieces, nullptr);
    glCompileShader(shader);
    glAttachShader(id, shader);
    glDeleteShader(shader);  // goes with the program
  }
  glLinkProgram(id);
  GLint linked = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &linked);
  if (linked) {
    window = glGetUniformLocation(id, "window");
    return;
  }
  std::string reason(1024, '\0');
  GLsizei length = 0;
  glGetProgramInfoLog(id, GLsizei(reason.size()), &length, reason.data());
  platform::log("The graphics driver can't draw: ", std::string_view(reason).substr(0, length));
  glDeleteProgram(std::exchange(id, 0));
}

// One side of an upright quad, cut where the view ends; false when nothing is left.
bool cut(double& from, double& to, double& textureFrom, double& textureTo, double low,
         double high) {
  if (from > to) std::swap(from, to), std::swap(textureFrom, textureTo);
  if (!(from < high && to > low && from < to)) return false;
  const double pace = (textureTo - textureFrom) / (to - from);
  if (to > high) textureTo -= (to - high) * pace, to = high;
  if (from < low) textureFrom += (low - from) * pace, from = low;
  return true;
}

// A turned quad that is cut has up to eight corners, and some more should rounding make its sides
// wavy.
struct Polygon {
  struct Point {
    double x, y, u, v;
  };
  static constexpr std::size_t MOST = 24;
  std::array<Point, MOST> points;
  std::size_t count = 0;

  // Keeps the side where `inside` is not below zero.
  template <class Inside>
  void cut(Inside inside) {
    Polygon rest;
    for (std::size_t i = 0; i < count; ++i) {
      const Point &a = points[i], &b = points[(i + 1) % count];
      const double atA = inside(a), atB = inside(b);
      if (atA >= 0) rest.points[rest.count++] = a;
      if ((atA >= 0) == (atB >= 0)) continue;
      const double t = atA / (atA - atB);
      rest.points[rest.count++] = {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t,
                                   a.u + (b.u - a.u) * t, a.v + (b.v - a.v) * t};
    }
    *this = rest;
  }
};

}  // namespace

class Renderer::Frame final : public Painter {
 public:
  Frame();
  ~Frame() override;

  void begin(int width, int height);
  void end();
  void fill(const Rect& place, Rgb colour) override;
  void makeRoom() { layers_.growToUsual(); }

  int width = 0;
  int height = 0;
  Counts counts;

 private:
  void quad(const Texture& texture, const Rect& pixels, const Rect& place, Rgb tint) override;
  void turnedQuad(const Sheet& sheet, const Rect& pixels, const Rect& place, Rgb tint);
  Corner corner(const Sheet& sheet, Rgb tint);
  void drawQueued();

  const Program plain_{""}, grey_{"#define GREY\n"};  // greyness costs a tenth of the time
  bool anyGrey_ = false;                              // in the queue
  GLuint array_ = 0, corners_ = 0, indices_ = 0;
  Layers layers_;
  const Texture white_{Sheet::fromCoverage(1, 1, {255})};
  std::vector<Corner> queue_;
  const std::function<void()> flush_ = [this] { drawQueued(); };
};

Renderer::Frame::Frame() {
  glGenVertexArrays(1, &array_);
  glBindVertexArray(array_);
  glGenBuffers(1, &corners_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  const auto place = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Corner), place(offsetof(Corner, x)));
  glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner),
                        place(offsetof(Corner, tint)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_FALSE, sizeof(Corner),
                        place(offsetof(Corner, layer)));
  for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);

  std::vector<std::uint16_t> indices;
  indices.reserve(BATCH * 6);
  for (std::size_t first = 0; first < BATCH * 4; first += 4)
    for (const int i : {0, 1, 2, 0, 2, 3}) indices.push_back(std::uint16_t(first + i));
  glGenBuffers(1, &indices_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(indices[0]), indices.data(),
               GL_STATIC_DRAW);
  queue_.reserve(BATCH * 4);
}

Renderer::Frame::~Frame() {
  glDeleteVertexArrays(1, &array_);
  const GLuint buffers[] = {corners_, indices_};
  glDeleteBuffers(2, buffers);
}

void Renderer::Frame::begin(int newWidth, int newHeight) {
  width = newWidth;
  height = newHeight;
  look_ = {};
  view_ = {0, 0, double(width), double(height)};
  counts = {};
  queue_.clear();
  layers_.beginFrame();

  glViewport(0, 0, width, height);
  glDisable(GL_DITHER);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Frame::end() {
  drawQueued();
  layers_.endFrame();
  counts.uploads = layers_.uploads();
  counts.layersInUse = layers_.inUse();
}

void Renderer::Frame::fill(const Rect& place, Rgb colour) {
  quad(white_, {0.5, 0.5, 0, 0}, place, colour);
}

// What all corners of a quad share. The sheet is in its place afterwards.
Corner Renderer::Frame::corner(const Sheet& sheet, Rgb tint) {
  if (queue_.size() + 2 * Polygon::MOST > BATCH * 4) drawQueued();
  const Layers::Spot spot = layers_.place(sheet, flush_);
  anyGrey_ |= look_.grey > 0;
  const double alpha = look_.alpha;
  const auto part = [&](int shift) { return byte((tint >> shift & 0xFF) / 255.0 * alpha); };
  return {0,
          0,
          float(spot.x),
          float(spot.y),
          {part(16), part(8), part(0), byte(alpha)},
          std::uint8_t(spot.layer),
          byte(look_.grey),
          std::uint8_t(look_.additive ? 0 : 255)};
}

void Renderer::Frame::quad(const Texture& texture, const Rect& pixels, const Rect& place,
                           Rgb tint) {
  if (!plain_.id || !grey_.id || !layers_.works() || look_.alpha <= 0) return;
  const Matrix& m = look_.matrix;
  if (!m.upright()) return turnedQuad(*texture.sheet, pixels, place, tint);

  double left = m.a * place.x + m.tx, right = m.a * place.right() + m.tx;
  double top = m.d * place.y + m.ty, bottom = m.d * place.bottom() + m.ty;
  // What isn't scaled stays sharp wherever it stands, such as in the middle of an odd width.
  if (std::abs(m.a) == 1 && std::abs(m.d) == 1)
    for (double* side : {&left, &right, &top, &bottom}) *side = std::floor(*side + 0.5);
  double u0 = pixels.x, u1 = pixels.right(), v0 = pixels.y, v1 = pixels.bottom();
  if (!cut(left, right, u0, u1, view_.x, view_.right()) ||
      !cut(top, bottom, v0, v1, view_.y, view_.bottom()))
    return;
  const Corner common = corner(*texture.sheet, tint);
  const auto add = [&](double x, double y, double u, double v) {
    Corner& corner = queue_.emplace_back(common);
    corner.x = float(x), corner.y = float(y);
    corner.u += float(u), corner.v += float(v);
  };
  add(left, top, u0, v0);
  add(right, top, u1, v0);
  add(right, bottom, u1, v1);
  add(left, bottom, u0, v1);
}

void Renderer::Frame::turnedQuad(const Sheet& sheet, const Rect& pixels, const Rect& place,
                                 Rgb tint) {
  if (!shows(place)) return;
  const auto point = [&](double x, double y, double u, double v) {
    const Point at = look_.matrix.apply({x, y});
    return Polygon::Point{at.x, at.y, u, v};
  };
  Polygon shape{{point(place.x, place.y, pixels.x, pixels.y),
                 point(place.right(), place.y, pixels.right(), pixels.y),
                 point(place.right(), place.bottom(), pixels.right(), pixels.bottom()),
                 point(place.x, place.bottom(), pixels.x, pixels.bottom())},
                4};
  shape.cut([&](const Polygon::Point& p) { return p.x - view_.x; });
  shape.cut([&](const Polygon::Point& p) { return p.y - view_.y; });
  shape.cut([&](const Polygon::Point& p) { return view_.right() - p.x; });
  shape.cut([&](const Polygon::Point& p) { return view_.bottom() - p.y; });
  if (shape.count < 3) return;

  const Corner common = corner(sheet, tint);
  // In quads that share the first corner; the last of them may be a mere triangle.
  for (std::size_t i = 1; i + 1 < shape.count; i += 2)
    for (const std::size_t at : {std::size_t(0), i, i + 1, std::min(i + 2, shape.count - 1)}) {
      Corner& corner = queue_.emplace_back(common);
      corner.x = float(shape.points[at].x), corner.y = float(shape.points[at].y);
      corner.u += float(shape.points[at].u), corner.v += float(shape.points[at].v);
    }
}

void Renderer::Frame::drawQueued() {
  if (queue_.empty()) return;
  const Program& program = std::exchange(anyGrey_, false) ? grey_ : plain_;
  glUseProgram(program.id);
  glUniform2f(program.window, float(width), float(height));
  glBindTexture(GL_TEXTURE_2D_ARRAY, layers_.texture());
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  // A new store each time: the driver may still be reading the old one.
  glBufferData(GL_ARRAY_BUFFER, queue_.size() * sizeof(Corner), queue_.data(), GL_STREAM_DRAW);
  glDrawElements(GL_TRIANGLES, GLsizei(queue_.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
  ++counts.drawCalls;
  counts.quads += queue_.size() / 4;
  queue_.clear();
}

Renderer::Renderer() : frame_(std::make_unique<Frame>()) {}
Renderer::~Renderer() = default;

Painter& Renderer::begin(int width, int height) {
  frame_->begin(width, height);
  return *frame_;
}

void Renderer::end() {
  frame_->end();
}

void Renderer::makeRoom() {
  frame_->makeRoom();
}

const Renderer::Counts& Renderer::counts() const {
  return frame_->counts;
}

platform::Bitmap Renderer::capture() const {
  const int width = frame_->width, height = frame_->height;
  const std::size_t row = std::size_t(width) * 4;
  platform::Bitmap upsideDown{width, height, std::vector<std::uint8_t>(row * height)};
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.rgba.data());
  platform::Bitmap bitmap{width, height, {}};
  bitmap.rgba.reserve(row * height);
  for (auto from = upsideDown.rgba.end(); from != upsideDown.rgba.begin(); from -= row)
    bitmap.rgba.insert(bitmap.rgba.end(), from - row, from);
  return bitmap;
}

}  // namespace display
