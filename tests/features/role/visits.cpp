/*
 * Lists the states in which the role, title and name prompt windows are to be visited. An entry
 * names its window and a label, and adds an arrival or further steps where merely opening the
 * window does not show the wanted state.
 */
#include "support/play/visit.h"

namespace {

// The adjacent literals join into one order, so the quotes around "abt" must still pair up across
// the breaks for its JSON to parse.
const Arrival MIGHTY{
    .orders = {R"(veteran {"username": "常山赵子龙也", "level": 100, "abt": ")"
               "936000,,48600000,62000,36000,1200,142000,198000,126000,30000,118000,860000,"
               "42000,91000,38000,54000,620,480,550,510,586000,392000,448000,351000,186420000"
               R"(", "sqabt": "112.25,8.5,110,6,15,5,120.75,100,9"})"}};

void secondPage(Play& play) {
  play.tap("roleinfo", "change1");
}

const Visits roleVisits{{
    {.window = "roleinfo", .name = "first_page"},
    {.window = "roleinfo", .name = "second_page", .then = secondPage},
    {.window = "roleinfo", .name = "longest", .arrival = MIGHTY},
    {.window = "roleinfo", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "chenghao", .name = "arena"},
    {.window = "chenghao", .name = "vip", .then = [](Play& play) { play.tap("chenghao", "tab1"); }},
    {.window = "qvgaimingwin", .name = "prompt"},
    {.window = "qvgaimingwin",
     .name = "longest",
     .then =
         [](Play& play) {
           play.tap("qvgaimingwin", "input_text");
           play.type("滚滚长江东逝水浪花淘尽英雄是非成败转头空");
         }},
}};

}  // namespace
