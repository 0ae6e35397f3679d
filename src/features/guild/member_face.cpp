/*
 * Adds a face and a tally to the row's panel once the row has been built, and fills them from a
 * member's fields. Both pointers are null until then, so show must not be called earlier.
 */
#include "features/guild/member_face.h"

#include "features/guild/commands.h"

namespace guild {

MemberFace::MemberFace(ui::Window& row, ui::FaceButton::LookAt lookAt) : Block(row) {
  row.whenBuilt([this, lookAt = std::move(lookAt)] {
    ui::BrelPanel& panel = *owner_.ui<ui::BrelPanel>("face");
    face_ = &ui::addFace(owner_, "face", lookAt);
    tally_ = &panel.add<display::Image>(ui::picture("Bangzhuling_2"));
    tally_->setName("tally");
    tally_->setTouchable(false);
    tally_->moveTo(panel.area().width - 36, panel.area().height - tally_->height() + 4);
  });
}

void MemberFace::show(const core::Fields& member) {
  face_->show({.sid = member.text("sid"), .face = member.integer("headurl")});
  const std::int32_t position = member.integer("pos");
  // Plain members have no tally, so no picture is looked up for them.
  tally_->setVisible(position >= ELDER && position <= LEADER);
  if (tally_->visible()) tally_->setTexture(ui::picture("Bangzhuling_" + std::to_string(position)));
}

}  // namespace guild
