#pragma once

#include <optional>

#include "core/fields.h"
#include "ui/blocks/face_button.h"
#include "ui/item_window.h"

namespace team {

using Seat = std::optional<core::Fields>;  // a member's record, or an empty place

// One of the three places on the team's page.
class Iconzuduiwinitem final : public ui::GameItemWindow {
 public:
  Iconzuduiwinitem();

  void setData(const Seat& seat);

 private:
  void onInitUIComplete() override;
  void showMember(const core::Fields& member);
  void showName(const core::Fields& member);
  void showTitles(const core::Fields& titles);
  void showRole(const core::Fields& member);

  ui::FaceButton* face_ = nullptr;
  std::int32_t sid_ = 0;
};

// A tap on a face leads to that player's page.
void lookAtPlayer(const std::string& sid);

inline ui::PlayerFace faceOf(const core::Fields& player) {
  return {.sid = player.text("sid"), .face = player.integer("headurl")};
}

}  // namespace team
