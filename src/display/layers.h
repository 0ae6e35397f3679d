#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "display/skyline.h"
#include "display/texture.h"

namespace display {

// The texture array in the graphics memory, and which sheet stands where on it.
class Layers {
 public:
  Layers();
  ~Layers();
  Layers(const Layers&) = delete;
  Layers& operator=(const Layers&) = delete;

  struct Spot {
    int layer, x, y;
  };
  // Where the sheet stands; it is brought there if need be. `drawQueued` is called before anything
  // that this frame has drawn from is overwritten.
  Spot place(const Sheet& sheet, const std::function<void()>& drawQueued);

  void growToUsual();
  void beginFrame();
  void endFrame();
  bool works() const { return !layers_.empty(); }
  unsigned texture() const { return texture_; }
  std::size_t uploads() const { return uploads_; }  // in this frame
  std::size_t inUse() const;

 private:
  struct Layer {
    Skyline room{Sheet::LARGEST};
    std::shared_ptr<const int> filling = std::make_shared<int>();
    std::uint64_t lastFrame = 0;
  };
  bool grow(std::size_t count);
  bool fit(const Sheet& sheet, int layer);
  void makeRoom(const Sheet& sheet, const std::function<void()>& drawQueued);
  void empty(Layer& layer, const std::function<void()>& drawQueued);
  void upload(const Sheet& sheet);

  unsigned texture_ = 0;
  std::vector<Layer> layers_;
  std::size_t mostLayers_;  // that there can be
  std::uint64_t frame_ = 0;
  std::size_t uploads_ = 0;
  std::vector<std::uint8_t> pixels_;  // on their way
};

}  // namespace display
