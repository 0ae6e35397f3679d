/*
 * Fills the screen around the game. It lays a splash over the game's area if asked, then splits
 * the spare width into two equal bars, each with a rail along the game's edge. The pictures are
 * stretched to their places.
 */
#include "app/surround.h"

#include "display/image.h"
#include "platform/bitmap.h"
#include "platform/log.h"

namespace app {
namespace {

constexpr double RAIL = 13;  // the width of a bar's inner edge, in device pixels

// A picture that can't be had gives an empty texture and a line in the log, so the rest is still
// built.
display::Texture picture(const platform::Files& files, const std::string& name) {
  const std::string path = "pro_res/native/" + name;
  auto bytes = files.read(platform::Folder::Application, path);
  const display::Texture texture(
      bytes ? display::Sheet::fromPicture(std::make_shared<const std::string>(*std::move(bytes)))
            : nullptr);
  if (texture) return texture;
  platform::log("no picture from ", path);
  return {};
}

}  // namespace

Surround::Surround(const platform::Files& files, const ScreenFit& fit, int width, int height,
                   bool splash) {
  const auto show = [&](const std::string& name, const display::Rect& place) {
    auto& image = add<display::Image>(picture(files, name));
    image.resize(place.width, place.height);
    image.moveTo(place.x, place.y);
    image.setTouchable(false);
    return &image;
  };
  if (splash) splash_ = show("default_10e_png.jpg", fit.game);
  // With a width of 1200 and a game of 1080, a bar is 60 wide and the left rail covers 47 to 60.
  const double bar = (width - fit.game.width) / 2;
  if (bar <= 0) return;
  const double right = fit.game.right();
  show("left_bg2_class.png", {0, 0, bar, static_cast<double>(height)});
  show("left_bg1_class.png", {bar - RAIL, 0, RAIL, static_cast<double>(height)});
  show("right_bg2_class.png", {right, 0, bar, static_cast<double>(height)});
  show("right_bg1_class.png", {right, 0, RAIL, static_cast<double>(height)});
}

// Clearing the pointer makes a second call do nothing.
void Surround::removeSplash() {
  if (splash_) splash_->removeFromParent();
  splash_ = nullptr;
}

}  // namespace app
