#include "frame/slot.h"

#include "display/toolkit.h"
#include "platform/log.h"
#include "resources/res_lib.h"

namespace frame {

void Slot::open(core::WindowRequest request) {
  if (row.recreate) close();
  request_ = std::move(request);
  if (row.atlas.empty() || hasAtlas_) return run();
  auto loading = resources::ResLib::getInstance().UptextTrue(
      row.atlas,
      [this] {
        loading_.end();
        hasAtlas_ = true;
        run();
      },
      [this] {
        close();
        failed();
      });
  if (loading.active()) loading_ = std::move(loading);
}

void Slot::prepare() {
  try {
    if (!window_) make({});
  } catch (const std::exception& fault) {
    platform::log(row.className, " broke off: ", fault.what());
  }
}

void Slot::make(const core::WindowRequest& request) {
  auto window = row.make(request);
  if (window_) window_->dispose();  // the constructor has opened this name a second time
  window_ = std::move(window);
  ending_ = window_->ended.subscribe([this] { release(); });
  made(*window_);
}

// Any step may end the window, or open its name again.
void Slot::run() {
  const core::WindowRequest request = request_;
  ui::Window* window = nullptr;
  const auto take = [&](const std::vector<Step>& steps) {
    for (const Step& step : steps)
      if (!window->disposed()) step.run({*window, request, layer_});
  };
  try {
    const bool fresh = !window_;
    if (fresh) make(request);
    window = window_.get();
    if (fresh) take(row.once);
    take(row.then);
  } catch (const std::exception& fault) {
    platform::log(row.className, " broke off: ", fault.what());
    if (window && window->disposed()) return;
    close();  // half a window would cover the game and lead nowhere
    failed();
  }
}

void Slot::close() {
  if (const ui::Window* closing = window_.get()) {
    window_->dispose();
    if (window_.get() != closing) return;
  }
  release();  // there is no window, or it is in the middle of closing and has called this itself
}

void Slot::release() {
  ending_.end();
  loading_.end();
  request_ = {};
  if (window_) display::Toolkit::get().discard(std::move(window_));
  if (std::exchange(hasAtlas_, false)) resources::ResLib::getInstance().DisposetextTrue(row.atlas);
}

}  // namespace frame
