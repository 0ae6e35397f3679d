#pragma once

#include <functional>
#include <memory>

#include "frame/window_table.h"

namespace frame {

// Holds the one window of a name, and the atlas that it needs. Both are released whichever way the
// window closes.
class Slot {
 public:
  Slot(const Row& row, display::Container& layer) : row(row), layer_(layer) {}

  const Row& row;
  std::function<void(ui::Window&)> made;  // called before any step
  std::function<void()> failed;           // called without a window: no atlas came, or it broke off

  ui::Window* window() const { return window_.get(); }
  bool loading() const { return loading_.active(); }
  const core::WindowRequest& request() const { return request_; }  // the last one made

  void open(core::WindowRequest request);  // loads the atlas, then runs the row's steps
  void prepare();                          // only makes the window
  void close();                            // also gives up an atlas that is on its way

 private:
  void make(const core::WindowRequest& request);
  void run();
  void release();

  display::Container& layer_;
  core::WindowRequest request_;
  std::unique_ptr<ui::Window> window_;
  platform::Subscription loading_, ending_;
  bool hasAtlas_ = false;
};

}  // namespace frame
