#pragma once

#include <string>

#include "display/image.h"
#include "ui/blocks/picture_file.h"
#include "ui/component.h"

namespace home {

// The player's figure with its wings, breathing, in the coordinates of the page's middle area.
class Hero final : public ui::Component {
 public:
  Hero();

  void standOn(double height);  // scales the figure to the area's height, feet on the floor
  void showFace(const std::string& face);
  void play(bool playing);  // pause it while the page is hidden, so that it causes no frames

 private:
  // A picture, and behind it a copy that grows and fades to make a glow.
  struct Figure {
    display::Container& layer;
    ui::PictureFile file{};
    display::Image *picture = nullptr, *copy = nullptr;
  };
  void otherClear() override;
  void loadMapJS();
  void showWings();
  void clear(Figure& figure);
  void place(Figure& figure, const display::Texture& texture, display::Point middle);
  display::Tween& animate(ui::Duration length);
  display::Tween& shine(display::Image& copy);
  void pulse();

  Figure wings_{add<Container>()}, hero_{add<Container>()};
  display::MotionClock clock_;
  std::string face_;
  std::int32_t wingsShown_ = 0;  // the server's id of the wings that show
  display::Watch<display::Tween> pulse_;
};

}  // namespace home
