/*
 * Builds the picture of a player standing in his homeland. show() starts a chain in which each
 * file's callback starts the next load: homeland, figure, then wings if there are any. Each
 * picture goes to a layer of its own, so the wings lie behind the figure although they come last.
 * The face and wings given to show() are kept for the later links of the chain.
 */
#include "features/other_player/scene.h"

#include <algorithm>

#include "display/image.h"

namespace other_player {
namespace {

constexpr double FIGURE_SCALE = 0.75, FEET_ABOVE_THE_EDGE = 40;

// By face: how far the figure stands to the right of the middle, and where the wings meet its back.
constexpr struct {
  double right, wingsRight, wingsUp;
} STANCES[] = {{30, -10, 260}, {0, 0, 260},   {0, -10, 290}, {0, -10, 260},
               {0, -20, 280},  {0, -10, 260}, {0, -70, 280}, {0, -30, 220}};

}  // namespace

void Scene::show(std::int32_t face, std::int32_t wings, std::function<void()> stands) {
  face_ = face;
  wingsId_ = wings;
  setClip(display::Rect{0, 0, width_, height_});
  homelandFile_.load("choiesJiaose_" + std::to_string(face), "jpg",
                     [this, stands = std::move(stands)](const display::Texture& picture) {
                       if (picture) {  // it fills the panel unsqueezed, and loses some of its sky
                         auto& land = homeland_.add<display::Image>(picture);
                         // The larger ratio covers the panel in both directions. For a panel of
                         // 400 by 600 and a picture of 800 by 600 the ratios are 0.5 and 1: at
                         // scale 1 the land is 800 wide, starts at -200, and the clip cuts 200
                         // from each side.
                         land.setScale(std::max(width_ / picture.width, height_ / picture.height));
                         land.moveTo((width_ - land.width()) / 2, height_ - land.height());
                       }
                       // Called with or without a homeland, or a missing background would stop the
                       // chain and `stands` would not be called.
                       loadFigure(stands);
                     });
}

void Scene::loadFigure(std::function<void()> stands) {
  figureFile_.load("jiaose_" + std::to_string(face_), "png",
                   [this, stands = std::move(stands)](const display::Texture& picture) {
                     stand(figure_, picture, STANCES[face_ - 1].right, 0);
                     if (wingsId_ != 0) loadWings();
                     // Doesn't wait for the wings, which may still be loading.
                     stands();
                   });
}

void Scene::loadWings() {
  wingsFile_.load(
      "chibang_big_" + std::to_string(wingsId_), "png", [this](const display::Texture& picture) {
        stand(wings_, picture, STANCES[face_ - 1].wingsRight, STANCES[face_ - 1].wingsUp);
      });
}

// Centres the picture, shifts it by `right`, and puts its lower edge `up` above the feet. In a
// height of 600 with `up` 260 that edge lies at 600 - 40 - 260 = 300.
void Scene::stand(Container& layer, const display::Texture& picture, double right,
                  double up) const {
  if (!picture) return;
  auto& image = layer.add<display::Image>(picture);
  image.setScale(FIGURE_SCALE);
  image.moveTo((width_ - image.width()) / 2 + right,
               height_ - FEET_ABOVE_THE_EDGE - up - image.height());
}

void Scene::otherClear() {
  // The callbacks hold `this` and fill its layers, so loads under way must not outlive the scene's
  // content.
  for (ui::PictureFile* file : {&homelandFile_, &figureFile_, &wingsFile_}) file->cancel();
}

}  // namespace other_player
