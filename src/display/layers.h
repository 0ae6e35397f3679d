#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "display/skyline.h"
#include "display/texture.h"

namespace display {

// The texture array in the graphics memory, and which sheet stands where on it. When the layers are
// full, they are emptied and refilled with what the frame draws. More layers come only for a frame
// that needs them, and go when the frames have become smaller.
class Layers {
 public:
  Layers();
  ~Layers();
  Layers(const Layers&) = delete;
  Layers& operator=(const Layers&) = delete;

  // A frame names the sheets that it draws, has them brought, and then asks where they stand.
  void beginFrame();
  void need(const Sheet& sheet);
  void bring();
  struct Spot {
    int layer, x, y;
  };
  // Where even the most layers can't hold the frame, the sheet takes the place of others:
  // `drawQueued` is called before those are overwritten.
  Spot place(const Sheet& sheet, const std::function<void()>& drawQueued);
  void endFrame();

  std::size_t count() const { return layers_.size(); }  // 0 before the first frame
  unsigned texture() const { return texture_; }
  std::size_t uploads() const { return uploads_; }  // sheets brought in this frame

 private:
  struct Layer {
    Skyline room{Sheet::LARGEST};
    std::uint64_t filling = newNumber();  // changes each time the layer is emptied
  };
  static std::uint64_t newNumber();
  bool holds(const Sheet& sheet) const;
  std::size_t layersForFrame() const;
  std::vector<int> cheapestFirst() const;
  void resize(std::size_t count);
  bool refill(std::span<const int> emptied);
  void upload(const Sheet& sheet, const Spot& spot);

  unsigned texture_ = 0;
  std::vector<Layer> layers_;
  std::size_t mostLayers_;  // as many as the graphics memory allows
  std::uint64_t frame_ = 0;
  std::vector<const Sheet*> needed_;  // what this frame draws, each sheet once
  std::int64_t neededPixels_ = 0;
  std::int64_t mostPixels_ = 0;  // the largest frame since the number of layers was last judged
  std::size_t uploads_ = 0;
  std::vector<std::uint8_t> pixels_;  // on their way to the graphics memory
};

}  // namespace display
