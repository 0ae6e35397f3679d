#pragma once

#include "app/screen_fit.h"
#include "display/container.h"
#include "platform/files.h"

namespace app {

// What lies over the game on the screen: a picture until the login screen stands, and bars beside
// the game where the screen is wider.
class Surround final : public display::Container {
 public:
  Surround(const platform::Files& files, const ScreenFit& fit, int width, int height, bool splash);
  void removeSplash();

 private:
  display::DisplayObject* splash_ = nullptr;
};

}  // namespace app
