/*
 * Gives the activity windows their common frame: a title that sticks out at the top, a scene
 * picture and a close button. The constructor starts loading the title and leaves the placing to
 * the `fitted` handler, which needs the frame's final size. Pictures arrive later through
 * callbacks, whatever the state of the window by then. Two helpers find an activity's record and
 * write its period.
 */
#include "features/activities/shared/activity_dialog.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "ui/game_area.h"

namespace activities {
namespace {

constexpr double BOARD_FROM_FOOT = 91;  // the middle of a title's board lies on the frame's edge
constexpr std::size_t ABOVE_THE_BACKGROUND = 1;
// A title 281 high stands 190 above the frame's upper edge, since its lowest 91 lie on the frame.
constexpr double HIGHEST_RISE = 281 - BOARD_FROM_FOOT;

}  // namespace

std::shared_ptr<model::QVHdlistData> activityRecord(std::int32_t id) {
  constexpr std::int32_t FIRST_RECHARGE_REBATE = 1003;  // another activity in the other list
  const auto record = actions::info().getHdData(id);
  // Reads as (record or id 1003) ? record : other list. For 1003 missing in the first list the
  // result is null, not the other list's record.
  return record || id == FIRST_RECHARGE_REBATE ? record : actions::info().getHdKFData(id);
}

std::string period(double start, double end, DateForm form) {
  return form(start) + " - " + form(end);
}

// Takes null, so the result of `activityRecord` can be passed on unchecked.
std::string period(const std::shared_ptr<model::QVHdlistData>& activity, DateForm form) {
  if (!activity) return core::Language::getstr("hd_buxianzhi");
  return period(activity->starttime, activity->endtime, form);
}

ActivityDialog::ActivityDialog(Title first, std::string closeId) {
  titlePlace_.setTouchable(false);
  title(std::move(first));

  // Title and button are placed after the fitting: they stick out of the frame, and would push the
  // dialog off the middle.
  fitted.listen([this, closeId = std::move(closeId)] {
    ui::BrelPanel& frame = *ui<ui::BrelPanel>("rootWin");
    titlePlace_.setX(frame.area().width / 2);
    frame.put(titlePlace_);
    const double room = ui::gameArea().height - frame.area().height;
    // Leaves 190 for the title where it can, but never pushes the frame below the area. Room 436
    // gives 265.5, room 250 gives 190 instead of 172.5, and room 100 gives 100.
    frame.setY(std::min(room, std::max(HIGHEST_RISE, (room + HIGHEST_RISE / 2) / 2)));
    if (!has(closeId)) addCloseButton(closeId);
    onTap(closeId, [this] { hide(); });
  });
}

void ActivityDialog::title(Title title) {
  titlePlace_.clear();
  // Comes before the check for an empty name, so that an earlier title still loading can't turn up
  // after it was replaced or removed.
  titleFile_.cancel();
  if (title.picture.empty()) return;
  titleFile_.load("title", title.picture, "png", [this, title](const display::Texture& painted) {
    if (!painted) return;
    auto& image = titlePlace_.add<display::Image>(painted);
    image.setName(title.picture);
    image.resize(title.width, title.height);
    image.moveTo(-title.width / 2, BOARD_FROM_FOOT - title.height);
  });
}

void ActivityDialog::scene(const std::string& picture) {
  sceneFile_.load("big", picture, "jpg", [this, picture](const display::Texture& painted) {
    if (!painted || disposed()) return;
    // The old scene goes only when the new one is there, so a failed load leaves it standing. The
    // panel owns the image; `scene_` just points to it.
    if (scene_) scene_->removeFromParent();
    auto image = std::make_unique<display::Image>(painted);
    scene_ = image.get();
    scene_->setName(picture);
    ui<ui::BrelPanel>("scene")->add(std::move(image), ABOVE_THE_BACKGROUND);
  });
}

void ActivityDialog::writeCaptions(std::string_view timeId, std::string_view contentId) {
  write(timeId, core::Language::getstr("hd_shijian") + "：");
  write(contentId, core::Language::getstr("hd_neirong") + "：");
}

void ActivityDialog::addCloseButton(const std::string& id) {
  ui::BrelPanel& frame = *ui<ui::BrelPanel>("rootWin");
  auto& button = frame.add<ui::BrelNewButton>("close_btn");
  button.setName(id);
  button.moveTo(frame.area().width - 94, -40);
  // Entered by hand so that the button can be found by its id, as `onTap` needs right after this.
  // `emplace` would keep an existing entry, hence the `has` check before the call.
  UIDic.emplace(button.name(), display::Watch<DisplayObject>(button));
}

}  // namespace activities
