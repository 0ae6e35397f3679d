/*
 * Declares three visits to the training windows: two differ only in the player, the third taps a
 * button after opening.
 */
#include "support/play/visit.h"

namespace {

const Visits trainingVisits{{
    {.window = "xiulianserverwin", .name = "running"},
    {.window = "xiulianserverwin", .name = "new_role", .arrival = {.player = "newcomer"}},
    {.window = "xiuliansetwin",
     .data = 2,
     .then = [](Play& play) { play.tap("xiuliansetwin", "btn_2"); }},
}};

}  // namespace
