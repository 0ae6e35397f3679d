#pragma once

// A place in a ranking, and the usual row around it. Both may be filled again and again.
//
//   auto row = std::make_unique<RankingRow>(940, friend_playerinfo);
//   row->show({.place = 4, .name = name, .value = power, .player = PlayerFace{sid, face, level}});

#include <optional>

#include "ui/blocks/face_button.h"
#include "ui/widgets/panel.h"

namespace ui {

// A medal for the first three, figures for the others, nothing below 0.
class RankMark : public display::QuadBatch {
 public:
  static constexpr double WIDTH = 160, HEIGHT = 87;

  explicit RankMark(std::int32_t place = -1) { show(place); }
  void show(std::int32_t place);  // shows 10000 and more as 9999

  display::Rect extent() const override { return {0, 0, WIDTH, HEIGHT}; }
};

class RankingRow : public display::Container {
 public:
  static constexpr double HEIGHT = 174;

  struct Entry {
    std::int32_t place = 0;  // 0 for who is not ranked
    std::string name{}, value{};
    std::string note{};                  // below the name, such as a server or a legion
    std::optional<PlayerFace> player{};  // none for a legion or a team
    std::int32_t nation = 0;             // a legion's or a team's; shown in the face's place
    std::string server{};                // shown only by a row that has that column
    bool ranksByServer = false;          // that column has the figure that counts, not the value
  };

  explicit RankingRow(double width = 940, FaceButton::LookAt lookAt = {});

  // Narrows the name, to centre the value around x = 684 and the server around 854 in a row of 940.
  void addServerColumn();
  // The same columns, and the entry's nation stands in the last. A name without a face is centred.
  void addNationColumn();
  void show(const Entry& entry);

 private:
  BrelPanel &odd_, &even_;
  RankMark& mark_;
  FaceButton& face_;
  display::Image& nation_;
  BrelNewText &name_, &note_, &value_;
  BrelNewText* server_ = nullptr;
  bool nationColumn_ = false;
};

}  // namespace ui
