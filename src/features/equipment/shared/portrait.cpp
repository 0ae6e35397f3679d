/*
 * Builds a hero's picture from three layers, homeland at the back, wings in between and figure in
 * front. Each picture is loaded by name and placed when its texture arrives, so the order of
 * arrival doesn't change which one covers which. The constructor starts the homeland and the
 * figure, while wings come and go through showWings. Figure and wings share stand, which sets them
 * on a common ground line with shifts chosen by the face.
 */
#include "features/equipment/shared/portrait.h"

#include <algorithm>

#include "core/convert.h"
#include "model/wings.h"

namespace equipment {
namespace {

// How far the pictures of a face are moved from the middle of the ground line.
struct Shifts {
  std::string_view face;
  double left = 0, down = 0, wingsLeft = 0;
};
constexpr Shifts SHIFTS[] = {{"1", 50, 490, 180},  {"2", 50, 480, 50},   {"3", 100, 480, 100},
                             {"4", 100, 480, 100}, {"5", 150, 450, 150}, {"6", 170, 450, 170},
                             {"7", 130, 450, 130}, {"8", 100, 430, 100}};
constexpr double FIRST_FACE_DOWN_FROM_FILE = 450;
constexpr double GROUND_LINE = 950;

Shifts shiftsOf(std::string_view face) {
  // A face that isn't in the table gets zero shifts, so its pictures stand unshifted on the ground
  // line.
  const auto found = std::ranges::find(SHIFTS, face, &Shifts::face);
  return found == std::end(SHIFTS) ? Shifts{} : *found;
}

}  // namespace

Portrait::Portrait(double width, double height, double factor, std::string face)
    : width_(width), height_(height), factor_(factor), face_(std::move(face)) {
  setTouchable(false);
  setClip(display::Rect{0, 0, width, height});
  if (face_.empty()) return;  // a role that hasn't chosen its figure yet
  loadMapBg();
  loadMapJS();
}

void Portrait::otherClear() {
  // The callbacks hold `this`, so loads that are still under way are called off here.
  for (ui::PictureFile* file : {&homelandFile_, &wingsFile_, &figureFile_}) file->cancel();
}

// The homeland fills the panel without being squeezed: a low screen shows less of its sky.
void Portrait::loadMapBg() {
  const std::string name =
      "choiesJiaose_" + std::to_string(core::toInteger(std::string_view(face_)));
  homelandFile_.load(name, "jpg", [this](const display::Texture& texture) {
    if (!texture) return;
    auto& homeland = homeland_.add<display::Image>(texture);
    homeland.setName("_bg");
    // The larger ratio covers both sides. A picture of 1000 by 1000 in a panel of 1000 by 800 has
    // ratios 1 and 0.8; it is scaled by 1 and moved to y = -200, and the clip cuts off the top
    // 200.
    homeland.setScale(std::max(width_ / texture.width, height_ / texture.height));
    homeland.moveTo((width_ - homeland.width()) / 2, height_ - homeland.height());
  });
}

void Portrait::loadMapJS() {
  figureFile_.load("jiaose_" + face_, "png", [this](const display::Texture& texture) {
    const Shifts shifts = shiftsOf(face_);
    // A texture in memory arrives during load, while figureIsLate_ is still false, and face "1" is
    // then shifted down by 490; from a file it arrives later and is shifted by 450.
    const double down = face_ == "1" && figureIsLate_ ? FIRST_FACE_DOWN_FROM_FILE : shifts.down;
    stand(figure_, "jsbg", texture, shifts.left, down);
  });
  figureIsLate_ = true;  // a picture that is in memory has been placed by now
}

void Portrait::showWings(std::int32_t serverId) {
  // Cancelled before the layer is cleared, so that wings asked for earlier can't land beside the
  // new ones.
  wingsFile_.cancel();
  wings_.clear();
  if (serverId == 0) return;
  const auto wings = model::WingsLib::getInstance().getWDatabyphpid(serverId);
  const std::string name = "chibang_big_" + core::toText(wings ? wings->id : 0);
  wingsFile_.load(name, "png", [this](const display::Texture& texture) {
    stand(wings_, "jsbg_cb", texture, shiftsOf(face_).wingsLeft, 0);
  });
}

void Portrait::stand(Container& layer, const char* name, const display::Texture& texture,
                     double left, double down) {
  if (!texture) return;
  auto& picture = layer.add<display::Image>(texture);
  picture.setName(name);
  picture.setPivot(0, texture.height);
  picture.setScale(factor_ + 0.2);
  // The pivot is the lower left corner, so y is where the picture's foot lands. With a width of
  // 800, a factor of 0.5, a texture 600 wide and face "2" (50, 480), x is (800 - 300) / 2 - 25 =
  // 225 and y is (950 + 480) * 0.5 = 715.
  picture.moveTo((width_ - texture.width * factor_) / 2 - left * factor_,
                 (GROUND_LINE + down) * factor_);
}

}  // namespace equipment
