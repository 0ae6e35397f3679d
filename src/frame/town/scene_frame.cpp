/*
 * Loads the town's background by the number in the player's map, and plants two animated trees
 * over the town. SceneFrame remembers that number: a call with the same one only sends FLY_CHANGE,
 * a new one clears the picture and starts a load unless one is running. SceneBgTopFrame works on
 * its own and adds its trees when it joins the stage.
 */
#include "frame/town/scene_frame.h"

#include "core/game.h"
#include "core/town_events.h"
#include "model/jdata.h"
#include "model/town/home.h"
#include "platform/log.h"
#include "resources/res_lib.h"
#include "ui/game_area.h"
#include "ui/widgets/movie.h"
#include "ui/widgets/pictures.h"

namespace frame {

void SceneFrame::makeMyView() {
  const auto& map = model::JData::getInstance().getMyData().map;
  if (!map) return;
  if (map->bgid == bgid_) return core::send(core::FLY_CHANGE);
  clear();
  // Numbers above 100 share picture 1: 250 gives gamebg1, 7 gives gamebg7.
  bgid_ = map->bgid > 100 ? 1 : map->bgid;
  if (!loading_) load();
}

void SceneFrame::load() {
  const std::string key = "gamebg" + std::to_string(bgid_);
  loader_.emplace(
      resources::LibData(core::snsdata::getInstance().RES_PATH + "new_" + key + ".jpg", key));
  loader_->completed.listen([this] {
    loading_ = false;
    add<display::Image>(loader_->getBitmap()).setScale(2);
  });
  loader_->failed.listen([this](const std::string& fault) {
    loading_ = false;
    platform::log(fault);
  });
  // Set before load(), so that a listener called from within it has the last word on the flag.
  loading_ = true;
  loader_->load();
}

void SceneFrame::free() {
  clear();
  loader_.reset();
  // Left set, this would keep makeMyView() from starting another load.
  loading_ = false;
}

SceneBgTopFrame::SceneBgTopFrame() {
  setScale(core::Game::getInstance().offsetScale);
  setTouchable(false);
}

void SceneBgTopFrame::onAdded() {
  const auto plant = [this](const char* prefix, double x, double y) {
    auto& tree = add<ui::brelMovie>(200);
    tree.images(resources::ResLib::getInstance().getTextures("shu_effect", prefix));
    tree.moveTo(x, y);
    tree.start();
  };
  const display::Rect screen = ui::gameArea();
  // On an area 1000 wide this tree stands at x 675.
  plant("ss_", screen.width - 325, 0);
  plant("xs_", 0, screen.height - 230);
}

void SceneBgTopFrame::loadBackground() {
  loader_.load(core::snsdata::getInstance().RES_PATH + "scene_shu_bg.png",
               [this](const display::Texture& picture) {
                 const display::Rect screen = ui::gameArea();
                 add<display::Image>(picture).resize(screen.width, screen.height);
               });
}

}  // namespace frame
