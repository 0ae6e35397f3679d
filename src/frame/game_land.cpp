#include "frame/game_land.h"

#include "core/town_events.h"
#include "frame/notice_frame.h"
#include "frame/town/top_roll_frame.h"
#include "model/jdata.h"

namespace frame {

GameLand::GameLand() {
  setVisible(false);
  TopRollFrame::getInstance().put(scene);
  TopRollFrame::getInstance().put(birds);
  addListener(core::SCENE_FRAME_CHANGE, [this] { scene.makeMyView(); });
  addListener(core::ACTIVITY_SHOW_HEAVEN, [this] { showHeaven(true); });
  addListener(core::ACTIVITY_HIDE_HEAVEN, [this] { showHeaven(false); });
}

// The town's parts aren't on the stage, so leaving the stage doesn't end them: this must.
void GameLand::otherClear() {
  scene.dispose();
  overlay.dispose();
  birds.dispose();
}

void GameLand::showHeaven(bool shown) {
  setVisible(shown);
  model::JData::getInstance().getMe().is_war_win = !shown;
  NoticeFrame::getInstance().setVisible(!shown);
}

}  // namespace frame
