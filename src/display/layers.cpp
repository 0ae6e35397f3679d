#include "display/layers.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cstring>
#include <numeric>
#include <optional>

#include "platform/log.h"

namespace display {
namespace {

// A layer takes 16 MB.
constexpr std::size_t USUAL_LAYERS = 4, MOST_LAYERS = 8;
// One frame may take three quarters of a layer. Layers fuller than that would have to be refilled
// for every few letters that come into view.
constexpr std::int64_t FRAME_PIXELS_A_LAYER = std::int64_t{Sheet::LARGEST} * Sheet::LARGEST * 3 / 4;

constexpr std::size_t PIECE = 1 << 20;  // bytes that go to the graphics memory at a time

// A sheet stands with its edge pixels repeated around it, so that the filter finds no neighbour's.
// One that is as wide or high as the layer needs none there: the filter stops at the layer's edge.
struct Edge {
  int before, after;
  explicit Edge(int length) : before(length < Sheet::LARGEST), after(length < Sheet::LARGEST - 1) {}
  int both() const { return before + after; }
};

std::int64_t pixelsOf(const Sheet& sheet) {
  return std::int64_t{sheet.width()} * sheet.height();
}

// Takes room for the sheet in the first of the rooms that has any.
std::optional<Layers::Spot> reserve(const Sheet& sheet, std::span<Skyline> rooms) {
  const Edge across(sheet.width()), down(sheet.height());
  for (int layer = 0, x = 0, y = 0; layer < int(rooms.size()); ++layer)
    if (rooms[layer].put(sheet.width() + across.both(), sheet.height() + down.both(), x, y))
      return Layers::Spot{layer, x + across.before, y + down.before};
  return std::nullopt;
}

}  // namespace

Layers::Layers() : mostLayers_(MOST_LAYERS) {}

Layers::~Layers() {
  glDeleteTextures(1, &texture_);
}

// Sheets outlive renderers, so no two renderers may use the same number.
std::uint64_t Layers::newNumber() {
  static std::uint64_t last = 0;
  return ++last;
}

// All layers are empty afterwards. The old ones go first, so that the memory never holds both.
void Layers::resize(std::size_t count) {
  for (; count > 0; mostLayers_ = --count) {
    glDeleteTextures(1, &texture_);
    glFinish();    // the driver keeps a texture for as long as a frame draws from it
    glGetError();  // clears an older error
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, Sheet::LARGEST, Sheet::LARGEST,
                   GLsizei(count));
    const GLenum error = glGetError();
    if (error == GL_NO_ERROR) break;
    platform::log("The graphics memory has no room for ", count, " layers: error ", error);
  }
  for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, side, GL_CLAMP_TO_EDGE);
  for (const GLenum size : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D_ARRAY, size, GL_LINEAR);
  layers_ = std::vector<Layer>(count);
}

void Layers::beginFrame() {
  frame_ = newNumber();
  needed_.clear();
  neededPixels_ = 0;
  uploads_ = 0;
}

void Layers::need(const Sheet& sheet) {
  if (sheet.neededIn_ == frame_) return;
  sheet.neededIn_ = frame_;
  needed_.push_back(&sheet);
  neededPixels_ += pixelsOf(sheet);
}

void Layers::bring() {
  if (layers_.empty() && mostLayers_ > 0) resize(USUAL_LAYERS);  // the first frame
  if (layers_.empty()) return;
  mostPixels_ = std::max(mostPixels_, neededPixels_);
  // Waiting for a frame that is a fifth smaller keeps a screen near the limit from changing the
  // number of layers to and fro.
  const bool mayShrink = count() > USUAL_LAYERS && neededPixels_ * 5 < mostPixels_ * 4;
  if (!mayShrink && std::ranges::all_of(needed_, [&](const Sheet* each) { return holds(*each); }))
    return;
  // Tall sheets first: so they leave the fewest gaps.
  std::ranges::stable_sort(needed_, std::greater{}, &Sheet::height);
  if (!mayShrink && refill({})) return;

  const std::size_t wanted = layersForFrame();
  mostPixels_ = neededPixels_;
  if (wanted > count() || (mayShrink && wanted < count())) resize(wanted);
  const std::vector<int> order = cheapestFirst();
  for (std::size_t emptied = 0; emptied <= order.size(); ++emptied)
    if (refill(std::span(order).first(emptied))) return;
}

Layers::Spot Layers::place(const Sheet& sheet, const std::function<void()>& drawQueued) {
  if (holds(sheet)) return {sheet.layer_, sheet.x_, sheet.y_};
  needed_.assign(1, &sheet);
  if (!refill({})) {
    drawQueued();
    const int last = int(count()) - 1;  // always this one, so that the others keep their sheets
    refill({&last, 1});
  }
  return {sheet.layer_, sheet.x_, sheet.y_};
}

void Layers::endFrame() {
  if (!uploads_) return;
  if (const GLenum error = glGetError(); error != GL_NO_ERROR)
    platform::log("Pictures didn't reach the graphics memory: error ", error, ".");
}

bool Layers::holds(const Sheet& sheet) const {
  return sheet.layer_ < int(count()) && sheet.filling_ == layers_[sheet.layer_].filling;
}

// How many empty layers would hold this frame with room to spare.
std::size_t Layers::layersForFrame() const {
  const auto byPixels = std::size_t(neededPixels_ / FRAME_PIXELS_A_LAYER + 1);
  for (std::size_t count = std::max(USUAL_LAYERS, byPixels); count < mostLayers_; ++count) {
    std::vector<Skyline> rooms(count, Skyline(Sheet::LARGEST));
    const auto fits = [&](const Sheet* sheet) { return reserve(*sheet, rooms).has_value(); };
    if (std::ranges::all_of(needed_, fits)) return count;
  }
  return mostLayers_;
}

// The layers, by how many pixels this frame would have to bring back if they were emptied.
std::vector<int> Layers::cheapestFirst() const {
  std::vector<std::int64_t> inUse(count());
  for (const Sheet* sheet : needed_)
    if (holds(*sheet)) inUse[sheet->layer_] += pixelsOf(*sheet);
  std::vector<int> order(count());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](int layer) { return inUse[layer]; });
  return order;
}

// Empties these layers and brings all needed sheets that are missing then. Where they wouldn't all
// find room, it changes nothing and says so.
bool Layers::refill(std::span<const int> emptied) {
  std::vector<Skyline> rooms;
  for (const Layer& layer : layers_) rooms.push_back(layer.room);
  for (const int layer : emptied) rooms[layer].clear();
  std::vector<std::pair<const Sheet*, Spot>> coming;
  for (const Sheet* sheet : needed_) {
    if (holds(*sheet) && std::ranges::count(emptied, sheet->layer_) == 0) continue;
    const std::optional<Spot> spot = reserve(*sheet, rooms);
    if (!spot) return false;
    coming.emplace_back(sheet, *spot);
  }
  for (const int layer : emptied) layers_[layer].filling = newNumber();
  for (std::size_t layer = 0; layer < count(); ++layer)
    layers_[layer].room = std::move(rooms[layer]);
  for (const auto& [sheet, spot] : coming) upload(*sheet, spot);
  return true;
}

void Layers::upload(const Sheet& sheet, const Spot& spot) {
  ++uploads_;
  std::optional<OpacityScan> scan;
  if (sheet.filling_ == 0) scan.emplace(sheet.width(), sheet.height());
  sheet.filling_ = layers_[spot.layer].filling;
  sheet.layer_ = spot.layer;
  sheet.x_ = spot.x;
  sheet.y_ = spot.y;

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
      if (scan) scan->add(from);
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
  if (scan) sheet.opacity_ = scan->result();
}

}  // namespace display
