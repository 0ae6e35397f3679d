#pragma once

// A tactic's picture in a box, with its name below. It tells whether the tactic is learned, still
// locked, or ready to be raised. It may be filled again and again, and leaves touches to its user.
//
//   auto& tile = box.add<IconSkillQV>();
//   tile.setData(skill, 164, 164, {.nameColour = 0x663300, .fontSize = 34, .position = 2});
//   tile.setData(skill, 150, 150, {.showName = false});

#include <utility>

#include "display/image.h"
#include "display/motion.h"
#include "model/war_skills.h"
#include "ui/component.h"
#include "ui/widgets/text.h"

namespace ui {

display::Texture skillPicture(const std::string& icon);  // a stand-in if "skillicon" lacks it
display::Image& addSkillLock(display::Container& box);   // in the middle of a box of 164 points
bool mayBeRaised(const model::WarSkillDataQV& tactic);   // its tile shows the level-up mark

struct SkillLook {
  display::Rgb nameColour = 0xE2C6A2;  // colour and size stay those of the first fill with a name
  double fontSize = 30;
  bool showName = true;  // without a name there is neither a level lock nor a mark
  int position = 0;      // from 1, in a list whose n-th tactic is granted at level 5 × n
  int lockMode = 1;      // any other value turns that level lock off
};

class IconSkillQV : public Component {
 public:
  // Returns 1 if the level-up mark shows afterwards, else 0. Without a record the tile is hidden.
  int setData(model::WarSkillLibQV::Skill skill, double width, double height, SkillLook look = {});

  model::WarSkillLibQV::Skill skilldata;
  bool is_lock = false;      // the player's level is too low for it
  bool is_up_state = false;  // the level-up mark shows

  display::Rect extent() const override { return box_; }
  // The tile itself takes the touch, so that a drag goes on when the tile is filled anew.
  DisplayObject* hit(display::Point own) override { return DisplayObject::hit(own); }
  void draw(display::Painter& painter) const override;

 private:
  void otherClear() override;
  void showIcon(const SkillLook& look);
  void showName(const SkillLook& look);
  void showMark(bool shown);
  void rest();

  display::Rect box_;
  Container& icon_ = add<Container>();
  BrelNewText* name_ = nullptr;
  display::Image* mark_ = nullptr;
  // The mark bobs only while it is seen: `draw` starts it, and it rests after an unseen swing.
  mutable display::Tween bobbing_;
  mutable bool seen_ = false;
  Listener swings_ = addListener(bobbing_.repeated, [this] {
    if (!std::exchange(seen_, false)) rest();
  });
};

}  // namespace ui
