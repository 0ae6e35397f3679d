/*
 * Visits the home page on the default arrival and as a newcomer.
 */
#include "support/play/visit.h"

namespace {

const Visits homeVisits{{
    {.window = "mainwin"},
    {.window = "mainwin", .name = "new_role", .arrival = {.player = "newcomer"}},
}};

}  // namespace
