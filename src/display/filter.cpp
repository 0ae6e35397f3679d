/*
 * Wraps a filter's shader body in shared code and runs it on a texture that holds the object's
 * picture. prepare() comes first: it builds the program once and makes the texture anew when its
 * sides change. use() then binds the textures and has load() send the properties, and rest()
 * unbinds them. size() and use() rely on what prepare() has made.
 */
#include "display/filter.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <array>
#include <bit>
#include <cmath>

#include "display/program.h"

namespace display {
namespace {

// What has been drawn onto a texture lies upside down in it.
constexpr const char* BEFORE = R"(
precision highp float;
precision highp sampler2D;
uniform sampler2D object;
uniform vec2 size;
in vec2 place;
flat in vec4 colour;
flat in float grey;
out vec4 pixel;
vec4 image(vec2 at) { return texture(object, vec2(at.x, 1.0 - at.y)); }
)";

constexpr const char* AFTER = R"(
void main() {
  pixel = clamp(filtered(place), 0.0, 1.0) * colour;
  pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114))), grey);
}
)";

}  // namespace

Filter::Filter(const char* program, Reading reading, std::vector<Other> others)
    : program_(program), reading_(reading), others_(std::move(others)) {
  for (Other& other : others_)
    if (!other.texture) other.texture = placeholder();
}

Filter::~Filter() = default;

// Writes to the program in use, so it belongs in load(), which use() calls after choosing the
// program. More than four values would overrun the array.
void Filter::set(const char* uniform, std::initializer_list<double> values) const {
  std::array<float, MOST_VALUES> as{};
  std::ranges::transform(values, as.begin(), [](double value) { return float(value); });
  const int at = made_->find(uniform);
  if (values.size() == 1) glUniform1fv(at, 1, as.data());
  if (values.size() == 2) glUniform2fv(at, 1, as.data());
  if (values.size() == 3) glUniform3fv(at, 1, as.data());
  if (values.size() == 4) glUniform4fv(at, 1, as.data());
}

void Filter::redraw() const {
  if (object_) object_->redraw();
}

// Gets ready for an object of this size in points; false where the driver refuses the program.
bool Filter::prepare(double width, double height) {
  if (!made_) {
    made_ = std::make_unique<Program>(std::string(BEFORE) + program_ + AFTER);
    for (const Other& other : others_) copies_.emplace_back(other.texture, reading_);
  }
  // One ratio for both sides, lowered where needed until the longer one fits the largest texture.
  pixelsPerPoint_ = std::min(scale(), Sheet::LARGEST / std::max(width, height));
  const auto side = [this](double length) {
    const int pixels = std::min(int(std::ceil(length * pixelsPerPoint_)), Sheet::LARGEST);
    // 100 points at one pixel each need 100 pixels and get 128, so size() reports 128 points, more
    // than the object itself measures.
    return int(std::bit_ceil(unsigned(std::max(pixels, 1))));
  };
  if (!image_ || image_->width() != side(width) || image_->height() != side(height)) {
    image_.reset();  // first, so that the memory never holds both
    image_ = std::make_unique<Surface>(side(width), side(height), reading_);
  }
  return bool(*made_);
}

Point Filter::size() const {
  return {image_->width() / pixelsPerPoint_, image_->height() / pixelsPerPoint_};
}

void Filter::use(int width, int height) const {
  made_->use(width, height);
  image_->bind(0, made_->find("object"));
  for (std::size_t i = 0; i < copies_.size(); ++i)
    copies_[i].bind(int(i) + 1, made_->find(others_[i].name));
  set("size", {size().x, size().y});
  load();
}

void Filter::rest() const {
  // Counts down so that unit 0 is left active: with two extra textures it goes 2, 1, 0.
  for (GLenum unit = GLenum(copies_.size()) + 1; unit-- > 0;) {
    glActiveTexture(GL_TEXTURE0 + unit);  // the renderer's own is the first
    glBindTexture(GL_TEXTURE_2D, 0);
  }
}

}  // namespace display
