/*
 * Lists the states in which the two gate windows are visited: as the veteran has them, for a
 * newcomer, and at the top, where an order sets level 200 and stage 20.
 */
#include "support/play/visit.h"

namespace {

const Arrival AT_THE_TOP{
    .orders = {
        R"(veteran {"sansauto": [{"openlv": 200, "open_abt": "9,3600", "stagelv": 20, "stage_abt": "24,40,26,40"}]})"}};

const Visits gateVisits{{
    {.window = "qvxiushentangxiulianwin", .data = 4},
    {.window = "qvxiushentangxiulianwin",
     .name = "untrained",
     .arrival = {.player = "newcomer"},
     .data = 1},
    {.window = "qvxiushentangxiulianwin", .name = "top", .arrival = AT_THE_TOP, .data = 1},
    {.window = "qvxiushentanggongminwin"},
    {.window = "qvxiushentanggongminwin", .name = "top", .arrival = AT_THE_TOP},
}};

}  // namespace
