/*
 * Shows players' faces and ranking rows with made-up entries. The faces and the rows are all given
 * the callback lookAt, which raises a toast with the id it receives. fillPeople places each widget
 * first and then shows a player in it.
 */
#include "core/events.h"
#include "features/gallery/shelf.h"
#include "ui/blocks/ranking_row.h"

namespace gallery {
namespace {

using ui::PlayerFace;

void lookAt(const std::string& sid) {
  core::alertWindowQV("查看玩家 " + sid);
}

void fillPeople(Shelf& shelf) {
  shelf.heading("头像");
  for (int face = 1; face <= 8; ++face) {
    // Faces 1 to 4 pass 0 for the last two figures; from 5 on both grow, so face 5 gives 75 and 0,
    // and face 8 gives 120 and 3.
    shelf.place<ui::FaceButton>("", 224, lookAt)
        .show({std::to_string(face), face, face > 4 ? face * 15 : 0, face > 4 ? face - 5 : 0});
  }
  const auto small = [&](const char* caption, const PlayerFace& player) -> auto& {
    auto& button = shelf.place<ui::FaceButton>(caption, 130, lookAt);
    button.show(player);
    // Hands back the inner button, so callers can press or disable it.
    return button.button();
  };
  small("平常", {"1001", 2, 38, 2});
  Shelf::press(small("按下", {"1001", 2, 38, 2}));
  small("禁用", {"1001", 2}).enabledEx(false);
  small("三位", {"1002", 7, 120, 3});
  small("未选", {"1003", 0});

  shelf.heading("排行");
  const ui::RankingRow::Entry entries[] = {
      {1, "常山云骑", "1284600", "", PlayerFace{"1", 7, 120, 2}},
      {2, "江东小乔", "986420", "赤壁之战 3服", PlayerFace{"2", 8, 98, 3}},
      {3, "虎豹骑", "875300", "", std::nullopt, 1},
      {4, "南阳卧龙岗上一个耕田的人", "123456789012345", "", PlayerFace{"4", 5, 76}},
      {17, "燕人", "40210", "", PlayerFace{"17", 3, 41, 2}},
      {306, "杏林", "9100", "", PlayerFace{"306", 6, 22, 1}},
      {12345, "初出茅庐", "120", "", PlayerFace{"12345", 0, 1}},
  };
  for (const auto& entry : entries)
    shelf.place<ui::RankingRow>("", Shelf::WIDTH, lookAt).show(entry);
}

const Section peopleSection{60, "people", "人物", fillPeople};

}  // namespace
}  // namespace gallery
