#pragma once

// A player's face with his level and his nation. It may be filled again and again.
//
//   auto& face = row.add<FaceButton>(130, friend_playerinfo);
//   face.show({.sid = entry.text("sid"), .face = entry.integer("headurl"), .level = 38});

#include <cstdint>
#include <functional>
#include <string>

#include "ui/component.h"
#include "ui/widgets/button.h"
#include "ui/widgets/text.h"

namespace ui {

// The name of a face's picture. Any number but 1 to 8 counts as 1.
std::string faceName(std::int32_t face);
display::Texture nationBadge(std::int32_t nation);  // 1 to 3; an empty one for any other

// A level beyond the last badge has that one.
void showVipBadge(display::Image& badge, std::int32_t vip);

struct PlayerFace {
  std::string sid{};
  std::int32_t face = 1;
  std::int32_t level = 0;   // 0: not shown
  std::int32_t nation = 0;  // 0: not shown
};

class FaceButton : public Component {
 public:
  using LookAt = std::function<void(const std::string& sid)>;

  // Without `lookAt` it is only a picture, and a list can be dragged by it.
  explicit FaceButton(double size = 130, LookAt lookAt = {});

  void show(const PlayerFace& player);

  BrelNewButton& button() const { return button_; }
  display::Rect extent() const override { return button_.extent(); }

 private:
  BrelNewButton& button_;
  display::Image& nation_;
  display::Image& plate_;
  BrelNewText* level_;
  std::string sid_;
};

// Fills a square panel of the window's layout with a face.
FaceButton& addFace(Window& window, std::string_view panel, FaceButton::LookAt lookAt = {});

}  // namespace ui
