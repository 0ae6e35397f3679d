/*
 * Lists the states in which the adventure windows are visited: the board follows from the
 * adventure ordered, while the other two get a Fortune directly and need no board.
 */
#include "features/adventure/commands.h"
#include "support/play/visit.h"

namespace {

const Visits adventureVisits{{
    {.window = "qvzzqiyuwin", .name = "waiting", .arrival = {.orders = {"adventure 9"}}},
    {.window = "qvzzqiyuwin", .name = "none", .arrival = {.orders = {"adventure 0"}}},
    {.window = "qvzzqiyuwin",
     .name = "settled",
     .arrival = {.orders = {"adventure 6"}},
     .then = [](Play& play) { play.tap("qvzzqiyuwin", "btn_act"); }},
    {.window = "qvzzgaimingwin", .data = adventure::Fortune{100, 35, 9}},
    {.window = "qvzztiyunwin", .data = adventure::Fortune{100, 35}},
}};

}  // namespace
