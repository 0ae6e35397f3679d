/*
 * Celebrates a new level and sends the events that belong to it. As soon as the window's layout is
 * complete, the hints, the sound and the general level-up event go out, and then the movie and the
 * caption start. The end of the movie leads to a fade of one second, after which the window hides
 * itself.
 */
#include "actions/steps.h"
#include "core/home_events.h"
#include "core/sound_control.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"
#include "ui/item_window.h"
#include "ui/widgets/movie.h"

namespace level_up {
namespace {

using namespace std::chrono_literals;

// The hints that are sent on reaching exactly these levels, in this order.
struct Tip {
  std::vector<std::int32_t> levels;
  core::ViewEvent<> event;
  std::int32_t model::UserInfo::*flag = nullptr;  // the mark that the window behind the hint reads
};
// A level may stand in several rows and then sends each of them: level 20 sends the first and the
// third, level 5 the first and the fourth.
const Tip TIPS[] = {
    {{5, 10, 15, 20, 25, 30}, core::JINENG_NEW_TIP},
    {{12}, core::SHOW_DAY_GIFT_ICON_12_LEVEL},
    {{11, 20, 35, 45}, core::UPDATE_VIDEO_PLAY_TIP, &model::UserInfo::isvideoHint},
    {{5}, core::SHOW_HINT_BINGFA_BTN},
    {{7}, core::XIUXING_NEW_TIP, &model::UserInfo::is7Hint},
    {{11}, core::ZUDUI_NEW_TIP},
};

// Celebrates the level that the record has, and goes by itself. Touches pass through it.
class QVLeveUpWindow final : public ui::GameItemWindow {
 public:
  QVLeveUpWindow() { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    ui::BrelPanel& root = *ui<ui::BrelPanel>("rootWin");
    root.setY(-100);
    root.hideBackground();
    ui("cover")->setVisible(false);
    setTouchable(false);

    announce();

    levEffect_ = &root.add<ui::brelMovie>(100);
    levEffect_->images(resources::ResLib::getInstance().getTextures("effect", "level_up_"));
    levEffect_->moveTo(158, 254);
    levEffect_->setScale(2);
    levEffect_->start();
    wrap_ = addListener(levEffect_->BrelMovieComplete, [this] { fade(); });
    // A movie that did not start will not report its end, so without this the window would stay on
    // the screen.
    if (!levEffect_->isStart()) fade();  // its pictures are missing

    auto& words = root.add<display::Image>(ui::picture("leveup"));
    // The pivot is added again in the position, so that at full size the picture's corner lies at
    // 254, 388 while it grows around the pivot.
    words.setPivot(279, 106);
    words.moveTo(254 + 279, 388 + 106);
    words.setScale(0.2);
    tween(1500ms, display::curves::easeOutElastic).scaleTo(words, 1);
  }

  void otherClear() override { levEffect_->stop(); }

  static void announce() {
    const std::int32_t level = actions::info().level;
    for (const Tip& tip : TIPS) {
      if (!std::ranges::count(tip.levels, level)) continue;
      // The mark is set before the event goes out, so that a listener which reads it at once finds
      // it set.
      if (tip.flag) actions::info().*tip.flag = 1;
      core::send(tip.event);
    }
    core::SoundControl::getInstance().playSound(core::SoundControl::SOUND_LEVELUP);
    core::send(core::LEVEL_UP);
  }

  void fade() {
    // Without this, a further completion of the movie could start a second fade. The listener's
    // number must therefore be stored before this runs.
    removeListener(wrap_);
    tween(1s).fadeTo(*this, 0).finished.listen([this] { hide(); });
  }

  ui::brelMovie* levEffect_ = nullptr;
  Listener wrap_ = 0;
};

using namespace frame::steps;
const frame::Windows levelUpPopupRows{[](frame::WindowTable& table) {
  table.reuse<QVLeveUpWindow>("qvleveupwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace level_up
