#pragma once

#include <cstdint>
#include <functional>

#include "ui/blocks/picture_file.h"
#include "ui/component.h"

namespace other_player {

// A player's figure in his homeland, with his wings behind him. The three pictures are fetched one
// after the other, and one that can't be had is left out.
class Scene : public ui::Component {
 public:
  Scene(double width, double height) : width_(width), height_(height) { setTouchable(false); }

  // `face` is from 1 to 8, and `wings` the table's id of a pair, or 0. `stands` is called when the
  // figure has come or failed; the wings may follow later.
  void show(std::int32_t face, std::int32_t wings, std::function<void()> stands);

 private:
  void otherClear() override;
  void loadFigure(std::function<void()> stands);
  void loadWings();
  void stand(Container& layer, const display::Texture& picture, double right, double up) const;

  const double width_, height_;
  std::int32_t face_ = 1, wingsId_ = 0;
  Container& homeland_ = add<Container>();
  Container& wings_ = add<Container>();
  Container& figure_ = add<Container>();
  ui::PictureFile homelandFile_, figureFile_, wingsFile_;
};

}  // namespace other_player
