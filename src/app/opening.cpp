/*
 * Builds the first screen in one go from an atlas among the application's files: a background that
 * fills the window and a start button over it. Without the atlas the screen still comes up, with
 * the button at its usual size.
 */
#include "app/opening.h"

#include <algorithm>

#include "platform/log.h"

namespace app {
namespace {

constexpr double START_ABOVE_BOTTOM = 400;  // its middle, in points
constexpr double PRESSED = 1.1;

// Never returns null: after a failure it logs the reason and hands out an empty atlas, so the
// caller can look up pictures without a check.
std::shared_ptr<const display::Atlas> loadAtlas(const Client& client, const std::string& path) {
  using platform::Folder;
  // Stands when either file can't be read; otherwise Atlas::read is given it to fill in its own
  // reason.
  std::string fault = "it can't be read";
  const auto texture = client.files.read(Folder::Application, path + "_etc.atf");
  const auto description = client.files.read(Folder::Application, path + ".xml");
  auto atlas =
      texture && description ? display::Atlas::read(*texture, *description, fault) : nullptr;
  if (!atlas) platform::log("no pictures from ", path, ": ", fault);
  return atlas ? atlas : std::make_shared<const display::Atlas>();
}

}  // namespace

Opening::Opening(const Client& client) {
  const auto atlas = loadAtlas(client, "pro_res/cn_preloadui");
  const display::Rect screen{0, 0, static_cast<double>(client.window.width()),
                             static_cast<double>(client.window.height())};

  // The dusk covers the whole screen, whatever its shape, and loses a little at its longer sides.
  auto& dusk = add<display::Image>(atlas->find("Alogin_bg1"));
  dusk.setScale(std::max(screen.width / dusk.width(), screen.height / dusk.height()));
  dusk.moveTo((screen.width - dusk.width()) / 2, (screen.height - dusk.height()) / 2);

  start_ = &add<display::Image>(atlas->find("start_btn"));
  start_->setName("start_btn");
  start_->resize(523, 192);  // also where the picture is missing
  // Taken after the resize, and before the scale, which would count in the width and height.
  start_->setPivot(start_->width() / 2, start_->height() / 2);
  start_->setScale(client.fit.scale);
  // Centred on the window, but its height is measured from the bottom of the game's area.
  start_->moveTo(screen.width / 2,
                 client.fit.game.bottom() - START_ABOVE_BOTTOM * client.fit.scale);
  start_->touched.listen([button = start_, scale = client.fit.scale](display::TouchEvent& event) {
    const bool down = event.is(display::TouchPhase::Began) || event.is(display::TouchPhase::Moved);
    button->setScale(down ? scale * PRESSED : scale);
    event.stop();
  });
}

}  // namespace app
