#include "display/renderer.h"

#include <GLES3/gl3.h>
#include <array>
#include <cstring>
#include <ranges>
#include <span>
#include <utility>

#include "display/covers.h"
#include "display/filter.h"
#include "display/layers.h"
#include "display/program.h"

namespace display {
namespace {

// What differs from quad to quad goes with the corners, so that no change of look ends a batch.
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

// In pixels. A smaller opaque area saves less than the cutting of what lies below it costs.
constexpr double SMALLEST_COVER = 200 * 200;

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

// One side of an upright quad, cut where the view ends; false when nothing is left.
bool cut(double& from, double& to, double& textureFrom, double& textureTo, double low,
         double high) {
  if (from > to) {
    std::swap(from, to);
    std::swap(textureFrom, textureTo);
  }
  if (!(from < high && to > low && from < to)) return false;
  const double pace = (textureTo - textureFrom) / (to - from);
  if (to > high) textureTo -= (to - high) * pace;
  if (from < low) textureFrom += (low - from) * pace;
  to = std::min(to, high);
  from = std::max(from, low);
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

// One picture of a frame, as it was painted.
struct Stroke {
  std::shared_ptr<const Sheet> sheet;
  Rect pixels;  // a part of the sheet
  // In the painter's coordinates if the look is turned. Otherwise in the window's pixels, with a
  // negative width or height where it is mirrored.
  Rect place;
  Rect bounds;  // in the window, cut to the view
  Look look;
  Rgb tint;

  // Where an area of the sheet lies in the window, for an upright stroke.
  Rect inWindow(const Rect& area) const {
    const auto along = [](double from, double to, double first, double count, double start,
                          double length) {
      if (count == 0) return std::pair(start, start + length);  // a single pixel is stretched
      const double pace = length / count;
      return std::pair(start + (from - first) * pace, start + (to - first) * pace);
    };
    const auto [x0, x1] = along(area.x, area.right(), pixels.x, pixels.width, place.x, place.width);
    const auto [y0, y1] =
        along(area.y, area.bottom(), pixels.y, pixels.height, place.y, place.height);
    return {std::min(x0, x1), std::min(y0, y1), std::abs(x1 - x0), std::abs(y1 - y0)};
  }

  // The whole pixels of the window that it hides; none where they are too few to be worth it.
  Rect cover() const {
    const Rect& solid = sheet->opacity().solid;
    if (bounds.width * bounds.height < SMALLEST_COVER || solid.empty()) return {};
    if (look.alpha < 1 || look.additive || !look.matrix.upright()) return {};
    const Rect area = inWindow(solid).intersected(bounds);
    const double left = std::ceil(area.x), top = std::ceil(area.y);
    const Rect whole{left, top, std::floor(area.right()) - left, std::floor(area.bottom()) - top};
    return !whole.empty() && whole.width * whole.height >= SMALLEST_COVER ? whole : Rect{};
  }
};

// Neighbouring areas stay neighbours, and each pixel goes to the one that holds its middle.
Rect toNearestPixels(const Rect& area) {
  const auto nearest = [](double side) { return std::floor(side + 0.5 + 1e-6); };
  const double left = nearest(area.x), top = nearest(area.y);
  return {left, top, nearest(area.right()) - left, nearest(area.bottom()) - top};
}

struct Part {  // a piece of a stroke that nothing covers
  const Stroke* stroke;
  Rect view;
  bool opaque;
};

struct Question {
  std::size_t strokesBelow;
  Rect bounds;
  std::function<void()> seen;
};

// What goes onto the window, or onto the texture of a filter.
struct Painting {
  std::vector<Stroke> strokes;  // sorted from the bottom to the top, as are the questions
  std::vector<Question> questions;
  std::vector<Part> parts;  // sorted from the top to the bottom
};

// An object with a filter. As a stroke it has no sheet: it lays the filter's texture into its
// place.
struct Filtered : Stroke {
  std::shared_ptr<Filter> filter;
  Painting painting;  // what goes onto that texture
};

}  // namespace

// A frame is first collected whole. Only then is it known what is covered, and which sheets the
// layers must hold.
class Renderer::Frame final : public Painter {
 public:
  Frame();
  ~Frame() override;

  void begin(int width, int height);
  void arrange();
  void end();
  void fill(const Rect& place, Rgb colour) override;
  void ifSeen(const Rect& place, std::function<void()> seen) override;
  void through(const std::shared_ptr<Filter>& filter, const Rect& place,
               const std::function<void()>& draw) override;
  void copyTo(platform::Bitmap& bitmap) const;  // copies from the upper left corner on

  int width = 0;
  int height = 0;
  Counts counts;

 private:
  struct Batch {
    std::vector<Corner> corners;
    bool anyGrey = false;
  };

  // Works on what goes onto a filter's texture as if that were the window.
  template <class Work>
  void within(Filtered& filtered, const Work& work) {
    std::swap(painting_, filtered.painting);
    work();
    std::swap(painting_, filtered.painting);
  }

  void quad(const Texture& texture, const Rect& pixels, const Rect& place, Rgb tint) override;
  void findParts();
  void findFiltered(const std::shared_ptr<Filtered>& filtered);
  void addParts(const Stroke& stroke, const Rect& area, bool opaque);
  void queueParts();
  void queue(const Part& part, const Layers::Spot& spot);
  void queueUpright(const Part& part, const Layers::Spot& spot);
  void queueTurned(const Part& part, const Layers::Spot& spot);
  void queue(const Part& part, const Layers::Spot& spot, std::span<const Polygon::Point> points);
  void drawQueued();
  void draw(Batch& batch);
  void send(Batch& batch);
  void drawFiltered();
  void drawThrough(const Filtered& filtered);

  const Program plain_{FRAGMENT_SHADER};
  const Program grey_{std::string("#define GREY\n") + FRAGMENT_SHADER};  // takes a tenth longer
  GLuint array_ = 0, corners_ = 0, indices_ = 0;
  Layers layers_;
  const Texture white_{Sheet::fromCoverage(1, 1, {255})};
  Painting painting_;
  std::vector<std::shared_ptr<Filtered>> filtered_;  // seen objects with filters, outer ones first
  Covers covers_;
  Batch opaque_, blended_;
  int ontoWidth_ = 0, ontoHeight_ = 0;  // the size of the window, or of the texture being filled
  bool arranged_ = false;
  const std::function<void()> flush_ = [this] { drawQueued(); };
};

Renderer::Frame::Frame() {
  // Enough for a full screen. While these grew, each new room would be fresh memory, which takes
  // longer to provide than to fill; what isn't used of it costs nothing.
  constexpr std::size_t FULL_SCREEN = 4096;
  painting_.strokes.reserve(FULL_SCREEN);
  painting_.parts.reserve(FULL_SCREEN);
  for (Batch* batch : {&opaque_, &blended_}) batch->corners.reserve(BATCH * 4);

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
}

Renderer::Frame::~Frame() {
  glDeleteVertexArrays(1, &array_);
  const GLuint buffers[] = {corners_, indices_};
  glDeleteBuffers(2, buffers);
}

void Renderer::Frame::begin(int newWidth, int newHeight) {
  width = ontoWidth_ = newWidth;
  height = ontoHeight_ = newHeight;
  look_ = {};
  view_ = {0, 0, double(width), double(height)};
  counts = {};
  arranged_ = false;
  painting_.strokes.clear();
  painting_.questions.clear();
  layers_.beginFrame();

  glViewport(0, 0, width, height);
  glDisable(GL_DITHER);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Frame::fill(const Rect& place, Rgb colour) {
  quad(white_, {0.5, 0.5, 0, 0}, place, colour);
}

void Renderer::Frame::quad(const Texture& texture, const Rect& pixels, const Rect& place,
                           Rgb tint) {
  if (!plain_ || !grey_ || look_.alpha <= 0) return;
  const Matrix& m = look_.matrix;
  Rect at = place;
  if (m.upright()) {
    double left = m.a * place.x + m.tx, right = m.a * place.right() + m.tx;
    double top = m.d * place.y + m.ty, bottom = m.d * place.bottom() + m.ty;
    // What isn't scaled stays sharp wherever it stands, such as in the middle of an odd width.
    if (std::abs(m.a) == 1 && std::abs(m.d) == 1)
      for (double* side : {&left, &right, &top, &bottom}) *side = std::floor(*side + 0.5);
    at = {left, top, right - left, bottom - top};
  }
  const Rect bounds = (m.upright() ? Matrix{} : m).bounds(at).intersected(view_);
  if (bounds.width > 0 && bounds.height > 0)
    painting_.strokes.push_back({texture.sheet, pixels, at, bounds, look_, tint});
}

void Renderer::Frame::ifSeen(const Rect& place, std::function<void()> seen) {
  painting_.questions.push_back(
      {painting_.strokes.size(), look_.matrix.bounds(place).intersected(view_), std::move(seen)});
}

void Renderer::Frame::through(const std::shared_ptr<Filter>& filter, const Rect& place,
                              const std::function<void()>& draw) {
  const double left = std::floor(place.x), top = std::floor(place.y);
  const Rect whole{left, top, std::ceil(place.right()) - left, std::ceil(place.bottom()) - top};
  const bool watching = filter->canvas();
  if (!(whole.width > 0 && whole.height > 0) || !(watching || shows(whole))) return;
  if (!filter->prepare(whole.width, whole.height)) return draw();

  const auto filtered = std::make_shared<Filtered>();
  const double scale = filter->pixelsPerPoint_;
  const Look look =
      std::exchange(look_, {.matrix = {scale, 0, 0, scale, -whole.x * scale, -whole.y * scale}});
  const Rect view = std::exchange(view_, {0, 0, whole.width * scale, whole.height * scale});
  within(*filtered, draw);
  look_ = look;
  view_ = view;

  // It becomes a stroke as any picture does, from a layer that its texture stands for.
  const Point size = filter->size();
  std::vector<Stroke>& strokes = painting_.strokes;
  const std::size_t below = strokes.size();
  quad({}, {0, 0, whole.width / size.x * Sheet::LARGEST, whole.height / size.y * Sheet::LARGEST},
       whole, WHITE);
  if (strokes.size() > below) {
    static_cast<Stroke&>(*filtered) = std::move(strokes.back());
    strokes.pop_back();
  }
  filtered->filter = filter;
  // Nothing ever covers the pixel beside the window.
  const Rect asked = watching ? Rect{-1, -1, 1, 1} : filtered->bounds;
  painting_.questions.push_back({below, asked, [this, filtered] { findFiltered(filtered); }});
}

void Renderer::Frame::arrange() {
  if (std::exchange(arranged_, true)) return;
  findParts();
  for (std::size_t i = 0; i < filtered_.size(); ++i) {  // each may hold others
    const std::shared_ptr<Filtered> filtered = filtered_[i];
    within(*filtered, [this] { findParts(); });
  }
  layers_.bring();
  if (layers_.count() == 0) return;
  if (!filtered_.empty()) drawFiltered();
  queueParts();
}

void Renderer::Frame::end() {
  arrange();
  drawQueued();
  painting_.strokes.clear();  // they keep their sheets alive
  layers_.endFrame();
  counts.uploads = layers_.uploads();
  counts.layers = layers_.count();
  if (filtered_.empty()) return;
  for (const auto& each : std::exchange(filtered_, {})) each->filter->copied();
}

// Goes from the top down, and leaves of each stroke what those above it don't cover.
void Renderer::Frame::findParts() {
  auto& [strokes, questions, parts] = painting_;
  covers_.clear();
  parts.clear();
  for (std::size_t below = strokes.size();; --below) {
    for (; !questions.empty() && questions.back().strokesBelow == below; questions.pop_back())
      if (!covers_.uncovered(questions.back().bounds).empty()) questions.back().seen();
    if (below == 0) return;

    const Stroke& stroke = strokes[below - 1];
    if (const Rect cover = stroke.cover(); !cover.empty()) {
      addParts(stroke, cover, true);
      covers_.add(cover);
    }
    const std::vector<Rect>& inked = stroke.sheet->opacity().inked;
    if (inked.empty() || !stroke.look.matrix.upright()) {
      addParts(stroke, stroke.bounds, false);
      continue;
    }
    for (const Rect& area : inked)
      addParts(stroke, toNearestPixels(stroke.inWindow(area)).intersected(stroke.bounds), false);
  }
}

void Renderer::Frame::findFiltered(const std::shared_ptr<Filtered>& filtered) {
  painting_.parts.push_back({filtered.get(), filtered->bounds, false});
  filtered_.push_back(filtered);
  if (filtered->filter->canvas()) covers_.clear();  // what lies below it is copied, covered or not
}

void Renderer::Frame::addParts(const Stroke& stroke, const Rect& area, bool opaque) {
  for (const Rect& view : covers_.uncovered(area)) {
    painting_.parts.push_back({&stroke, view, opaque});
    layers_.need(*stroke.sheet);
  }
}

void Renderer::Frame::queueParts() {
  for (const Part& part : painting_.parts | std::views::reverse) {
    if (!part.stroke->sheet)
      drawThrough(static_cast<const Filtered&>(*part.stroke));
    else
      queue(part, layers_.place(*part.stroke->sheet, flush_));
  }
}

void Renderer::Frame::queue(const Part& part, const Layers::Spot& spot) {
  if (part.stroke->look.matrix.upright())
    queueUpright(part, spot);
  else
    queueTurned(part, spot);
}

void Renderer::Frame::queueUpright(const Part& part, const Layers::Spot& spot) {
  const Rect &place = part.stroke->place, &pixels = part.stroke->pixels, &view = part.view;
  double left = place.x, right = place.right(), top = place.y, bottom = place.bottom();
  double u0 = pixels.x, u1 = pixels.right(), v0 = pixels.y, v1 = pixels.bottom();
  if (!cut(left, right, u0, u1, view.x, view.right()) ||
      !cut(top, bottom, v0, v1, view.y, view.bottom()))
    return;
  counts.pixels += (right - left) * (bottom - top);
  const Polygon::Point corners[] = {
      {left, top, u0, v0}, {right, top, u1, v0}, {right, bottom, u1, v1}, {left, bottom, u0, v1}};
  queue(part, spot, corners);
}

void Renderer::Frame::queueTurned(const Part& part, const Layers::Spot& spot) {
  const Rect &place = part.stroke->place, &pixels = part.stroke->pixels, &view = part.view;
  const auto point = [&](double x, double y, double u, double v) {
    const Point at = part.stroke->look.matrix.apply({x, y});
    return Polygon::Point{at.x, at.y, u, v};
  };
  Polygon shape{{point(place.x, place.y, pixels.x, pixels.y),
                 point(place.right(), place.y, pixels.right(), pixels.y),
                 point(place.right(), place.bottom(), pixels.right(), pixels.bottom()),
                 point(place.x, place.bottom(), pixels.x, pixels.bottom())},
                4};
  shape.cut([&](const Polygon::Point& p) { return p.x - view.x; });
  shape.cut([&](const Polygon::Point& p) { return p.y - view.y; });
  shape.cut([&](const Polygon::Point& p) { return view.right() - p.x; });
  shape.cut([&](const Polygon::Point& p) { return view.bottom() - p.y; });
  if (shape.count >= 3) queue(part, spot, std::span(shape.points).first(shape.count));
}

// The polygon goes out in quads that share its first corner; the last may be a mere triangle.
void Renderer::Frame::queue(const Part& part, const Layers::Spot& spot,
                            std::span<const Polygon::Point> points) {
  Batch& batch = part.opaque ? opaque_ : blended_;
  if (batch.corners.size() + 2 * Polygon::MOST > BATCH * 4) drawQueued();
  const Stroke& stroke = *part.stroke;
  const Look& look = stroke.look;
  batch.anyGrey |= look.grey > 0;
  const auto tint = [&](int shift) {
    return byte((stroke.tint >> shift & 0xFF) / 255.0 * look.alpha);
  };
  Corner corner{0,
                0,
                0,
                0,
                {tint(16), tint(8), tint(0), byte(look.alpha)},
                std::uint8_t(spot.layer),
                byte(look.grey),
                std::uint8_t(look.additive ? 0 : 255)};
  for (std::size_t i = 1; i + 1 < points.size(); i += 2) {
    for (const std::size_t at : {std::size_t(0), i, i + 1, std::min(i + 2, points.size() - 1)}) {
      corner.x = float(points[at].x);
      corner.y = float(points[at].y);
      corner.u = float(spot.x + points[at].u);
      corner.v = float(spot.y + points[at].v);
      batch.corners.push_back(corner);
    }
  }
}

// Nothing lies below an opaque part, so all of those can go first.
void Renderer::Frame::drawQueued() {
  glDisable(GL_BLEND);
  draw(opaque_);
  glEnable(GL_BLEND);
  draw(blended_);
}

void Renderer::Frame::draw(Batch& batch) {
  if (batch.corners.empty()) return;
  (std::exchange(batch.anyGrey, false) ? grey_ : plain_).use(ontoWidth_, ontoHeight_);
  glBindTexture(GL_TEXTURE_2D_ARRAY, layers_.texture());
  send(batch);
}

void Renderer::Frame::send(Batch& batch) {
  std::vector<Corner>& corners = batch.corners;
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  // A new store each time: the driver may still be reading the old one.
  glBufferData(GL_ARRAY_BUFFER, corners.size() * sizeof(Corner), corners.data(), GL_STREAM_DRAW);
  glDrawElements(GL_TRIANGLES, GLsizei(corners.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
  ++counts.drawCalls;
  counts.quads += corners.size() / 4;
  corners.clear();
}

// Fills the textures before the window gets its first pixel, the innermost first.
void Renderer::Frame::drawFiltered() {
  GLint window = 0;  // not every system calls it 0
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
  for (const auto& each : filtered_ | std::views::reverse) {
    Surface& image = *each->filter->image_;
    image.select();
    if (!each->filter->keeps()) image.clear();
    ontoWidth_ = image.width();
    ontoHeight_ = image.height();
    within(*each, [this] {
      queueParts();
      drawQueued();
    });
  }
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(window));
  glViewport(0, 0, width, height);
  ontoWidth_ = width;
  ontoHeight_ = height;
}

void Renderer::Frame::drawThrough(const Filtered& filtered) {
  Filter& filter = *filtered.filter;
  drawQueued();
  queue({&filtered, filtered.bounds, false}, {0, 0, 0});
  if (!blended_.corners.empty()) {
    filter.use(ontoWidth_, ontoHeight_);
    send(blended_);
    filter.rest();
  }
  if (platform::Bitmap* canvas = filter.canvas()) copyTo(*canvas);
}

void Renderer::Frame::copyTo(platform::Bitmap& bitmap) const {
  const int columns = std::min(bitmap.width, ontoWidth_);
  const int rows = std::min(bitmap.height, ontoHeight_);
  const std::size_t row = std::size_t(columns) * 4;
  std::vector<std::uint8_t> upsideDown(row * rows);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, ontoHeight_ - rows, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
  for (int y = 0; y < rows; ++y)
    std::copy_n(&upsideDown[row * (rows - 1 - y)], row,
                &bitmap.rgba[std::size_t(bitmap.width) * 4 * y]);
}

Renderer::Renderer() : frame_(std::make_unique<Frame>()) {}
Renderer::~Renderer() = default;

Painter& Renderer::begin(int width, int height) {
  frame_->begin(width, height);
  return *frame_;
}

void Renderer::arrange() {
  frame_->arrange();
}

void Renderer::end() {
  frame_->end();
}

const Renderer::Counts& Renderer::counts() const {
  return frame_->counts;
}

platform::Bitmap Renderer::capture() const {
  platform::Bitmap bitmap{frame_->width, frame_->height, {}};
  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  frame_->copyTo(bitmap);
  return bitmap;
}

}  // namespace display
