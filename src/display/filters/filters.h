#pragma once

// Filters that change a picture in one pass. What they are given in pixels counts in points of the
// object.

#include <cstdint>

#include "display/filter.h"

namespace display {

// Blocks of one colour, each that of its upper left corner.
class MosaicFilter final : public Filter {
 public:
  explicit MosaicFilter(double thresholdX = 5, double thresholdY = 5);
  Property<double> thresholdX, thresholdY;  // a block's size in pixels

 private:
  void load() const override;
};

// What the shade and the light share: a centre, how fast they change away from it, and a colour.
class SpotFilter : public Filter {
 public:
  Property<double> centerX, centerY;  // in pixels
  Property<double> r{*this, 1}, g{*this, 1}, b{*this, 1}, a{*this, 1};
  Property<double> scopeX{*this, 2}, scopeY{*this, 2};

 protected:
  SpotFilter(const char* program, double x, double y);

 private:
  void load() const final;
};

// Darker towards its centre, where nothing is left.
class ShadowFilter final : public SpotFilter {
 public:
  explicit ShadowFilter(double centerX = 0, double centerY = 0);
};

// Brighter towards its centre.
class LightFilter final : public SpotFilter {
 public:
  explicit LightFilter(double centerX = 0, double centerY = 0);
};

// The picture as if hammered into another one.
class ReliefFilter final : public Filter {
 public:
  explicit ReliefFilter(Texture setting, double thresholdX = 5, double thresholdY = 5);
  Property<double> thresholdX, thresholdY;  // the depth in pixels
  Property<double> r{*this, 1}, g{*this, 1}, b{*this, 1}, a{*this, 1};

 private:
  void load() const override;
};

// Adds a colour wherever the picture is opaque.
class AdvancedFilter final : public Filter {
 public:
  explicit AdvancedFilter(double addR = 0, double addG = 0, double addB = 0, double addA = 0);
  Property<double> addR, addG, addB, addA;

 private:
  void load() const override;
};

// Lights the picture as if it were uneven. The textures say which way each place looks, how much
// it shines, and what it is made of.
class BumpMakerFilter final : public Filter {
 public:
  BumpMakerFilter(Texture normal, Texture highlight, Texture material);
  Property<double> normalX{*this, 9}, normalY{*this, 9}, lightValue{*this, 1};
  Property<double> ambientLightValue{*this, 1};
  Property<double> lightX{*this, 0.05}, lightY{*this, 0.02}, lightContrast{*this, 0};
  Property<std::int32_t> lightIteration{*this, 2};
  Property<double> reflectLightX{*this, 10}, reflectLightY{*this, 1}, reflectLightValue{*this, 0.1};

 private:
  void load() const override;
};

// Leaves of the picture what another one covers.
class MaskFilter final : public Filter {
 public:
  explicit MaskFilter(Texture shade, double centerX = 0, double centerY = 0);
  Property<double> centerX, centerY;  // where the shade's upper left corner lies, in pixels

 private:
  void load() const override;
};

// Deepens the dark and lifts the middle tones.
class HdrFilter final : public Filter {
 public:
  explicit HdrFilter(double threshold = 1.6, double luminance = 0.3, double saturation = 0.59,
                     double contrast = 0.11, double tone = 1, double scope = 4);
  Property<double> threshold, luminance, saturation, contrast, tone, scope;

 private:
  void load() const override;
};

// Water: it moves when `direction` changes.
class WaveFilter final : public Filter {
 public:
  explicit WaveFilter(double direction = 250, double frequency = 10, double thresholdScope = 20,
                      double thresholdDensity = 0.005);
  Property<double> direction, frequency, thresholdScope, thresholdDensity;

 private:
  void load() const override;
};

}  // namespace display
