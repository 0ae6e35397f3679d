/*
 * Fills a tile with a tactic's picture or a lock, its name and a bobbing mark. A fill stores the
 * record and the box first, since the steps after it read both. The name widget is kept between
 * fills, while the picture and the mark are made anew. Drawing starts the mark's motion, so a tile
 * out of sight costs no animation.
 */
#include "ui/blocks/skill_tile.h"

#include <algorithm>

#include "display/painter.h"
#include "display/toolkit.h"
#include "model/jdata.h"
#include "resources/res_lib.h"
#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"

namespace ui {
namespace {

constexpr int LEVELS_PER_TACTIC = 5;
constexpr int LAST_MARKED_LEVEL = 8;  // the step from 9 to 10 takes an item, not proficiency

}  // namespace

display::Texture skillPicture(const std::string& icon) {
  const display::Texture own = resources::ResLib::getInstance().getTexture("skillicon", icon);
  return own ? own : picture("item", "10914");
}

display::Image& addSkillLock(display::Container& box) {
  auto& lock = box.add<display::Image>(picture("cn_newui1", "skilllock"));
  lock.setName("lock");
  lock.resize(64, 84);
  lock.moveTo(50, 40);
  return lock;
}

bool mayBeRaised(const model::WarSkillDataQV& tactic) {
  // Equal figures are not enough, and a tactic at level 9 gets no mark whatever its figures.
  return tactic.shuliandu > tactic.proficiency && tactic.level <= LAST_MARKED_LEVEL;
}

int IconSkillQV::setData(model::WarSkillLibQV::Skill skill, double width, double height,
                         SkillLook look) {
  skilldata = std::move(skill);
  box_ = {0, 0, width, height};
  icon_.clear();
  setVisible(skilldata != nullptr);
  if (!skilldata) {
    // A tile that loses its record must also stop the motion and drop the mark left by the fill
    // before.
    showMark(false);
    if (name_) name_->setText("");
    return 0;
  }
  showIcon(look);
  if (look.showName) {
    showName(look);
    showMark(mayBeRaised(*skilldata));
  }
  return is_up_state ? 1 : 0;
}

void IconSkillQV::showIcon(const SkillLook& look) {
  const bool learned = skilldata->SeverId != 0;
  // Only a tile with a position shows the lock; at position 0 an unlearned tactic keeps its
  // picture, in grey.
  if (look.position >= 1 && !learned) {
    addSkillLock(icon_);
    return;
  }
  auto& icon = icon_.add<display::Image>(skillPicture(skilldata->icon));
  icon.setName("icon");
  // The longer side decides, leaving 10 at either end: a picture of 200 × 100 in a box of 164 is
  // scaled by 144 / 200 = 0.72.
  icon.setScale(icon.width() > icon.height() ? (box_.width - 20) / icon.width()
                                             : (box_.height - 20) / icon.height());
  icon.moveTo((box_.width - icon.width()) / 2, (box_.height - icon.height()) / 2);
  icon.setGrey(learned ? 0 : 1);
}

void IconSkillQV::showName(const SkillLook& look) {
  // Made once, so a later fill changes the words but not the box, size or colour.
  if (!name_)
    name_ = &addSingleLine(*this, {-60, box_.height + 10, box_.width + 120, 45}, look.fontSize,
                           look.nameColour);
  name_->setText(skilldata->name);
  if (look.lockMode != 1 || look.position < 1) return;

  // Position 3 gives 15: a player at level 14 sees the gate instead of the name, one at 15 sees
  // the name.
  const int gate = look.position * LEVELS_PER_TACTIC;
  is_lock = model::JData::getInstance().getMe().info.level < gate;
  if (is_lock) name_->setText(std::to_string(gate) + "级后自动领悟");
}

void IconSkillQV::showMark(bool shown) {
  is_up_state = shown;
  // The motion holds on to the mark, so it is stopped before the mark is removed.
  rest();
  if (mark_) std::exchange(mark_, nullptr)->removeFromParent();
  if (!shown) return;

  mark_ = &add<display::Image>(picture("cn_newui", "Atitle_leveup"));
  mark_->setName("mark");
  mark_->setX((box_.width - mark_->width()) / 2);
  bobbing_.restart(800ms).moveTo(*mark_, mark_->x(), 18).reverse().repeat(0);
}

void IconSkillQV::draw(display::Painter& painter) const {
  Component::draw(painter);
  if (!mark_ || disposed()) return;
  painter.ifSeen(mark_->bounds(), [this] {
    seen_ = true;
    // Without a clock the motion is at rest; the check keeps a running one from being attached
    // again at each draw.
    if (!bobbing_.clock()) display::Toolkit::get().motion.attach(bobbing_);
  });
}

void IconSkillQV::rest() {
  display::Toolkit::get().motion.detach(bobbing_);
}

void IconSkillQV::otherClear() {
  rest();
  skilldata = nullptr;
}

}  // namespace ui
