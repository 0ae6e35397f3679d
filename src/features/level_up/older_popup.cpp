/*
 * Loads a background picture and builds a level-up dialog around it when it arrives. Until then
 * the window is just an invisible cover over the game area, and a tap on it closes the window.
 * Once the picture is there, the OK button closes it instead. The stars have their own textures,
 * requested last, so the dialog doesn't wait for them.
 */
#include "core/language.h"
#include "core/snsdata.h"
#include "core/sound_control.h"
#include "frame/window_table.h"
#include "resources/res_lib.h"
#include "ui/game_area.h"
#include "ui/widgets/frames.h"
#include "ui/widgets/older_buttons.h"

namespace level_up {
namespace {

constexpr const char* STARS = "changjing";

// The level-up of the older town, which nothing opens today.
class LevelupWindowEx final : public ui::GameWindow {
 private:
  void onAdded() override {
    cover_.resize(ui::gameArea().width, ui::gameArea().height);
    cover_.setAlpha(0);
    cover_.setName("cover");
    onTap(cover_, [this] {
      if (!loader_.isLoaded()) dispose();
    });
    // Both outcomes are subscribed to before the load starts, so that neither can be missed.
    addListener(loader_.completed, [this] { build(); });
    addListener(loader_.failed, [this] { dispose(); });  // its cover would lock the screen
    loader_.load();
    core::SoundControl::getInstance().playSound(core::SoundControl::SOUND_SHENGJI);
  }

  // Names the same texture set as the request in build, so the two must change together.
  void otherClear() override { resources::ResLib::getInstance().DisposetextTrue(STARS); }

  void build() {
    auto& picture = add(std::make_unique<display::Image>(loader_.getBitmap()), 0);
    // Centres the picture: on a cover 1080 wide, a picture 800 wide starts at (1080 - 800) / 2 =
    // 140. The button and the stars are then placed from its bounds.
    picture.moveTo((cover_.width() - picture.width()) / 2,
                   (cover_.height() - picture.height()) / 2);
    const display::Rect place = picture.bounds();

    auto& ok = add<ui::BrelButton>("AbuttonCommonYellow", core::Language::getstr("ui_ok"));
    ok.setName("ok_btn");
    ok.infontColor(0x663300);
    ok.textSize(24);
    ok.resetTextBounds();
    ok.moveTo((cover_.width() - ok.width()) / 2, place.bottom() - 4);
    addListener(ok.triggered, [this] { dispose(); });

    // The bounds are captured by value, because this may run after build has returned. The stars
    // keep a fixed offset from the picture's corner.
    const auto twinkle = [this, place] {
      auto& stars = add<ui::BrelMovieClip>(
          resources::ResLib::getInstance().getTextures(STARS, "jiaxing"), 10);
      stars.moveTo(place.x + 68, place.y + 72);
    };
    keep(resources::ResLib::getInstance().UptextTrue(STARS, twinkle, [] {}));
  }

  ui::BrelCover& cover_ = add<ui::BrelCover>(0, 0);
  // The path is put together when the window is constructed, so RES_PATH must be set by then;
  // loading begins only in onAdded.
  resources::BinaryLoader loader_{
      resources::LibData(core::snsdata::getInstance().RES_PATH + "level_up_bg.png")};
};

using namespace frame::steps;
const frame::Windows olderPopupRows{
    [](frame::WindowTable& table) { table.recreate<LevelupWindowEx>("levelupwin").then(add); }};

}  // namespace
}  // namespace level_up
