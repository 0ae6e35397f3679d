#pragma once

#include <cstdint>
#include <string>

#include "display/image.h"
#include "ui/blocks/picture_file.h"
#include "ui/component.h"

namespace equipment {

// A hero in full figure on the ledge of his homeland, with his wings behind him. A picture that
// can't be loaded is left out.
class Portrait : public ui::Component {
 public:
  // `factor` is the panel's height on this screen, divided by its height in the layout.
  Portrait(double width, double height, double factor, std::string face);

  void showWings(std::int32_t serverId);  // one of the player's own wings; 0: none

 private:
  void otherClear() override;
  void loadMapBg();
  void loadMapJS();
  void stand(Container& layer, const char* name, const display::Texture& texture, double left,
             double down);

  const double width_, height_, factor_;
  const std::string face_;
  Container& homeland_ = add<Container>();
  Container& wings_ = add<Container>();
  Container& figure_ = add<Container>();
  ui::PictureFile homelandFile_, wingsFile_, figureFile_;
  bool figureIsLate_ = false;  // the figure's picture wasn't in memory, and comes from its file
};

}  // namespace equipment
