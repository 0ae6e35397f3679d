/*
 * Lists the states in which the token windows are visited, by the token they are opened with.
 */
#include "core/fields.h"
#include "support/play/visit.h"

namespace {

// The data is a token's id: 401 is refined for gold, 402 for silver. The "fre" entry needs Fields
// to say whose token it is.
const Visits tokenVisits{{
    {.window = "zhbeilonghun", .name = "worn", .data = 401},
    {.window = "zhbeilonghun",
     .name = "of_another",
     .data = core::Fields(platform::Json{{"data", 2101}, {"typa", "fre"}})},
    {.window = "zhurulonghun",
     .name = "chosen",
     .data = 401,
     .then = [](Play& play) { play.tap("zhurulonghun", "stack_31502"); }},
    {.window = "zhurulonghun",
     .name = "full_token_empty_bag",
     .arrival = {.orders = {R"(veteran {"packdata": ""})"}},
     .data = 2101},
    {.window = "longhuntilian", .name = "for_gold", .data = 401},
    {.window = "longhuntilian", .name = "for_silver", .data = 402},
    {.window = "zhbeilonghunno"},
    {.window = "longhunshuoming"},
    {.window = "longhunzhurushuoming"},
}};

}  // namespace
