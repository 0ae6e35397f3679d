/*
 * Shows a player's face as a button, with the nation's badge at its upper left and the level at
 * its lower right. The constructor sizes and places the parts once; show() swaps the pictures and
 * hides the badges that the player has no value for.
 */
#include "ui/blocks/face_button.h"

#include <algorithm>

#include "ui/blocks/single_line.h"
#include "ui/widgets/pictures.h"
#include "ui/window.h"

namespace ui {

std::string faceName(std::int32_t face) {
  return "user_face_" + std::to_string(face >= 1 && face <= 8 ? face : 1);
}

display::Texture nationBadge(std::int32_t nation) {
  constexpr const char* NAMES[] = {"wei1", "shu1", "wu1"};
  return nation >= 1 && nation <= 3 ? picture(NAMES[nation - 1]) : display::Texture();
}

void showVipBadge(display::Image& badge, std::int32_t vip) {
  constexpr std::int32_t LAST = 20;
  // A negative level takes badge 0, and 25 takes badge 20.
  badge.setTexture(picture("AiconVIP" + std::to_string(std::clamp(vip, 0, LAST))));
  badge.setVisible(true);
}

FaceButton& addFace(Window& window, std::string_view panel, FaceButton::LookAt lookAt) {
  BrelPanel& place = *window.ui<BrelPanel>(panel);
  return place.add<FaceButton>(place.area().width, std::move(lookAt));
}

FaceButton::FaceButton(double size, LookAt lookAt)
    : button_(add<BrelNewButton>(faceName(1))),
      nation_(add<display::Image>(nationBadge(1))),
      plate_(add<display::Image>(picture("Aframefrienddiwen"))) {
  button_.resize(size, size);
  // Both badges stand in the corners that the round face leaves free, and grow less than it does.
  const double badge = 26 + size * 0.22, low = size - badge + 4;
  // For a size of 130 the badge measures 54.6 and starts at 79.4, so it ends at 134, 4 beyond the
  // face.
  const display::Rect corner{low, low, badge, badge};
  for (display::Image* each : {&nation_, &plate_}) {
    each->resize(badge, badge);
    // Lets a tap on a badge reach the button beneath it.
    each->setTouchable(false);
  }
  nation_.moveTo(-6, -4);
  plate_.moveTo(corner.x, corner.y);
  level_ = &addSingleLine(*this, {corner.x + 6, corner.y, badge - 12, badge}, 30, display::WHITE);
  level_->setFont("figures");
  level_->outColor(0x3A0D08);

  setTouchable(lookAt != nullptr);
  // The id is read at the tap, so it belongs to the player shown last. It is passed as a copy,
  // because `lookAt` may lead to show(), which overwrites `sid_`.
  if (lookAt) onTap(button_, [this, lookAt = std::move(lookAt)] { lookAt(std::string(sid_)); });
  // Starts with both badges hidden, as the defaults have no level and no nation.
  show({});
}

void FaceButton::show(const PlayerFace& player) {
  sid_ = player.sid;
  button_.ResetBgImg(faceName(player.face));
  const display::Texture nation = nationBadge(player.nation);
  nation_.setVisible(static_cast<bool>(nation));
  if (nation) nation_.setTexture(nation);
  plate_.setVisible(player.level > 0);
  level_->setText(player.level > 0 ? std::to_string(player.level) : "");
}

}  // namespace ui
