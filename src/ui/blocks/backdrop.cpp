/*
 * Loads a picture once the window is built and puts it into the panel at index 1.
 */
#include "ui/blocks/backdrop.h"

namespace ui {

Backdrop::Backdrop(Window& owner, std::string panel, std::string name, std::string type,
                   std::string folder)
    : Block(owner) {
  owner.whenBuilt([=, this] {
    BrelPanel& host = *owner_.ui<BrelPanel>(panel);
    owner_.ended.listen([this] { file_.cancel(); });
    file_.load(folder, name, type, [this, &host](const display::Texture& texture) {
      constexpr std::size_t ABOVE_THE_BACKGROUND = 1;
      if (texture) host.add(std::make_unique<display::Image>(texture), ABOVE_THE_BACKGROUND);
      // Cleared before the signal, so that listeners already see pending() as false, even if no
      // picture came.
      pending_ = false;
      settled();
    });
  });
}

}  // namespace ui
