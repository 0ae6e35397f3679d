#pragma once

#include <vector>

#include "app/client.h"
#include "display/container.h"
#include "display/image.h"

namespace app {

// The screen before the game: dusk over the red cliffs, the bar while the game loads, and the
// button that leads in.
class Loginframe final : public display::Container {
 public:
  explicit Loginframe(const Client& client) : client_(client) {}

  void showLoading();  // hides the start button
  void showStartBtn();
  void showProgress();
  void progressValue(std::size_t current, std::size_t total);
  void showLogin();  // everything has loaded

  std::vector<View> views() const;

 protected:
  // Off the stage it holds nothing, so that its art can go; it is built anew each time.
  void onAdded() override;
  void onRemoved() override;

 private:
  const Client& client_;
  display::Container* start_ = nullptr;
  display::Container* loading_ = nullptr;
  display::Image* fill_ = nullptr;
};

}  // namespace app
