#include "display/layers.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cstring>
#include <ranges>

#include "platform/log.h"

namespace display {
namespace {

// 16 MB each. The first ones are enough for the login screen; the usual ones come together, with
// the first screen that needs more, since new layers cost a moment. More than those come only where
// one screen needs them all: that is less than bringing pictures again in every frame.
constexpr std::size_t FIRST_LAYERS = 2, USUAL_LAYERS = 4, MOST_LAYERS = 8;

constexpr std::size_t PIECE = 1 << 20;  // bytes that go to the graphics memory at a time

// A sheet stands with its edge pixels repeated around it, so that the filter finds no neighbour's.
// One that is as wide or high as the layer needs none there: the filter stops at the layer's edge.
struct Edge {
  int before, after;
  explicit Edge(int length) : before(length < Sheet::LARGEST), after(length < Sheet::LARGEST - 1) {}
  int both() const { return before + after; }
};

}  // namespace

Layers::Layers() : mostLayers_(MOST_LAYERS) {
  while (layers_.empty() && mostLayers_ > 0) grow(std::min(FIRST_LAYERS, mostLayers_));
}

Layers::~Layers() {
  glDeleteTextures(1, &texture_);
}

// Takes all that stands on the layers along; false when there can be no more.
bool Layers::grow(std::size_t count) {
  if (count > mostLayers_) return false;
  glGetError();  // an older one, if any
  GLuint larger = 0;
  glGenTextures(1, &larger);
  glBindTexture(GL_TEXTURE_2D_ARRAY, larger);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, Sheet::LARGEST, Sheet::LARGEST, GLsizei(count));
  if (const GLenum error = glGetError(); error != GL_NO_ERROR) {
    platform::log("The graphics memory has no room for ", count, " layers: error ", error);
    glDeleteTextures(1, &larger);
    mostLayers_ = count - 2;
    return false;
  }
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, side, GL_CLAMP_TO_EDGE);
  for (const GLenum size : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, size, GL_LINEAR);

  GLint screen = 0;  // not 0 everywhere
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &screen);
  GLuint reader = 0;
  glGenFramebuffers(1, &reader);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
  for (GLint layer = 0; layer < GLint(layers_.size()); ++layer) {
    glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture_, 0, layer);
    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, Sheet::LARGEST, Sheet::LARGEST);
  }
  glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(screen));
  glDeleteFramebuffers(1, &reader);
  glDeleteTextures(1, &texture_);
  texture_ = larger;
  layers_.resize(count);
  return true;
}

void Layers::growToUsual() {
  const std::size_t usual = std::min(USUAL_LAYERS, mostLayers_);
  if (layers_.size() < usual) grow(usual);
}

void Layers::beginFrame() {
  ++frame_;
  uploads_ = 0;
}

void Layers::endFrame() {
  if (!uploads_) return;
  if (const GLenum error = glGetError(); error != GL_NO_ERROR)
    platform::log("Pictures didn't reach the graphics memory: error ", error, ".");
}

std::size_t Layers::inUse() const {
  return std::ranges::count_if(layers_,
                               [](const Layer& layer) { return layer.filling.use_count() > 1; });
}

Layers::Spot Layers::place(const Sheet& sheet, const std::function<void()>& drawQueued) {
  if (sheet.layer_ >= int(layers_.size()) || sheet.filling_ != layers_[sheet.layer_].filling) {
    makeRoom(sheet, drawQueued);
    upload(sheet);
  }
  layers_[sheet.layer_].lastFrame = frame_;
  return {sheet.layer_, sheet.x_, sheet.y_};
}

bool Layers::fit(const Sheet& sheet, int index) {
  Layer& layer = layers_[index];
  const Edge across(sheet.width()), down(sheet.height());
  int x = 0, y = 0;
  if (!layer.room.put(sheet.width() + across.both(), sheet.height() + down.both(), x, y))
    return false;
  sheet.filling_ = layer.filling;
  sheet.layer_ = index;
  sheet.x_ = x + across.before;
  sheet.y_ = y + down.before;
  return true;
}

void Layers::empty(Layer& layer, const std::function<void()>& drawQueued) {
  if (layer.lastFrame == frame_) drawQueued();
  layer.room.clear();
  layer.filling = std::make_shared<int>();
}

void Layers::makeRoom(const Sheet& sheet, const std::function<void()>& drawQueued) {
  const int count = int(layers_.size());
  for (int i = 0; i < count; ++i)
    if (fit(sheet, i)) return;
  for (int i = 0; i < count; ++i) {
    if (layers_[i].filling.use_count() > 1) continue;  // else all that stood there is gone
    empty(layers_[i], drawQueued);
    if (fit(sheet, i)) return;
  }
  // The layer longest unused. When all are in use in this very frame, those that must come back
  // should be few, and not the ones that the next frame begins with.
  Layer& oldest = *std::ranges::min_element(
      layers_ | std::views::reverse, [](const Layer& one, const Layer& other) {
        return one.lastFrame != other.lastFrame ? one.lastFrame < other.lastFrame
                                                : one.room.taken() < other.room.taken();
      });
  const bool idle = oldest.lastFrame + 1 < frame_;
  const std::size_t usual = std::min(USUAL_LAYERS, mostLayers_);
  if (layers_.size() < usual ? grow(usual) : !idle && grow(layers_.size() + 2))
    return void(fit(sheet, count));
  empty(oldest, drawQueued);
  fit(sheet, int(&oldest - layers_.data()));
}

void Layers::upload(const Sheet& sheet) {
  ++uploads_;
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
  const Edge across(sheet.width()), down(sheet.height());
  const std::size_t width = sheet.width() + across.both(), row = width * 4;
  const std::size_t own = std::size_t(sheet.width()) * 4;
  const int most = std::max(1, int(PIECE / row));
  for (int done = 0, rows = 0; done < sheet.height(); done += rows) {
    rows = std::min(most, sheet.height() - done);
    pixels_.resize(std::max(pixels_.size(), row * (rows + 2)));
    // The sheet's own rows go to the end, then move up one by one to where they belong.
    std::uint8_t* from = pixels_.data() + row * (rows + 2) - own * rows;
    sheet.unpack(done, rows, from);
    std::uint8_t* const first = pixels_.data() + row;
    std::uint8_t* to = first;
    for (int i = 0; i < rows; ++i, from += own, to += row) {
      std::memmove(to + across.before * 4, from, own);
      if (across.before) std::memcpy(to, to + 4, 4);
      if (across.after) std::memcpy(to + row - 4, to + row - 8, 4);
    }
    const int above = done == 0 ? down.before : 0;
    const int below = done + rows == sheet.height() ? down.after : 0;
    if (above) std::memcpy(first - row, first, row);
    if (below) std::memcpy(to, to - row, row);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, sheet.x_ - across.before, sheet.y_ + done - above,
                    sheet.layer_, GLsizei(width), rows + above + below, 1, GL_RGBA,
                    GL_UNSIGNED_BYTE, first - above * row);
  }
}

}  // namespace display
