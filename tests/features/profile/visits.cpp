/*
 * Lists the states of two windows to visit: as they open, for a newcomer, and with the input field
 * tapped.
 */
#include "support/play/visit.h"

namespace {

const Visits profileVisits{{
    {.window = "gerenxinxi"},
    {.window = "gerenxinxi", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "libaocdk"},
    {.window = "libaocdk",
     .name = "typing",
     .then = [](Play& play) { play.tap("libaocdk", "text_shuru"); }},
}};

}  // namespace
