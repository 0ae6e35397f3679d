/*
 * Fills one friend's card, keeps a copy of his record, and opens his details when the face is
 * tapped.
 */
#include "features/friends/shared/friend_row.h"

#include "core/events.h"
#include "core/language.h"

namespace friends {

void IconQVfrienditem::onInitUIComplete() {
  // The id that the button passes is ignored. The whole record is sent, read at the tap, so a
  // refilled card opens its present friend.
  face_ = &ui::addFace(*this, "face",
                       [this](const std::string&) { core::openWindow("friendinfo", friend_); });
}

void IconQVfrienditem::setData(const model::FriendData& record) {
  constexpr display::Rgb ONLINE = 0x52A42E, OFFLINE = 0x000000;
  friend_ = record;
  face_->show({.sid = record.id, .face = core::toInteger(record.faceurl), .level = record.level});
  write("name_text", record.username);
  write("power_text", core::toText(record.zhanli));
  write("intimacy_text", std::to_string(record.qinmi));
  ui::showVipBadge(*ui<display::Image>("vip"), record.vip);

  // Only a value of 1 counts as online.
  const bool online = record.online == 1;
  write("online_text", core::Language::getstr(online ? "qv_ac_805" : "qv_ac_806"));
  ui<ui::BrelNewText>("online_text")->inColor(online ? ONLINE : OFFLINE);
  ui<display::Image>("online_tag")->setTexture(ui::picture(online ? "friend_here" : "friend_away"));
}

}  // namespace friends
