/*
 * Lists the visits to the sign-in calendars, the level gifts and the daily gift, with some states
 * prepared on arrival and others reached by a tap or a scroll.
 */
#include "support/play/visit.h"

namespace {

// The full calendar needs both fields: 30 stamps, and daysign 1 to say that today is already
// signed. Tile 29 is the thirtieth day.
const Visits welfareVisits{{
    {.window = "qiandaowin"},
    {.window = "qiandaowin", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "qiandaowin",
     .name = "full",
     .arrival = {.orders = {R"(veteran {"signcount": 30, "daysign": 1})"}}},
    {.window = "qiandaowin",
     .name = "gift_pack",
     .then = [](Play& play) { play.tap("qiandaowin", "day", 29); }},
    {.window = "qvhdqiandaowin",
     .open =
         [](Play& play) {  // only the opening-server list brings its dates and its text
           play.open("qvhuodongkaifuwin");
           play.open("qvhdqiandaowin");
         }},
    {.window = "qvhdqiandaowin", .name = "no_record", .arrival = {.player = "newcomer"}},
    {.window = "qvchengzhangwin"},
    {.window = "qvchengzhangwin",
     .name = "claimable",
     .then = [](Play& play) { play.scroll("qvchengzhangwin", 1770); }},
    {.window = "qvdaywin"},
}};

}  // namespace
