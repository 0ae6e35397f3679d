#pragma once

#include "app/client.h"
#include "display/container.h"
#include "display/image.h"

namespace app {

// The first picture: dusk over the red cliffs, and the button that leads into the game.
class Opening final : public display::Container {
 public:
  explicit Opening(const Client& client);
  View startPanel() const { return {"panel", "start", start_}; }

 private:
  display::Image* start_;
};

}  // namespace app
