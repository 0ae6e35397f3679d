/*
 * Lists the states in which the equipment windows are to be visited. An entry names a window and,
 * where needed, the data it opens with, the player or orders it starts from and what is done once
 * it is open. The helpers above the list build those data and orders, or fill the hero's record
 * with long values.
 */
#include "features/equipment/commands.h"
#include "platform/json.h"
#include "support/play/visit.h"

namespace {

using equipment::GearPick;

constexpr const char* PAGE = "qvzhuangbeiwin";
constexpr const char* WORN = "qvzbwearwinhas";

// With `mine` 0 the card is only for looking at, as in the entry shown_only.
platform::Json piece(int id, int mine = 1) {
  return {{"data", id}, {"wjmedata", mine}};
}

// The number goes into the order as text: face 3 gives veteran {"headurl": "3"}.
Visit withFace(int face) {
  const std::string number = std::to_string(face);
  return {.window = PAGE,
          .name = "face" + number,
          .arrival = {.orders = {R"(veteran {"headurl": ")" + number + R"("})"}}};
}

// Writes straight into the client's record, which the page doesn't notice by itself, so the event
// at the end is needed to have the values drawn.
void showLongestValues(Play& play) {
  model::UserInfo& hero = play.info();
  hero.myName = "常山真定赵子龙";
  hero.chenghao1 = hero.chenghao2 = hero.chenghao3 = hero.chenghao4 = "天下第一神将";
  hero.qixue_attr = hero.zhanli = 1'234'567'890;
  hero.wuli_attr = hero.gongji_attr = hero.gongji_moulve_attr = 12'345'678;
  core::send(model::UPDATE_ME_ATTRIBUTE);
}

// Where a window is listed more than once, `name` tells its entries apart; a window with a single
// entry does without.
const Visits equipmentVisits{{
    withFace(1),
    withFace(2),
    withFace(3),
    withFace(4),
    withFace(5),
    withFace(6),
    withFace(7),
    withFace(8),
    {.window = PAGE, .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = PAGE, .name = "longest", .then = showLongestValues},
    {.window = "qvzbwearwin",
     .name = "helmets",
     .data = GearPick{1},
     .then = [](Play& play) { play.tap("qvzbwearwin", "btn_chuan"); }},
    {.window = "qvzbwearwin", .name = "empty", .data = GearPick{9}},
    {.window = "qvzbwearwin", .name = "forging", .data = GearPick{11233, "duanzao"}},
    {.window = WORN, .name = "set", .data = piece(301)},
    {.window = WORN, .name = "longest", .data = piece(306)},
    {.window = WORN,
     .name = "folded",
     .data = piece(306),
     .then = [](Play& play) { play.tap(WORN, "shouqi_btn"); }},
    {.window = WORN, .name = "no_spare", .data = piece(308)},
    {.window = WORN,
     .name = "question",
     .data = piece(301),
     .then = [](Play& play) { play.tap(WORN, "btn_tihuan"); }},
    {.window = "qvsallequipwin"},
    {.window = "qvzbinfowin", .name = "precious", .data = piece(304)},
    {.window = "qvzbinfowin", .name = "common", .data = piece(1005)},
    {.window = "qvzbinfowin", .name = "generals", .data = piece(1011)},
    {.window = "qvzbinfowin", .name = "shown_only", .data = piece(1006, 0)},
    {.window = "qvzbinfotaozhuangwin", .data = piece(305)},
    {.window = "qvzbinfoanjinwin", .data = piece(1002)},
    {.window = "qvzbinfowinex", .data = piece(1007)},
}};

}  // namespace
