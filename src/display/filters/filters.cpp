/*
 * Supplies the shader bodies of several filters and the load() methods that feed them. Setting a
 * property asks for a redraw, and load() then sends the current values to uniforms whose names
 * must match those in the body. Places run from 0 to 1 across the texture, so distances in points
 * are divided by size first.
 */
#include "display/filters/filters.h"

#include <cmath>
#include <numbers>

namespace display {

// With a threshold of 12 on a texture of 128 points, place 0.5 is point 64, in block 5, and takes
// the colour at point 60. The threshold is a divisor and must not be 0.
MosaicFilter::MosaicFilter(double x, double y)
    : Filter(R"(
uniform vec2 threshold;
vec4 filtered(vec2 at) { return image(floor(at * size / threshold) * threshold / size); }
)"),
      thresholdX(*this, x),
      thresholdY(*this, y) {}

void MosaicFilter::load() const {
  set("threshold", {thresholdX, thresholdY});
}

SpotFilter::SpotFilter(const char* program, double x, double y)
    : Filter(program), centerX(*this, x), centerY(*this, y) {}

void SpotFilter::load() const {
  set("centre", {centerX, centerY});
  set("scope", {scopeX, scopeY});
  set("tint", {r, g, b, a});
}

ShadowFilter::ShadowFilter(double x, double y)
    : SpotFilter(R"(
uniform vec2 centre, scope;
uniform vec4 tint;
vec4 filtered(vec2 at) {
  return image(at) * length((at - centre / size) * scope) * scope.x * tint;
}
)",
                 x, y) {}

// At the very centre it shines as it does right beside it.
LightFilter::LightFilter(double x, double y)
    : SpotFilter(R"(
uniform vec2 centre, scope;
uniform vec4 tint;
vec4 filtered(vec2 at) {
  return image(at) / max(length((at - centre / size) * scope) * scope.x, 1e-6) * tint;
}
)",
                 x, y) {}

// Where a pixel equals its neighbour the height is 0 and the result a middle grey of 0.5, before
// setting and tint. Reading repeats, so a neighbour beyond the edge is taken from the opposite
// side.
ReliefFilter::ReliefFilter(Texture setting, double x, double y)
    : Filter(R"(
uniform sampler2D setting;
uniform vec2 threshold;
uniform vec4 tint;
vec4 filtered(vec2 at) {
  vec2 beside = at - threshold / size;
  float height = dot((image(at) - image(beside)).rgb, vec3(0.3, 0.59, 0.11));
  return vec4(vec3(height + 0.5), 1.0) * texture(setting, beside) * tint;
}
)",
             Reading::Repeating, {{"setting", std::move(setting)}}),
      thresholdX(*this, x),
      thresholdY(*this, y) {}

void ReliefFilter::load() const {
  set("threshold", {thresholdX, thresholdY});
  set("tint", {r, g, b, a});
}

// What is added is scaled by the pixel's opacity, to suit colours already multiplied by it: 0.5 at
// half opacity adds 0.25, and a fully transparent place stays as it is.
AdvancedFilter::AdvancedFilter(double red, double green, double blue, double alpha)
    : Filter(R"(
uniform vec4 added;
vec4 filtered(vec2 at) {
  vec4 own = image(at);
  return own + added * own.a;
}
)"),
      addR(*this, red),
      addG(*this, green),
      addB(*this, blue),
      addA(*this, alpha) {}

void AdvancedFilter::load() const {
  set("added", {addR, addG, addB, addA});
}

// A negative number has no power in that language: what looks away from the light reflects none.
BumpMakerFilter::BumpMakerFilter(Texture normal, Texture highlight, Texture material)
    : Filter(R"(
uniform sampler2D normal, highlight, material;
uniform vec3 towards, light, reflection;
uniform float ambient, iteration;
vec4 filtered(vec2 at) {
  vec3 facing = texture(normal, at).rgb;
  float shine = texture(highlight, at).r;
  float lit = dot(facing, towards);
  float reflected = dot(lit * iteration * facing - towards, light);
  return image(at) * texture(material, at) * (lit * shine) + shine * ambient +
         pow(max(reflected, 0.0), reflection.x) * reflection.y * reflection.z;
}
)",
             Reading::Nearest,
             {{"normal", std::move(normal)},
              {"highlight", std::move(highlight)},
              {"material", std::move(material)}}) {}

void BumpMakerFilter::load() const {
  set("towards", {normalX, normalY, lightValue});
  set("ambient", {ambientLightValue});
  set("light", {lightX, lightY, lightContrast});
  set("iteration", {double(lightIteration)});
  set("reflection", {reflectLightX, reflectLightY, reflectLightValue});
}

// The centre is where the shade's own corner falls, not its middle. With sides of 128 points and a
// shade of 64 by 64 the factor is 2, so the shade spans half the texture.
MaskFilter::MaskFilter(Texture shade, double x, double y)
    : Filter(R"(
uniform sampler2D shade;
uniform vec2 centre;
uniform float shadeSides;
vec4 filtered(vec2 at) {
  return image(at) * texture(shade, (at - centre / size) * (size.x + size.y) / shadeSides).a;
}
)",
             Reading::Smooth, {{"shade", std::move(shade)}}),
      centerX(*this, x),
      centerY(*this, y) {}

void MaskFilter::load() const {
  const Texture& shade = others().front().texture;
  set("centre", {centerX, centerY});
  set("shadeSides", {shade.width + shade.height});
}

// k blends two curves: at 1 the factor is the brightness itself, at 0 its square, so a brightness
// of 0.5 gives 0.5 or 0.25.
HdrFilter::HdrFilter(double threshold, double luminance, double saturation, double contrast,
                     double tone, double scope)
    : Filter(R"(
uniform vec3 weights;
uniform float k;
vec4 filtered(vec2 at) {
  vec4 own = image(at);
  float bright = dot(own.rgb, weights);
  return own * ((k + (1.0 - k) * bright) * bright);
}
)"),
      threshold(*this, threshold),
      luminance(*this, luminance),
      saturation(*this, saturation),
      contrast(*this, contrast),
      tone(*this, tone),
      scope(*this, scope) {}

void HdrFilter::load() const {
  set("weights", {luminance, saturation, contrast});
  set("k", {scope * threshold - tone});
}

// The two directions are shifted separately, by at most the density: 0.01 on 128 points is 1.28.
// Taking whole turns off the phase leaves the cosine as it was.
WaveFilter::WaveFilter(double direction, double frequency, double thresholdScope,
                       double thresholdDensity)
    : Filter(R"(
uniform float phase, scope, density;
vec4 filtered(vec2 at) { return image(at + cos(phase + at * scope) * density); }
)"),
      direction(*this, direction),
      frequency(*this, frequency),
      thresholdScope(*this, thresholdScope),
      thresholdDensity(*this, thresholdDensity) {}

// The phase stays small, where the graphics chip's numbers are fine enough.
void WaveFilter::load() const {
  set("phase", {std::remainder(direction / frequency, 2 * std::numbers::pi)});
  set("scope", {thresholdScope});
  set("density", {thresholdDensity});
}

}  // namespace display
