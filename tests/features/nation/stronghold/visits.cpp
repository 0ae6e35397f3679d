#include "features/nation/stronghold/commands.h"
#include "support/play/visit.h"

namespace {

using nation::stronghold::StatusRequest;

void openJingzhou(Play& play) {
  play.open("qvtymainwin");
  play.tap("qvtymainwin", "btnjudian_3");
}

void occupyHanzhong(Play& play) {
  play.tap("qvtyjudianwin", "btn_gongzhan");
  play.tapText("alert", "确定");
  play.pass(std::chrono::seconds(5));
}

const Visits strongholdVisits{{
    {.window = "qvtymainwin"},
    {.window = "qvtymainwin", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "qvtyshuomingwin"},
    {.window = "qvtyzhangongwin"},
    {.window = "qvzhuanhuanguojiwin"},
    {.window = "qvzhuanhuanguojialartwin", .data = 3},
    {.window = "qvtyjudianwin", .name = "free", .data = 1},
    {.window = "qvtyjudianwin",
     .name = "occupying",
     .arrival = {.orders = {"muster"}},
     .data = 1,
     .then = occupyHanzhong},
    {.window = "qvtyjudianwin",
     .name = "defeated",
     .arrival = {.orders = {"dislodge 1"}},
     .data = 1},
    {.window = "qvtyzhankuangwin",
     .name = "degrees",
     .data = StatusRequest{1, StatusRequest::CONTESTED}},
    {.window = "qvtyzhankuangwin", .name = "rewards", .open = openJingzhou},
    {.window = "qvtyzhankuangwin",
     .name = "merits",
     .open = openJingzhou,
     .then = [](Play& play) { play.tap("qvtyzhankuangwin", "tab1"); }},
    {.window = "qvtyzhankuangwin",
     .name = "guilds",
     .open = openJingzhou,
     .then = [](Play& play) { play.tap("qvtyzhankuangwin", "tab2"); }},
}};

}  // namespace
