/*
 * Lists the visits to the wings page, for a worn, a highest and a missing pair, and to its three
 * dialogs, each opened with a number.
 */
#include "support/play/visit.h"

namespace {

const Visits wingVisits{{
    {.window = "qvchibangwin", .name = "worn"},
    {.window = "qvchibangwin",
     .name = "highest",
     .then = [](Play& play) { play.tap("qvchibangwin", "cunr_2"); }},
    {.window = "qvchibangwin",
     .name = "not_owned",
     .then = [](Play& play) { play.tap("qvchibangwin", "cunr_3"); }},
    {.window = "qvchibangalertwin", .data = 3},
    {.window = "qvchibangupwin", .data = 1},
    {.window = "qvchibangjinjiewin", .data = 1},
}};

}  // namespace
