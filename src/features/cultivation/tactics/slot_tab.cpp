/*
 * Fills the slots from the skill records and turns touches on the list's tiles into taps or drags.
 * bindTiles comes first, since it makes the tiles, slots and listeners that the rest works on. A
 * touch goes through onListTouch to follow, which keeps a single gesture; moves lead to beginDrag
 * and dragTo, and a lift to the tab's place function or to open. A drop or a tap on a slot only
 * makes a request: the slots are redrawn when the event of the reply reaches showSlots.
 */
#include "features/cultivation/tactics/slot_tab.h"

#include <algorithm>
#include <cmath>

#include "actions/steps.h"
#include "core/convert.h"
#include "core/home_events.h"
#include "core/language.h"
#include "display/toolkit.h"

namespace cultivation {
namespace {

using namespace std::chrono_literals;
using display::TouchPhase;

// A name ends in its level: "LV.9", or "LV.10".
std::string withoutLevel(const model::WarSkillDataQV& skill) {
  // The suffix is "LV." and the digits, so 4 characters at level 9 and 5 at level 10. The min
  // keeps the subtraction from wrapping around for a name shorter than that, which comes out
  // empty.
  const std::size_t suffix = skill.level >= 10 ? 5 : 4;
  return skill.name.substr(0, skill.name.size() - std::min(suffix, skill.name.size()));
}

// Gives null for an empty place. Places count from 1, because beginDrag takes place 0 to mean that
// a tactic isn't placed.
model::WarSkillLibQV::Skill placedOn(std::int32_t place) {
  for (const auto& [id, skill] : model::WarSkillLibQV::getInstance().list)
    if (skill->place == place) return skill;
  return nullptr;
}

}  // namespace

// Call it once, when the layout is ready: a second call would put another tile into each box and
// double the listeners.
void SlotTab::bindTiles(const char* boxPrefix, std::size_t count) {
  for (std::size_t at = 0; at < count; ++at) {
    auto& tile = ui<ui::BrelPanel>(nth(boxPrefix, at))->add<ui::IconSkillQV>();
    addListener(tile.touched, [this, &tile](const auto& event) { onListTouch(tile, event); });
    tiles_.push_back(&tile);
  }
  for (std::size_t at = 0; at < rules_.gates.size(); ++at) {
    // Boxes are named by place, not by index: with firstPlace 5, index 2 is "slot_7".
    auto& box = *ui<ui::BrelPanel>("slot_" + std::to_string(rules_.firstPlace + at));
    auto& lock = ui::addSkillLock(box);
    auto& tile = box.add<ui::IconSkillQV>();
    onTap(tile, [&tile] {
      if (tile.skilldata) skill_off(tile.skilldata->SeverId);
    });
    slots_.push_back({&box, &lock, &tile});
  }

  addListener(rules_.placed, [this] { showSlots(); });
  // The event serves both tabs, so the id's kind decides whether this one has to redraw.
  addListener(OFF_SKILL_SUCESS, [this](std::int32_t id) {
    if (model::WarSkillLibQV::checkSkillType(std::to_string(id), rules_.kind)) showSlots();
  });
  addListener(SKILL_LEVE_UP_SUCESS, [this] { onRaised(); });
}

// A base record with SeverId 0 and a curId other than 0 is replaced by the record under that
// curId. In all other cases the base itself is returned, which is null for an unknown id.
SlotTab::Skill SlotTab::shownRecord(const std::string& baseId) {
  const auto& skills = model::WarSkillLibQV::getInstance();
  const Skill base = skills.getById(core::toReal(baseId));
  return base && base->SeverId == 0 && base->curId != 0 ? skills.getById(base->curId) : base;
}

void SlotTab::showSlots() {
  for (std::size_t at = 0; at < slots_.size(); ++at) {
    const auto place = static_cast<std::int32_t>(rules_.firstPlace + at);
    const int gate = rules_.gates[at];
    // A slot opens at its gate exactly: with a gate of 20 it is locked at level 19 and open at 20.
    // The caption prefers a placed tactic's name to the lock's text.
    const bool locked = actions::info().level < gate;
    const Skill skill = placedOn(place);
    slots_[at].lock->setVisible(locked);
    slots_[at].tile->setData(skill, TILE, TILE, {.showName = false});
    write("caption_" + std::to_string(place),
          skill    ? withoutLevel(*skill)
          : locked ? core::Language::getstr("qv_ac_358", {{"num", gate}})
                   : core::Language::getstr("qv_ac_355"));
  }
}

// Reads the tiles, not the records, so showSlots has to run before it.
bool SlotTab::anyPlaced() const {
  return std::ranges::any_of(slots_,
                             [](const Slot& slot) { return slot.tile->skilldata != nullptr; });
}

// Both tabs tell the bar, whose badge stands for all tactics. So neither goes by its own list.
void SlotTab::onRaised() {
  showList();
  showSlots();
  const bool moreToRaise =
      std::ranges::any_of(model::WarSkillLibQV::getInstance().list,
                          [](const auto& entry) { return ui::mayBeRaised(*entry.second); });
  core::send(moreToRaise ? core::JINENG_UP_TIP : core::JINENG_TIP_REMOVE);
}

// Tiles and boxes lie deeper in the layout, so the point goes by way of the stage into the tab's
// own coordinates, the same ones that the finger's position is given in.
display::Point SlotTab::middleOf(const DisplayObject& tile) const {
  return fromStage(tile.toStage({TILE / 2, TILE / 2}));
}

// Keeps `gesture_` up to date for the finger that came down last. Returns the gesture when that
// finger is lifted inside the tab.
std::optional<SlotTab::Gesture> SlotTab::follow(const display::TouchEvent& event) {
  if (event.is(TouchPhase::Began)) {
    // A second finger cancels the first one's drag without placing anything.
    endGesture();
    gesture_ = Gesture{event.touch.finger};
    return std::nullopt;
  }
  if (!gesture_ || gesture_->finger != event.touch.finger || event.is(TouchPhase::Moved))
    return std::nullopt;
  // The copy saves target and serverId for onListTouch, as endGesture clears the original. A lift
  // outside the band, or a touch that ends in another way, drops the gesture.
  const Gesture ended = *gesture_;
  endGesture();
  if (event.is(TouchPhase::Ended) && band().area().contains(event.in(band()))) return ended;
  return std::nullopt;
}

void SlotTab::endGesture() {
  if (!gesture_) return;
  // The glide is detached before the picture goes, so that it doesn't go on moving a removed
  // picture.
  display::Toolkit::get().motion.detach(glide_);
  if (gesture_->picture) gesture_->picture->removeFromParent();
  if (gesture_->target) showTarget(*gesture_->target, false);
  gesture_.reset();
}

void SlotTab::onListTouch(const ui::IconSkillQV& tile, const display::TouchEvent& event) {
  if (const std::optional<Gesture> ended = follow(event)) {
    // Only a drag over an open slot sets a target. With firstPlace 5 and target 2 the tactic goes
    // to place 7.
    if (ended->target)
      rules_.place(static_cast<std::int32_t>(rules_.firstPlace + *ended->target), ended->serverId);
    else if (event.taps(tile) && !tile.is_lock && tile.skilldata)
      open(tile.skilldata);
  } else if (event.is(TouchPhase::Moved) && gesture_ && gesture_->finger == event.touch.finger) {
    // The picture tells whether the drag has begun. If beginDrag refuses, it stays null and the
    // next move asks again.
    if (gesture_->picture)
      dragTo(event.in(*this));
    else
      beginDrag(tile, event.in(*this));
  }
}

void SlotTab::beginDrag(const ui::IconSkillQV& tile, display::Point finger) {
  const Skill& skill = tile.skilldata;
  if (!skill || skill->SeverId == 0 || skill->place != 0 || tile.is_lock) return;
  auto& picture = add<display::Image>(ui::skillPicture(skill->icon));
  picture.setName("dragged");
  picture.setTouchable(false);
  // The pivot in the middle makes moveTo centre the picture on the finger.
  picture.setPivot(picture.width() / 2, picture.height() / 2);
  picture.resize(TILE * scalingProportion, TILE * scalingProportion);
  picture.moveTo(finger.x, finger.y);
  gesture_->picture = &picture;
  gesture_->serverId = skill->SeverId;
}

void SlotTab::dragTo(display::Point finger) {
  // Each move restarts the glide, so the picture heads for the newest position and doesn't work
  // through old ones.
  glide_.restart(100ms).moveTo(*gesture_->picture, finger.x, finger.y);
  display::Toolkit::get().motion.attach(glide_);

  // The catching area is a square around the slot's middle: a scalingProportion of 0.5 gives 164 *
  // 0.5 / 2 = 41 to each side. The first open slot that matches wins, and showTarget is called for
  // each slot so that the previous one goes dark.
  const double reach = TILE * scalingProportion / 2;
  gesture_->target.reset();
  for (std::size_t at = 0; at < slots_.size(); ++at) {
    const display::Point middle = middleOf(*slots_[at].box);
    if (!gesture_->target && !slots_[at].lock->visible() &&
        std::abs(finger.x - middle.x) <= reach && std::abs(finger.y - middle.y) <= reach)
      gesture_->target = at;
    showTarget(at, gesture_->target == at);
  }
}

}  // namespace cultivation
