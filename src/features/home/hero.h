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

  void standOn(double height);  // of the area: in a lower one he keeps his feet on the floor
  void showFace(const std::string& face);
  void play(bool playing);  // a page that is hidden costs nothing

 private:
  // A picture, and beneath it a copy that shines out of it.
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
  std::int32_t wingsShown_ = 0;  // by the server's id
  display::Watch<display::Tween> pulse_;
};

}  // namespace home
